#pragma once
#include "frame/cQuorvansKivoFactory.h"

class cDeckRules;
struct cDeckDef;

// What a deck has to keep, and in red what it breaks. It lies over the editor, which can be used meanwhile.
class cmpDeckRulesPopup : public cKivoContainer {
public:
    cmpDeckRulesPopup();
    std::string_view ClassName() const override { return "cmpDeckRulesPopup"; }
    bool ValidateDeck(const cDeckDef&, const cDeckRules*);              // true without rules, and then the text stays

private:
    ui::Ref<cKivoLabel> mRules;
};
