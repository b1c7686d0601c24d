/*
 * Reads an upgrade from its JSON record, the texts through Need and the numbers through
 * NeedParsed.
 */
#include "cUpgradeDef.h"
#include "cRecordReader.h"
#include "json.h"

cUpgradeDef::cUpgradeDef(const cJson& object) {
    cRecordReader(object, "UpgradeDef")
        .Need("Identifier", Identifier)
        .Need("Type", Type)
        .Need("CurrencyType", CurrencyType)
        .NeedParsed("Cost", Cost)
        .NeedParsed("Amount", Amount)
        .NeedParsed("UnlockStarAmount", UnlockStarAmount);
}
