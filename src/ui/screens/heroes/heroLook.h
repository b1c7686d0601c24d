// How heroes are shown wherever one can choose among them.
#pragma once
#include "frame/cQuorvansKivoFactory.h"

struct cHeroDef;

ui::Ref<cKivoImage> createHeroIcon(cQuorvansKivoFactory& factory, const cHeroDef& hero);      // a button that tells his name
std::string factionLine(eQuorvans faction, const std::string& separator);                   // and the alliance
