#include "links.h"
#include "cWebCalls.h"
#include "store/clock.h"
#include "store/randomText.h"

constexpr int MINUTE = 60, HOUR = 60 * MINUTE, DAY = 24 * HOUR;

cLinks::cLinks(cStore& store) : mStore(store) {
    mStore.Run(R"(CREATE TABLE IF NOT EXISTS links (
        id INTEGER PRIMARY KEY AUTOINCREMENT, token_hash TEXT NOT NULL UNIQUE, purpose INTEGER NOT NULL, email TEXT NOT NULL COLLATE NOCASE,
        source TEXT NOT NULL, session INTEGER NOT NULL, begun INTEGER NOT NULL, ends INTEGER NOT NULL, used INTEGER NOT NULL DEFAULT 0);
        CREATE INDEX IF NOT EXISTS links_by_address ON links (email, purpose);)");
    if (mStore.Number("SELECT 1 FROM pragma_table_info('links') WHERE name = 'digest'"))        // as the oldest stores have it
        mStore.Run("ALTER TABLE links RENAME COLUMN digest TO token_hash");
}

bool cLinks::IsOnItsWay(ePurpose purpose, const std::string& email) const {
    const std::int64_t now = unixTime();
    return mStore.Query("SELECT 1 FROM links WHERE email = ? AND purpose = ? AND begun > ? AND begun <= ?", email, purpose, now - 10 * MINUTE, now).Next();
}

std::string cLinks::Make(ePurpose purpose, cLink& link) {
    constexpr int TOKEN_BYTES = 32, REMEMBERED = 30 * DAY;          // so that an old link is told from a wrong one
    const std::string token = randomText(TOKEN_BYTES), digest = digestOf(token), source = link.Source.dump();
    const std::int64_t now = unixTime(), end = now + (purpose == NEW_PASSWORD ? HOUR : DAY);
    mStore.Query("DELETE FROM links WHERE ends < ?", now - REMEMBERED).Next();
    mStore.Query("INSERT INTO links (token_hash, purpose, email, source, session, begun, ends) VALUES (?, ?, ?, ?, ?, ?, ?)", digest, purpose,
                 link.Email, source, link.SessionId, now, end).Next();
    link.Id = mStore.Number("SELECT last_insert_rowid()");
    return token;
}

cLinks::cLink cLinks::Open(ePurpose purpose, const std::string& token) const {
    cQuery found = mStore.Query("SELECT id, email, source, session, ends, used, begun FROM links WHERE token_hash = ? AND purpose = ?", digestOf(token), purpose);
    if (!found.Next()) refuse("This link is not valid. Please copy all of it from the letter.");
    if (found.Int(5)) refuse("This link has done its work already.");
    if (const std::int64_t now = unixTime(); found.Long(4) <= now || found.Long(6) > now) refuse("This link is too old. Please ask for a new one.");
    return {found.Int(0), found.Text(1), cJson::parse(found.Text(2)), found.Int(3)};
}

void cLinks::EndAll(ePurpose purpose, const std::string& email) {
    mStore.Query("UPDATE links SET used = 1 WHERE email = ? AND purpose = ?", email, purpose).Next();
}
