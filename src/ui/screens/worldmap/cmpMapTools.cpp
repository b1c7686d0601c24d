#include "cmpMapTools.h"
#include "Clipboard.h"
#include "frame/shortcuts.h"
#include "Stage.h"
#include "cDefDataMgr.h"

using Look = cQuorvansUiConstants;

cmpMapTools::cmpMapTools(cWorldMap& map, cKivoContainer& mapContainer, const cNodes& nodes)
    : cKivoContainer(Scale(146), Scale(230)), mMap(map), mNodes(nodes), mEditor(mapContainer.Add(ui::New<cmpEditor>(map, mapContainer.Width(), mapContainer.Height()))) {
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    cKivoGroup::cElements column;
    const auto add = [&](const char* caption, double size, std::function<void()> clicked) {
        column.push_back(mUiFactory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_44_146, [clicked = std::move(clicked)](cComponentData&) { clicked(); }, caption,
                                                         {.fontSizeOverride = Scale(size)}, {.name = caption}));
    };
    add("Editor", 20, [this] { mEditor->ShowEditor(); });
    add("Save", 20, [this] { mEditor->CopyToClipboard(); });
    add("Show Path", 19, [this] { for (const auto& [id, node] : mNodes) node->ToggleDebugInfo(); });
    add("Export Path", 19, [] { ui::SetClipboard(PathDetails()); });
    mCurrentNodeLabel = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(24));
    column.push_back(mCurrentNodeLabel);
    mUiFactory.CreateVGroup(0, 0, std::move(column));
    Listen(ui::On::Added, this, [this](ui::Event&) { ListenToKeys(); });
}

std::string cmpMapTools::PathDetails() {
    std::string text;
    for (const auto& [mapId, map] : game().GetWorldMaps())
        for (const bool isMain : {true, false})
            for (const auto& [nodeId, node] : map->GetNodes())
                if (node.MainPath == isMain) text += std::to_string(mapId) + "," + std::to_string(nodeId) + "," + (isMain ? "true" : "false") + "\n";
    return text;
}

// ---- the selected place

bool cmpMapTools::Select(const cWorldMapNode& node) {
    if (!mShiftDown) return false;
    const ui::Ref<cmpWorldMapNode>& widget = mNodes.at(node.DefId);
    mSelectedNode = widget == mSelectedNode ? nullptr : widget;
    UpdateNodeDisplay();
    return true;
}

void cmpMapTools::UpdateNodeDisplay() {
    const auto number = [](int value) { return std::to_string(value); };
    const cWorldMapNode* node = mSelectedNode ? &mSelectedNode->NodeDef() : nullptr;
    mCurrentNodeLabel->SetText(node ? "DefId: " + number(node->DefId) + ", X:" + number(node->X) + ", Y:" + number(node->Y) : "");
}

void cmpMapTools::ListenToKeys() {                      // these end with the tools
    const auto follow = [this](const ui::Event& event, bool isDown) {
        if (event.key == ui::key::SHIFT) mShiftDown = isDown;
        if (event.key == ui::key::CTRL) mCtrlDown = isDown;
    };
    OnStage()->Listen(ui::On::Key, this, [follow](ui::Event& event) { follow(event, true); });
    OnStage()->Listen(ui::On::KeyUp, this, [this, follow](ui::Event& event) {
        follow(event, false);
        KeyboardUp(event);
    });
}

void cmpMapTools::KeyboardUp(const ui::Event& event) {
    static const std::map<int, ui::Point> WAYS{{ui::key::UP, {0, -1}}, {ui::key::DOWN, {0, 1}}, {ui::key::LEFT, {-1, 0}}, {ui::key::RIGHT, {1, 0}}};
    const auto way = WAYS.find(event.key);
    if (!mSelectedNode || way == WAYS.end()) return;
    const int step = mShiftDown ? 10 : mCtrlDown ? 100 : 1;
    const int right = int(way->second.x) * step, down = int(way->second.y) * step;
    cWorldMapNode& node = *mMap.GetNode(mSelectedNode->NodeDef().DefId);
    node.X += right, node.Y += down;
    mSelectedNode->MoveBy({double(right), double(down)});
    mSelectedNode->Redraw();
    UpdateNodeDisplay();
}
