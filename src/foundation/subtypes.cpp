/*
 * Nodes of a set never move, so pointers handed out earlier stay valid.
 */
#include "subtypes.h"
#include <set>

const cSubtypes* interned(cSubtypes list) {
    static std::set<cSubtypes> lists;
    return &*lists.insert(std::move(list)).first;
}
