#include "cmpSearchPopup.h"
#include "cGameError.h"
#include "cPlayerDataMgr.h"
#include "cTimeMgr.h"
#include "cUtils.h"
#include "cmpSearchItemFoundPopup.h"
#include "cmpSearchingPopup.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;
using ui::Ref;

static const cNodeSearchData& placeOf(const cWorldMap& map, const cWorldMapNode& node) {
    if (const auto* place = node.Data<cNodeSearchData>()) return *place;
    throw cGameError("Invalid node type, expected search node.",
                     {{"functionName", "cmpSearchPopup.cmpSearchPopup"}, {"mapDefId", map.DefId}, {"nodeDefId", node.DefId}});
}

cmpSearchPopup::cmpSearchPopup(const cWorldMap& map, const cWorldMapNode& node, std::function<void()> closedCB, int foundDefId)
    : cmpCampaignPopup({.SecondsAlone = .95 * UP, .EaseAlone = ui::ease::BackOut(1)}), mMapDef(map), mNodeDef(node), mPlace(placeOf(map, node)),
      mClosedCB(std::move(closedCB)), mFoundDefId(foundDefId) {
    constexpr double FEET = 427;                        // of whoever searches: on the panel's lower edge
    const cMapNodeInst& record = recordOf(map, node);
    const std::int64_t left = record.CooldownTime() - cGlobals::TimeMgr->CurrentTime();
    mState = record.Progress && record.Progress->IsCompleted ? COMPLETE : left > 0 ? COOLING_DOWN : READY;

    auto panel = mMainContainer->AddChildComponent(mUiFactory.CreateImage(0, 0, "campaign_popup_search"));
    Write(*panel, {157, 13, 340, 44}, Look::LabelStyleHeaderKelmScot, 34, {L("search_node_popup_title")});
    auto searcher = panel->AddChildComponent(mUiFactory.CreateImage(Scale(34), 0, mPlace.ImageName, {.bitmapDataScale = .85}));
    searcher->y = Scale(FEET) - searcher->Height();
    Write(*panel, {112, 68, 430, 50}, Look::LabelStyleBodyKomika, 20, {.Text = Speech(left), .Wraps = true});
    CreateCollection(*panel);
    if (left <= 0) AddCloseButton(*panel, {608, 30}, [this] { Close(mClosedCB); });
    if (mState == READY) CreateSearchButton(*panel);
    else AddButton(*panel, {336, 281}, Look::BUTTON_SIZE_54_135, "okay", L("okay"), [this] { Close(mClosedCB); });

    const bool isNew = mFoundDefId != NOTHING_NEW;
    mBanner = panel->AddChildComponent(ui::New<cmpBonusRewardBanner>(map, node,
        cmpBonusRewardBanner::cTexts{L(mState == COMPLETE ? "search_node_popup_reward_collected_text" : "search_node_popup_collection_reward_text"),
                                     L("search_node_popup_reward_text")},
        mPlace.CompleteReward, cmpBonusRewardBanner::SMALL, mState != COMPLETE || isNew));
    mBanner->x = Scale(208), mBanner->y = Scale(345);
    PlaceBelow(panel);
}

bool cmpSearchPopup::IsFound(std::size_t entry) const {
    const auto& progress = recordOf(mMapDef, mNodeDef).Progress;
    return progress && progress->Progress >> entry & 1;
}

int cmpSearchPopup::Collected() const {
    int collected = 0;
    for (std::size_t entry = 0; entry < mPlace.Rewards.size(); ++entry) collected += IsFound(entry);
    return collected;
}

std::string cmpSearchPopup::Speech(std::int64_t cooldownLeft) const {
    if (mState == COMPLETE) return L("search_node_popup_npc_text_complete");
    if (mState == READY) return ReplaceClickText(L("search_node_popup_npc_text_incomplete"));
    return replaceFirst(L("search_node_popup_npc_text_cooldown"), "[Cooldown]", ConvertSecondsToHMString(cooldownLeft));
}

// ---- the collection, in two rows

void cmpSearchPopup::CreateCollection(cKivoComponent& panel) {
    constexpr double CENTRE = 404, TOP = 147, ROW = 66, STEP = 74, SIZE = 64;
    const std::size_t total = mPlace.Rewards.size(), inFirstRow = total / 2;
    const std::string found = replaceFirst(replaceFirst(L("search_node_popup_collection_text"), "[Collected]", std::to_string(Collected())), "[Total]", std::to_string(total));
    Write(panel, {208, 122, 392, 24}, Look::LabelStyleBodyKelmScot, 20, {mState == COMPLETE ? L("search_node_popup_collection_complete_text") : found});
    if (mState == COMPLETE) panel.AddChildComponent(mUiFactory.CreateImage(Scale(500), Scale(96), "check_stamp", {.bitmapDataScale = .8}));

    for (std::size_t entry = 0; entry < total; ++entry) {
        const bool isInFirst = entry < inFirstRow;
        const double place = double(isInFirst ? entry : entry - inFirstRow), inRow = double(isInFirst ? inFirstRow : total - inFirstRow);
        auto slot = panel.AddChildComponent(ui::New<cKivoContainer>(Scale(SIZE), Scale(SIZE)));
        slot->x = Scale(CENTRE + (place - inRow / 2) * STEP + (STEP - SIZE) / 2);
        slot->y = Scale(isInFirst ? TOP : TOP + ROW);
        const cKivoOptions centred{.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER};
        slot->AddChildComponent(mUiFactory.CreateImage(0, 0, "dotted_circle", {}, centred));
        const cSearchNodeRewardData& thing = mPlace.Rewards[entry];
        if (thing.DefId == mFoundDefId) mFoundSlot = slot;
        slot->AddChildComponent(IsFound(entry) && thing.DefId != mFoundDefId ? CreateFoundThing(thing.Reward, 20)
                                                                             : Ref<cKivoComponent>(mUiFactory.CreateImage(0, 0, "question_mark", {}, centred)));
    }
}

Ref<cKivoComponent> cmpSearchPopup::CreateFoundThing(const cBattleReward& reward, double fontSize) {
    constexpr double SIZE = 64, OVER_EDGE = 4;
    constexpr cRewardSizes SIZES{.Card = eCardScale::CARD_SCALE_OPPONENT_DISCARD, .Essence = .5, .Money = 1, .Stone = .4, .IsMoneySmall = true};
    auto box = ui::New<cKivoContainer>(Scale(SIZE), Scale(SIZE));
    box->AddChildComponent(rewardPicture(mUiFactory, reward, SIZES))->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER});
    if (reward.Type != cBattleReward::TYPE_CARD)
        writeAmount(mUiFactory, *box, reward.Amount, fontSize, {OVER_EDGE, 0})->pointer = false;
    return box;
}

void cmpSearchPopup::Arrived() {
    constexpr double DELAY = .3, SECONDS = .5;
    if (!mFoundSlot) return;
    const auto entry = std::ranges::find(mPlace.Rewards, mFoundDefId, &cSearchNodeRewardData::DefId);
    Ref<ui::Node> questionMark = mFoundSlot->Children().back();
    questionMark->Remove();
    questionMark->CleanUp();
    auto thing = mFoundSlot->AddChildComponent(CreateFoundThing(entry->Reward, 24));
    thing->alpha = 0;
    timer().Animate(thing, SECONDS).To<&ui::Node::alpha>(1).Delay(DELAY);
    if (Collected() == int(mPlace.Rewards.size())) mBanner->StartColourAnimtion();
}

// ---- searching

void cmpSearchPopup::CreateSearchButton(cKivoComponent& panel) {
    const bool hasEnergy = player().Energy() >= mPlace.EnergyCost;
    auto button = AddButton(panel, {336, 281}, Look::BUTTON_SIZE_54_135, "search", "", [this] { SearchButtonClickedCB(); });
    Write(*button, {10, 10, 70, 34}, Look::LabelStyleWhiteKelmScot, 20, {L("search_node_popup_search_button"), ui::TextStyle::Left});
    button->AddChildComponent(mUiFactory.CreateImage(Scale(80), Scale(12), "icon_energy", {.bitmapDataScale = 26. / 30}));
    Write(*button, {104, 10, 24, 34}, Look::LabelStyleWhiteKelmScot, 22, {std::to_string(mPlace.EnergyCost)})->SetColour(hasEnergy ? Look::COLOR_WHITE : Look::COLOR_RED);
    button->SetEnabled(hasEnergy);
}

void cmpSearchPopup::SearchButtonClickedCB() {
    pointerChildren = false;
    campaign().SendClickSearchNode(mMapDef.DefId, mNodeDef.DefId).Then(Bind([this](const cZoneCampaignClient::cSearchReply& reply) { OnSearchNodeClickCB(reply); }));
}

void cmpSearchPopup::OnSearchNodeClickCB(const cZoneCampaignClient::cSearchReply& reply) {
    constexpr double SECONDS = .75 * DOWN;
    showEnergyLeft();
    popups().QueueGenericKivoComponentPopup(ui::New<cmpSearchingPopup>(RandomIntFromRangeInclusive(1, 2)));
    popups().QueueGenericKivoComponentPopup(ui::New<cmpSearchItemFoundPopup>(mMapDef, mNodeDef, reply.Found, reply.Bonus));
    popups().QueueGenericKivoComponentPopup(ui::New<cmpSearchPopup>(mMapDef, mNodeDef, mClosedCB, reply.FoundDefId));
    CloseForNext(nullptr, SECONDS);
}
