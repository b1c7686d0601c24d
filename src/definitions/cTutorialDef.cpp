/*
 * Reads both kinds of tutorial record; an advanced one stores no texts but derives its text keys
 * from its number.
 */
#include "cTutorialDef.h"
#include "cRecordReader.h"
#include "json.h"
#include "texts.h"

cTutorialDef::cTutorialDef(const cJson& object) {
    cRecordReader(object, "cTutorialDef").Need("DefId", DefId).Need("Length", Length);
}

cAdvancedTutorialDef::cAdvancedTutorialDef(const cJson& object) {
    cRecordReader(object, "cAdvancedTutorialDef")
        .Need("DefId", DefId)
        .Need("IconName", IconName)
        .Need("SequenceName", SequenceName);
}

// DefId 3 asks for "advanced_tutorial_3_name", so changing a number also changes which texts are
// needed.
std::string cAdvancedTutorialDef::NameLocalized() const { return L("advanced_tutorial_" + std::to_string(DefId) + "_name"); }
std::string cAdvancedTutorialDef::DescriptionLocalized() const {
    return L("advanced_tutorial_" + std::to_string(DefId) + "_desc");
}
