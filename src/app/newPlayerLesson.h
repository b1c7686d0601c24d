#pragma once
#include <functional>

// The first evening. Whoever leaves it before its end begins anew the next time, with his name and his coins.
void startNewPlayerLesson(std::function<void()> done);
