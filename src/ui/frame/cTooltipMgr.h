/*
 * Makes a tooltip out of a title and a text in fixed colours; showing it is the caller's job.
 */
#pragma once
#include "cQuorvansUiConstants.h"
#include "cmpSimpleTitleTextTooltip.h"

struct cTooltipMgr {
    static ui::Ref<cmpSimpleTitleTextTooltip> CreateTitleTextTooltip(const std::string& title, const std::string& text) {
        return ui::New<cmpSimpleTitleTextTooltip>(title, cQuorvansUiConstants::COLOR_YELLOW, cQuorvansUiConstants::COLOR_DARK_BROWN, text);
    }
};
