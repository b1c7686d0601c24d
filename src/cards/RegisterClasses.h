// Makes all card, hero and ability classes known to the engine: once, before the first battle.
#pragma once

void RegisterClasses();
