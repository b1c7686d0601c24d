#pragma once
#include <string>

std::string loadedFile(const std::string& name);        // a text file that the asset manager has loaded; throws for another
