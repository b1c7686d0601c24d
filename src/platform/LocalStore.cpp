#include "LocalStore.h"
#include "cGameError.h"
#include "cUtils.h"
#include "secretFile.h"
#include <sodium.h>
#include <sqlite3.h>

namespace ui {

namespace {

unsigned char* bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
const unsigned char* bytes(const std::string& text) { return reinterpret_cast<const unsigned char*>(text.data()); }

std::string drawn(std::size_t count) {
    std::string random(count, '\0');
    randombytes_buf(random.data(), count);
    return random;
}

// Made with the first sealed store. It lies beside the database, for this user alone.
std::string sealingKey(const std::filesystem::path& path) {
    if (sodium_init() < 0) throw cGameError("There are no random numbers");
    if (!std::filesystem::exists(path)) writeSecretFile(path, drawn(crypto_secretbox_KEYBYTES));
    std::string key = readFile(path);
    if (key.size() != crypto_secretbox_KEYBYTES) throw cGameError("This is no key: " + path.string());
    return key;
}

std::string seal(const std::string& value, const std::string& key) {
    std::string nonce = drawn(crypto_secretbox_NONCEBYTES), box(value.size() + crypto_secretbox_MACBYTES, '\0');
    crypto_secretbox_easy(bytes(box), bytes(value), value.size(), bytes(nonce), bytes(key));
    return nonce + box;
}

std::optional<std::string> unseal(const std::string& sealed, const std::string& key) {
    constexpr std::size_t AROUND = crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES;
    if (sealed.size() < AROUND) return std::nullopt;
    std::string value(sealed.size() - AROUND, '\0');
    const unsigned char* box = bytes(sealed) + crypto_secretbox_NONCEBYTES;
    if (crypto_secretbox_open_easy(bytes(value), box, sealed.size() - crypto_secretbox_NONCEBYTES, bytes(sealed), bytes(key)))
        return std::nullopt;                            // its key is gone, and so is what it held
    return value;
}

}

LocalStore::LocalStore(std::string_view name, Protection protection, const std::filesystem::path& folder)
    : mName(name), mDatabase(nullptr, sqlite3_close) {
    std::error_code failed;                             // opening the file says why
    std::filesystem::create_directories(folder, failed);
    sqlite3* database = nullptr;
    sqlite3_open((folder / "device.db").c_str(), &database);
    mDatabase.reset(database);
    sqlite3_busy_timeout(database, 2000);
    Run("CREATE TABLE IF NOT EXISTS texts (store, key, value, PRIMARY KEY (store, key)) WITHOUT ROWID", {});
    if (protection == Sealed) mSealingKey = sealingKey(folder / "device.key");
}

std::optional<std::string> LocalStore::Run(const char* sql, std::initializer_list<std::string_view> values) const {
    sqlite3_stmt* statement = nullptr;
    sqlite3_prepare_v2(mDatabase.get(), sql, -1, &statement, nullptr);
    std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> owner(statement, sqlite3_finalize);
    int position = 0;
    for (std::string_view value : values) sqlite3_bind_blob(statement, ++position, value.data(), int(value.size()), SQLITE_STATIC);
    int result = sqlite3_step(statement);
    if (result == SQLITE_ROW)
        return std::string(static_cast<const char*>(sqlite3_column_blob(statement, 0)), std::size_t(sqlite3_column_bytes(statement, 0)));
    if (result != SQLITE_DONE) throw cGameError(std::string("What stays on this device cannot be used: ") + sqlite3_errmsg(mDatabase.get()));
    return std::nullopt;
}

std::optional<std::string> LocalStore::Get(const std::string& key) const {
    auto value = Run("SELECT value FROM texts WHERE store = ? AND key = ?", {mName, key});
    return value && !mSealingKey.empty() ? unseal(*value, mSealingKey) : value;
}

void LocalStore::Set(const std::string& key, const std::string& value) {
    Run("INSERT OR REPLACE INTO texts VALUES (?, ?, ?)", {mName, key, mSealingKey.empty() ? value : seal(value, mSealingKey)});
}

void LocalStore::Clear() { Run("DELETE FROM texts WHERE store = ?", {mName}); }

}
