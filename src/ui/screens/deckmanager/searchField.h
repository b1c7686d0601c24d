// The fields in which cards and heroes are searched for.
#pragma once
#include "cKivoTextInput.h"
#include "frame/cQuorvansKivoFactory.h"

ui::Ref<cKivoTextInput> addSearchField(cQuorvansKivoFactory&, ui::Point at, std::optional<std::string> restrict,
                                       std::function<void(const std::string&)> changedCB);

// That the text begins with, after blanks; -1 where it does not begin with one.
int numberAtStart(std::string_view text);
