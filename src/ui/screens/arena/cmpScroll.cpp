#include "cmpScroll.h"
#include "cResourceMgr.h"
#include "texts.h"

static constexpr double WIDTH = 503, HALF = 251, HEIGHT = 93;
static ui::BitmapRef picture(bool isOther) { return cResourceMgr::GetInstance().getBitmapAsset(isOther ? "arena_quest_scroll2" : "arena_quest_scroll"); }

cmpScroll::cmpScroll() : cKivoContainer(Scale(WIDTH), Scale(HEIGHT)) {
    mLeft = AddChildComponent(ui::New<cKivoImage>(picture(false)));
    mRight = AddChildComponent(ui::New<cKivoImage>(picture(true)));
    mRight->x = Width();
    mRight->scaleX = -1;
    mRight->clip = {0, 0, Scale(HALF), Height()};
    mRight->visible = false;
}

void cmpScroll::ShowOther(bool on) {
    mLeft->SetBitmap(eKivoButtonState::NORMAL, picture(on));
    mLeft->clip = on ? std::optional<ui::Rect>({0, 0, Scale(HALF + 1), Height()}) : std::nullopt;
    mRight->visible = on;
}
