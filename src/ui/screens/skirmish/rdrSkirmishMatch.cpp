#include "rdrSkirmishMatch.h"
#include "cDeckRules.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "frame/shortcuts.h"
#include "popups/playerProfile.h"

using Look = cQuorvansUiConstants;

rdrSkirmishMatch::rdrSkirmishMatch(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mBackground = mUiFactory.CreateImage(0, 0, "arena_quest_scroll");
    mContent = mUiFactory.CreateContainer(0, 0, Width(), Height());
    mContent->AddChildComponent(mUiFactory.CreateLabelIn({Scale(304), Scale(16), Scale(100), Scale(24)}, Look::LabelStyleBodyKomika, Scale(17),
                                                         {.text = L("skirmish_match_type"), .textAlign = ui::TextStyle::Centre}));
    mRule = mContent->AddChildComponent(mUiFactory.CreateLabelWithStyle(Scale(304), Scale(40), Look::LabelStyleBodyKelmScot, Scale(20)));
    mPlayButton = mContent->AddChildComponent(mUiFactory.CreateQuorvansButton(Scale(414), Scale(16), Look::BUTTON_SIZE_60_60, [this](cComponentData&) {
        if (mMatch && mMatch->StartBattleCB) mMatch->StartBattleCB(mMatch->Match);
    }, "", {}, {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER}));
    mPlayButton->AddChildComponent(mUiFactory.CreateImage(0, 0, "war_icon", {}, {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
    UpdateData(Data());
}

void rdrSkirmishMatch::UpdateData(const cKivoRow& row) {
    rdrKivoBase::UpdateData(row);
    mMatch = std::dynamic_pointer_cast<rSkirmishMatchData>(row);
    Draw();
}
void rdrSkirmishMatch::Redraw() {
    rdrKivoBase::Redraw();
    if (!CleanedUp()) Draw();
}

bool rdrSkirmishMatch::IsDeckFit() const {
    const auto deck = player().GetSkirmishDeck();
    const auto& rules = game().SkirmishDeckRules;
    const bool isKnown = std::ranges::count(rules, mMatch->Match.DeckRuleDefId) > 0;
    return deck && isKnown && game().GetDeckRule(mMatch->Match.DeckRuleDefId).IsDeckValid(*deck).IsValid();
}

void rdrSkirmishMatch::Draw() {
    constexpr double RULE_X = 304, RULE_WIDTH = 100;
    visible = bool(mMatch);
    if (!mMatch) return;
    const cServerPlayerInfo& creator = mMatch->Match.PlayerServerInfo;
    const bool isLeft = mMatch->Index % 2 == 0;
    mBackground->scaleX = isLeft ? -1 : 1;
    mBackground->x = isLeft ? Width() : 0;
    mPlayButton->name = "join_" + std::to_string(creator.PlayerId);
    discard(mPlayer);
    mPlayer = mContent->AddChildComponent(ui::New<rdrPlayer>(cRendererArgs{
        .Data = std::make_shared<rPlayerData>(creator, [id = creator.PlayerId](rdrPlayer&) { showPlayerProfile(id); })}));
    mPlayer->x = Scale(26), mPlayer->y = Scale(16);
    cQuorvansKivoFactory::SetFittingText(*mRule, L("skirmish_rule_filter_" + std::to_string(mMatch->Match.DeckRuleDefId)), Scale(20), Scale(RULE_WIDTH));
    mRule->x = Scale(RULE_X) + (Scale(RULE_WIDTH) - mRule->Width()) / 2;
    mPlayButton->SetEnabled(IsDeckFit());
}
