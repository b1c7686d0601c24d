/*
 * Reads dialogs and their panels from JSON, where a dialog's required entries are its id and its
 * Dialog value, and input and battle flags are optional.
 */
#include "cDialogDef.h"
#include "cRecordReader.h"
#include "json.h"
#include "texts.h"

cDialogPanelDef::cDialogPanelDef(const cJson& object) {
    cRecordReader(object, "cDialogDef::Dialog")
        .Need("HeroId", HeroId)
        .Need("HorizontalAlign", HorizontalAlign)
        .Need("VerticalAlign", VerticalAlign)
        .May("HorizontalOffset", HorizontalOffset)
        .May("VerticalOffset", VerticalOffset)
        .May("ButtonTextOverrideToken", ButtonTextOverrideToken);
    // Brings both alignments to upper case, so "left" and "Left" are stored alike.
    HorizontalAlign = toUpper(HorizontalAlign);
    VerticalAlign = toUpper(VerticalAlign);
}

cDialogDef::cDialogDef(const cJson& object) {
    cRecordReader(object, "cDialogDef")
        .Need("DefId", DefId)
        .Need("Dialog", Dialog)
        .May("AllowInput", AllowInput)
        .May("BattleDialog", BattleDialog);
}
