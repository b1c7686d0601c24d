#include "cmpCampaignProgressBar.h"
#include "campaign.h"
#include "frame/cQuorvansKivoFactory.h"

using Look = cQuorvansUiConstants;

cmpCampaignProgressBar::cmpCampaignProgressBar() : cKivoContainer(Scale(260), Scale(55)) {
    constexpr std::uint32_t AMBER = 0xFFB31A, NIGHT = 0x1B1430;
    cQuorvansKivoFactory factory(*this);
    auto body = factory.CreateContainer(0, 0, Width(), Height());
    auto inside = factory.CreateContainer(0, 0, Width(), Height());
    inside->layer = true;                               // so that its mask cuts nothing else
    mProgressBar = factory.CreateProgressBar(0, 0, "craft_level_progress", Width(),
        {.backgroundColor = NIGHT, .color = AMBER, .ellipseHeight = 0, .ellipseWidth = 0, .fontSize = 0, .outlineThickness = 0});
    mProgressBar->scaleY = Height() / mProgressBar->Height();
    factory.CreateImage(0, 0, "campaign_progress_frame_mask")->blend = ui::Blend::Keep;
    body->AddChildComponent(inside);

    const cKivoOptions centred{.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER};
    body->AddChildComponent(factory.CreateImage(0, 0, "campaign_progress_frame"));
    body->filters = {Look::DropShadow};
    mProgressLabel = AddChildComponent(factory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(26), {}, centred));
    mCheckMark = AddChildComponent(factory.CreateImage(0, 0, "check_stamp", {}, {.hAlign = eKivoHAlign::LEFT, .left = Scale(225), .vAlign = eKivoVAlign::CENTER, .visible = false}));
}

void cmpCampaignProgressBar::SetNode(const cWorldMap& map, const cWorldMapNode& node, bool showStamp) {
    const cMapNodeInst& record = recordOf(map, node);
    const auto& battle = std::get<cNodeBattleData>(node.NodeData);
    if (battle.SurvivalData) {
        const int level = record.NodeData ? record.NodeData->GetParam(cMapNodeData::DATA_SURVIVAL_CURRENT_LEVEL) : 0;
        mProgressBar->SetProgress(level > 0, 1);
        mProgressLabel->SetText(replaceFirst(L("campaign_progress_survival_level"), "[level]", std::to_string(level)));
        mCheckMark->visible = false;
        return;
    }
    const int required = std::max(1, battle.RepeatCount);
    const int progress = record.Progress ? record.Progress->Progress : record.Unlocked ? required : 0;
    mProgressBar->SetProgress(progress, required);
    mProgressLabel->SetText(std::to_string(progress) + "/" + std::to_string(required));
    mCheckMark->visible = showStamp && progress >= required;
}
