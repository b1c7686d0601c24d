#pragma once
#include <filesystem>
#include <string>

// Nobody else can read it, not even while it is being written; and it is there as a whole or not at all. Throws, naming the file.
void writeSecretFile(const std::filesystem::path& path, const std::string& content);
