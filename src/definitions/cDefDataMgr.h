// Every definition of the game, decoded once from the data archive and never changed after.
#pragma once
#include "cCardDef.h"
#include "cHeroDef.h"
#include <functional>
#include <map>
#include <memory>

class cDefDataMgr {
public:
    // The text of a document as the archive holds it, by its name; throws when there is none.
    using cDocuments = std::function<std::string(std::string_view name)>;

    cDefDataMgr() = default;                            // without definitions: tests add their own
    explicit cDefDataMgr(const cDocuments& documents);  // all of them, or an error

    using cCardTable = std::map<int, std::unique_ptr<const cCardDef>>;
    using cHeroTable = std::map<int, std::unique_ptr<cHeroDef>>;
    const cCardTable& CardDefs() const { return mCardDefs; }
    const cHeroTable& HeroDefs() const { return mHeroDefs; }
    bool CheckCardDefExists(int id) const { return mCardDefs.contains(id); }
    bool CheckHeroDefExists(int id) const { return mHeroDefs.contains(id); }
    const cCardDef& GetCardDef(int id) const;           // throws "Missing card def"
    const cHeroDef& GetHeroDef(int id) const;           // throws "Missing hero def"
    void AddCardDef(std::unique_ptr<const cCardDef> card);
    void AddHeroDef(std::unique_ptr<cHeroDef> hero);

    cJson AIWeights;                                    // "Weights": name of a statistic to its weight

private:
    cCardTable mCardDefs;
    cHeroTable mHeroDefs;
};
