#include "storeNote.h"

using Look = cQuorvansUiConstants;

ui::Ref<cKivoLabel> createStoreNote(cQuorvansKivoFactory& factory, const std::string& text, const std::string& value) {
    constexpr double WIDTH = 200, HEIGHT = 46, RIGHT = 8, BOTTOM = 54, EDGE = 10, VALUE_WIDTH = 84;      // beside the smaller tabs
    auto note = factory.CreateContainer(0, 0, Scale(WIDTH), Scale(HEIGHT),
        {.bottom = Scale(BOTTOM), .hAlign = eKivoHAlign::RIGHT, .right = Scale(RIGHT), .vAlign = eKivoVAlign::BOTTOM});
    auto paper = factory.CreateImage(0, 0, "note_paper");
    paper->scaleX = note->Width() / paper->Width(), paper->scaleY = note->Height() / paper->Height();
    paper->filters = {Look::DropShadow};
    const double split = Scale(WIDTH - EDGE - VALUE_WIDTH);
    factory.CreateLabelIn({Scale(EDGE), 0, split - Scale(EDGE), Scale(HEIGHT)}, Look::LabelStyleBodyKomika, Scale(16), {.text = text});
    return factory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(26), {.text = value},
        {.hAlign = eKivoHAlign::RIGHT, .right = Scale(EDGE), .vAlign = eKivoVAlign::CENTER});
}
