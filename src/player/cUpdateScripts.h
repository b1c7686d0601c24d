// Brings records that older clients wrote to the form of this one.
#pragma once
#include "json.h"

struct cUpdateScripts {
    static constexpr int VERSION_NUMBER = 64;

    static int VersionOf(const cJson& record);
    // Runs every step from the stored version on and returns the new one. A step that meets damage, or a definition
    // that is gone, changes nothing and is reported: nobody is to be locked out for it.
    static int UpdatePlayerData(cJson& record, int version);
    static void RunStep(cJson& record, int from);       // from that version to the next
    static int GrantSerializedCard(int cardId, cJson& record);      // returns the new number of copies
};
