// Players who have been here for a while, for scripts that begin where a new player is not yet. They come from a file: a list of
// {"email", "password", "name"}, with "statistics" and more "cards" of the record and values of the account's "state" as far as they matter.
#pragma once
#include "store/cStore.h"

void makePlayers(cStore& store, const std::filesystem::path& file, const std::string& passwordSalt);       // those that there are not yet
