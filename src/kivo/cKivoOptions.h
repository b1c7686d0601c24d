#pragma once
#include "cKivoConstants.h"
#include <optional>
#include <string>
#include <vector>

// What can be said of every component when it is made; what is not said stays as it is. Initialisers name their fields
// in this order, so it is the alphabet's here and in the options of each widget.
struct cKivoOptions {
    std::optional<double> alpha;
    std::optional<double> bottom;                       // margins and centre offsets count with their alignment
    std::optional<bool> enabled;
    std::optional<std::vector<ui::Filter>> filters;     // not for labels, which have their own
    std::optional<eKivoHAlign> hAlign;
    std::optional<double> hCenter;
    bool isHtml = false;                                // of the tooltip's text
    std::optional<double> left;
    std::optional<bool> mouseChildren;
    std::optional<int> mouseClickSound;
    std::optional<bool> mouseEnabled;
    std::optional<int> mouseOverSound;
    std::string name;                                   // none: the class name and a running number
    std::optional<double> right;
    std::optional<bool> tabChildren;
    std::optional<bool> tabEnabled;
    std::optional<double> tooltipDelay;                 // seconds
    std::function<void()> tooltipFunction;
    std::string tooltipText;
    std::optional<double> top;
    std::optional<bool> useHandCursor;
    std::optional<eKivoVAlign> vAlign;
    std::optional<double> vCenter;
    std::optional<bool> visible;
};

inline const cKivoOptions CENTRED{.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}, IN_COLUMN{.hAlign = eKivoHAlign::CENTER},
    IN_LINE{.vAlign = eKivoVAlign::CENTER};
