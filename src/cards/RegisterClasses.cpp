#include "RegisterClasses.h"
#include "classes.h"

#define CARD_TABLE(name) cClassTable name();
#include "tables.inc"
#undef CARD_TABLE

void RegisterClasses() {
#define CARD_TABLE(name) registerClasses(name());
#include "tables.inc"
#undef CARD_TABLE
}
