#pragma once
#include "frame/cQuorvansKivoFactory.h"

// The frame in which a player reads that he has won or lost, with its title.
ui::Ref<cKivoImage> createResultFrame(cQuorvansKivoFactory& factory, bool hasWon, const std::string& title, std::uint32_t titleColour);
