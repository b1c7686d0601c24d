// Every class that the game's data may ask for, whether it has been written yet or not.
#pragma once
#include <string>
#include <vector>

std::vector<std::string> allClassNames();
