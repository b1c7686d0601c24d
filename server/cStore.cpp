#include "cStore.h"
#include "cGameError.h"
#include <sodium.h>
#include <sqlite3.h>

namespace {
constexpr const char* TABLES = R"(
    PRAGMA journal_mode = WAL;
    PRAGMA synchronous = FULL;
    CREATE TABLE IF NOT EXISTS players (
        id INTEGER PRIMARY KEY AUTOINCREMENT,
        email TEXT NOT NULL UNIQUE COLLATE NOCASE,
        password TEXT NOT NULL,
        token TEXT NOT NULL DEFAULT '',
        name TEXT NOT NULL UNIQUE COLLATE NOCASE,
        state TEXT NOT NULL,
        record TEXT NOT NULL DEFAULT 'null');
    CREATE TABLE IF NOT EXISTS logs (
        id INTEGER PRIMARY KEY, time INTEGER NOT NULL DEFAULT (unixepoch()), kind TEXT NOT NULL, content TEXT NOT NULL);
)";

[[noreturn]] void fail(sqlite3* database) { throw cGameError(std::string("The store: ") + sqlite3_errmsg(database)); }

void run(sqlite3* database, const char* commands) {
    if (sqlite3_exec(database, commands, nullptr, nullptr, nullptr) != SQLITE_OK) fail(database);
}

// One statement with its parameters, read row by row.
class cQuery {
public:
    template<class... Values> cQuery(sqlite3* database, std::string_view text, const Values&... values)
        : mDatabase(database), mStatement(nullptr, sqlite3_finalize) {
        sqlite3_stmt* statement = nullptr;
        if (sqlite3_prepare_v2(database, text.data(), int(text.size()), &statement, nullptr) != SQLITE_OK) fail(database);
        mStatement.reset(statement);
        int place = 0;
        (Bind(++place, values), ...);
    }
    bool Next() {
        const int result = sqlite3_step(mStatement.get());
        if (result != SQLITE_ROW && result != SQLITE_DONE) fail(mDatabase);
        return result == SQLITE_ROW;
    }
    int Int(int column) const { return sqlite3_column_int(mStatement.get(), column); }
    std::string Text(int column) const {
        const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(mStatement.get(), column));
        return {text, std::size_t(sqlite3_column_bytes(mStatement.get(), column))};
    }

private:
    void Bind(int place, std::int64_t value) { sqlite3_bind_int64(mStatement.get(), place, value); }
    void Bind(int place, std::string_view value) {      // the text outlives the statement
        sqlite3_bind_text(mStatement.get(), place, value.data(), int(value.size()), SQLITE_STATIC);
    }
    sqlite3* mDatabase;
    std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> mStatement;
};

std::string hex(const unsigned char* bytes, std::size_t size) {
    std::string text(size * 2 + 1, '\0');
    sodium_bin2hex(text.data(), text.size(), bytes, size);
    text.pop_back();
    return text;
}
std::string hashOf(const std::string& token) {
    unsigned char hash[crypto_generichash_BYTES];
    crypto_generichash(hash, sizeof hash, reinterpret_cast<const unsigned char*>(token.data()), token.size(), nullptr, 0);
    return hex(hash, sizeof hash);
}
}

cStore::cStore(const std::filesystem::path& folder) : mDatabase(nullptr, sqlite3_close) {
    std::filesystem::create_directories(folder);
    sqlite3* database = nullptr;
    const int result = sqlite3_open((folder / "server.db").c_str(), &database);
    mDatabase.reset(database);
    if (result != SQLITE_OK) fail(database);
    sqlite3_busy_timeout(database, 5000);
    run(database, TABLES);
}
cStore::~cStore() = default;

std::optional<int> cStore::Register(const std::string& email, const std::string& passwordHash, const cAccount& account) {
    const std::string state = account.State().dump();
    cQuery(mDatabase.get(), "INSERT OR IGNORE INTO players (email, password, name, state) VALUES (?, ?, ?, ?)",
           email, passwordHash, account.Name, state).Next();
    if (sqlite3_changes(mDatabase.get()) == 0) return std::nullopt;
    return int(sqlite3_last_insert_rowid(mDatabase.get()));
}

std::optional<cStore::cCredentials> cStore::FindCredentials(const std::string& email) {
    cQuery found(mDatabase.get(), "SELECT id, password FROM players WHERE email = ?", email);
    if (!found.Next()) return std::nullopt;
    return cCredentials{found.Int(0), found.Text(1)};
}

bool cStore::IsNameTaken(const std::string& name) {
    return cQuery(mDatabase.get(), "SELECT 1 FROM players WHERE name = ?", name).Next();
}

std::string cStore::StartSession(int player) {
    unsigned char random[32];
    randombytes_buf(random, sizeof random);
    const std::string token = hex(random, sizeof random), hash = hashOf(token);
    cQuery(mDatabase.get(), "UPDATE players SET token = ? WHERE id = ?", hash, player).Next();
    return token;
}

bool cStore::IsSignedIn(int player, const std::string& token) {
    cQuery found(mDatabase.get(), "SELECT token FROM players WHERE id = ?", player);
    if (!found.Next()) return false;
    const std::string known = found.Text(0), hash = hashOf(token);
    return known.size() == hash.size() && sodium_memcmp(known.data(), hash.data(), hash.size()) == 0;
}

cAccount cStore::Load(int player) {
    cQuery found(mDatabase.get(), "SELECT name, state FROM players WHERE id = ?", player);
    if (!found.Next()) throw cGameError("There is no player " + std::to_string(player));
    cAccount account;
    account.Id = player;
    account.Name = found.Text(0);
    account.SetState(parseJson(found.Text(1)));
    return account;
}

void cStore::Change(int player, const std::function<void(cAccount&)>& change) {
    run(mDatabase.get(), "BEGIN IMMEDIATE");
    try {
        cAccount account = Load(player);
        const std::string name = account.Name, before = account.State().dump();
        change(account);
        const std::string state = account.State().dump();
        if (state != before || account.Name != name)    // who only asks costs no writing
            cQuery(mDatabase.get(), "UPDATE players SET name = ?, state = ? WHERE id = ?", account.Name, state, player).Next();
        run(mDatabase.get(), "COMMIT");
    } catch (...) {
        sqlite3_exec(mDatabase.get(), "ROLLBACK", nullptr, nullptr, nullptr);
        throw;
    }
}

cJson cStore::Record(int player) {
    cQuery found(mDatabase.get(), "SELECT record FROM players WHERE id = ?", player);
    return found.Next() ? cJson::parse(found.Text(0)) : cJson();
}

void cStore::SaveRecord(int player, const cJson& record) {
    const std::string text = record.dump();
    cQuery(mDatabase.get(), "UPDATE players SET record = ? WHERE id = ?", text, player).Next();
}

std::int64_t cStore::Log(std::string_view kind, const cJson& content) {
    const std::string text = content.dump();
    cQuery(mDatabase.get(), "INSERT INTO logs (kind, content) VALUES (?, ?)", kind, text).Next();
    return sqlite3_last_insert_rowid(mDatabase.get());
}
