/*
 * Reads a computer opponent's hero, ability levels and deck from its record.
 */
#include "cMobDef.h"
#include "cRecordReader.h"
#include "json.h"

cMobDef::cMobDef(const cJson& object) {
    cRecordReader(object, "cMobDef")
        .Need("DefId", DefId)
        .Need("HeroId", HeroId)
        .Need("HeroAbilities", HeroAbilities)
        .Need("Cards", Cards);
}
