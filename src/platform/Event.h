#pragma once
#include "Object.h"
#include "geometry.h"
#include <cstdint>
#include <functional>

namespace ui {

class Node;

enum class On : std::uint8_t { Down, Up, Move, Tap, Over, Out, Added, Removed, FocusIn, FocusOut, Key, KeyUp };

namespace key {                                         // letters, digits and signs are their own characters: 'a', '0'
inline constexpr int BACKSPACE = 8, TAB = 9, ENTER = 13, ESCAPE = 27, SPACE = 32, DELETE = 127;
inline constexpr int PAUSE = 0x40000048, HOME = 0x4000004A, PAGE_UP = 0x4000004B, END = 0x4000004D, PAGE_DOWN = 0x4000004E;
inline constexpr int RIGHT = 0x4000004F, LEFT = 0x40000050, DOWN = 0x40000051, UP = 0x40000052;
inline constexpr int CTRL = 0x400000E0, SHIFT = 0x400000E1;
}

struct Event {                                          // a value: callbacks may keep a copy
    On kind{};
    Ref<Node> target;                                   // bubbles up from here; Over, Out, Added and Removed do not
    Point stage;                                        // pointer in game units
    bool touch = false, ctrl = false, alt = false, shift = false;
    int key = 0;
    bool rests = false;                                 // Over and Out: the display has moved, not the pointer
    bool stopped = false;                               // set it, and the ancestors do not hear the event
};

struct Listener {
    On kind;
    Weak<Node> owner;
    std::function<void(Event&)> run;
    bool live = true;                                   // clear it to end the listener
};

}
