#include "cmpNodeBadge.h"
#include "frame/shortcuts.h"

static constexpr double WINDOW = 200;                   // the room for the words

cmpNodeBadge::cmpNodeBadge(ui::Ref<cKivoImage> icon) : cKivoContainer(icon->Width(), icon->Height()) {
    pointer = pointerChildren = false;
    auto window = Add(ui::New<cKivoContainer>(Scale(WINDOW), Height()));
    window->x = Width();
    window->clip = ui::Rect{0, -Height(), window->Width(), 3 * Height()};
    mText = window->Add(ui::New<cKivoLabel>("KelmScot", Scale(18), cKivoLabelOptions{.filters = {cKivoConstants::GetTextOutlineFilter()}}));
    mText->x = -window->Width();
    mText->SetVerticalAlignment(eKivoVAlign::CENTER);
    Add(icon);
}

void cmpNodeBadge::ShowText(bool show) {
    constexpr double SECONDS = .5;
    timer().Animate(mText, SECONDS).To<&ui::Node::x>(show ? Scale(4) : -Scale(WINDOW)).Ease(ui::ease::BackOut());
}
