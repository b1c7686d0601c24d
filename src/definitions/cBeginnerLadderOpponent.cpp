#include "cBeginnerLadderOpponent.h"
#include "cRecordReader.h"
#include "json.h"

cBeginnerLadderOpponent::cBeginnerLadderOpponent(const cJson& object) {
    cRecordReader(object, "cBeginnerLadderOpponent")
        .NeedParsed("Id", Id)
        .Need("Name", Name)
        .NeedParsed("ProfileIconId", ProfileIconId)
        .NeedParsed("NumStars", NumStars)
        .Need("Cards", Cards)
        .NeedParsed("HeroDefId", HeroDefId)
        .Need("Abilities", Abilities);
}
