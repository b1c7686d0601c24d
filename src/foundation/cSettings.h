// What can be set without a build, in settings.json and on every program's command line.
#pragma once
#include <filesystem>
#include <string>
#include <vector>

struct cSettings {
    std::string server = "http://localhost:8058";       // says where the services and the pictures are
    std::string passwordSalt = "mK4vR8tQ2xW7bN5z";      // mixed into password digests: the servers need the same one
    std::string storeKey;                               // the device store's public key, one line of Base64
    std::string language;                               // "eng", "chi"; empty: as the servers say
    bool sound = true;

    cSettings() = default;
    // Reads settings.json in `folder`, if there is one, then takes what it knows out of `arguments`: "--name=value" or
    // "--name value". The rest is the program's own.
    cSettings(const std::filesystem::path& folder, std::vector<std::string>& arguments);

    static std::filesystem::path PlayerFolder();        // $XDG_DATA_HOME/quorvans or ~/.local/share/quorvans

private:
    void Set(const std::string& name, const std::string& value);
};
