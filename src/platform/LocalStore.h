#pragma once
#include "cSettings.h"
#include <filesystem>
#include <memory>
#include <optional>
#include <string>

struct sqlite3;

namespace ui {

// Texts that stay on this device, by key. All stores lie in one file; what is set survives a crash from then on.
// A sealed store is for credentials: who copies the file alone cannot read it. Everything throws when the file fails.
class LocalStore {
public:
    enum Protection { Plain, Sealed };
    explicit LocalStore(std::string_view name, Protection = Plain, const std::filesystem::path& folder = cSettings::PlayerFolder());
    std::optional<std::string> Get(const std::string& key) const;
    void Set(const std::string& key, const std::string& value);
    void Clear();

private:
    std::optional<std::string> Run(const char* sql, std::initializer_list<std::string_view> values) const;  // its first value

    std::string mName, mSealingKey;                     // none for a plain store
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> mDatabase;
};

}
