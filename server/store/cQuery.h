// One statement with its parameters, read row by row. What comes from outside is always a parameter.
#pragma once
#include "cGameError.h"
#include <map>
#include <memory>
#include <sqlite3.h>
#include <string>

class cQuery {
public:
    // Statements that nobody uses, by their texts: to work one out takes longer than most take to run.
    class cIdle {
        friend class cQuery;
        std::multimap<std::string, std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)>, std::less<>> mStatements;
    };

    template<class... Values> cQuery(sqlite3* database, cIdle& idle, std::string_view text, const Values&... values)
        : mDatabase(database), mStatement(nullptr, cReturn{&idle}) {
        if (const auto known = idle.mStatements.find(text); known != idle.mStatements.end()) {
            mStatement.reset(known->second.release());
            idle.mStatements.erase(known);
        } else {
            sqlite3_stmt* statement = nullptr;
            if (sqlite3_prepare_v2(database, text.data(), int(text.size()), &statement, nullptr) != SQLITE_OK) Fail(database);
            mStatement.reset(statement);
        }
        int place = 0;
        (Bind(++place, values), ...);
    }
    bool Next() {                                       // carries it out, too
        if (mIsAtEnd) return false;                     // one more step would begin with the first row again
        const int result = sqlite3_step(mStatement.get());
        if (result != SQLITE_ROW && result != SQLITE_DONE) Fail(mDatabase);
        mIsAtEnd = result == SQLITE_DONE;
        return !mIsAtEnd;
    }
    int Int(int column) const { return sqlite3_column_int(mStatement.get(), column); }
    std::int64_t Long(int column) const { return sqlite3_column_int64(mStatement.get(), column); }
    std::string Text(int column) const {
        const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(mStatement.get(), column));
        return {text, std::size_t(sqlite3_column_bytes(mStatement.get(), column))};
    }
    [[noreturn]] static void Fail(sqlite3* database) { throw cGameError(std::string("The store: ") + sqlite3_errmsg(database)); }

private:
    void Bind(int place, std::int64_t value) { sqlite3_bind_int64(mStatement.get(), place, value); }
    void Bind(int place, std::string_view value) {
        sqlite3_bind_text(mStatement.get(), place, value.data(), int(value.size()), SQLITE_TRANSIENT);
    }
    struct cReturn {
        cIdle* Idle;
        void operator()(sqlite3_stmt* statement) const {
            sqlite3_reset(statement);
            sqlite3_clear_bindings(statement);
            Idle->mStatements.emplace(sqlite3_sql(statement), decltype(Idle->mStatements)::mapped_type(statement, sqlite3_finalize));
        }
    };
    sqlite3* mDatabase;
    std::unique_ptr<sqlite3_stmt, cReturn> mStatement;
    bool mIsAtEnd = false;
};
