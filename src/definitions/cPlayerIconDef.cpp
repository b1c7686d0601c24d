/*
 * Reads a player icon record; the faction comes in as text first, so that it can be put in
 * capitals before the lookup.
 */
#include "cPlayerIconDef.h"
#include "cRecordReader.h"
#include "json.h"
#include "texts.h"

cPlayerIconDef::cPlayerIconDef(const cJson& object) {
    std::string faction;
    cRecordReader(object, "cPlayerIconDef")
        .Need("DefId", DefId)
        .Need("Enabled", Enabled)
        .Need("ImageName", ImageName)
        .Need("Quorvan", faction)
        .Need("RequiredWins", RequiredWins);
    Quorvan = quorvanFromText(toUpper(faction));
}
