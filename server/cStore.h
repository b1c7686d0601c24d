// All that the server remembers, in one file. What a call has changed is on the disk before its reply leaves.
#pragma once
#include "cAccount.h"
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>

struct sqlite3;

class cStore {
public:
    struct cCredentials {
        int Id;
        std::string PasswordHash;
    };

    explicit cStore(const std::filesystem::path& folder);
    ~cStore();

    // None when the address or the name has an account already.
    std::optional<int> Register(const std::string& email, const std::string& passwordHash, const cAccount& account);
    std::optional<cCredentials> FindCredentials(const std::string& email);
    bool IsNameTaken(const std::string& name);

    std::string StartSession(int player);               // a new token; the last one is worth nothing from now on
    bool IsSignedIn(int player, const std::string& token);

    cAccount Load(int player);
    // Everything that happens within is kept together or, after an error, not at all.
    void Change(int player, const std::function<void(cAccount&)>& change);

    cJson Record(int player);                           // null before the client has saved one
    void SaveRecord(int player, const cJson& record);

    std::int64_t Log(std::string_view kind, const cJson& content);      // the entry's number

private:
    std::unique_ptr<sqlite3, int (*)(sqlite3*)> mDatabase;
};
