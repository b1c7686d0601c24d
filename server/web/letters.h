// This machine sends no mail. Each letter is a file, ready for a mail program and for its owner's eyes only.
#pragma once
#include <filesystem>
#include <string>

class cLetters {
public:
    explicit cLetters(std::filesystem::path folder) : mFolder(std::move(folder)) {}
    // `textKey` and "_subject" or "_text" are its words; "[link]" in them becomes the link. Throws when it cannot be kept.
    void Write(int number, const std::string& to, const std::string& textKey, const std::string& link) const;

private:
    const std::filesystem::path mFolder;
};
