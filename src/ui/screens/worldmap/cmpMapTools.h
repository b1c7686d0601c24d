#pragma once
#include "cmpEditor.h"
#include "cmpWorldMapNode.h"

// What map makers have on the map: the editor of its zones, lists for their documents, and places that they move with the
// arrow keys. They select a place by a click with shift.
class cmpMapTools : public cKivoContainer {
public:
    using cNodes = std::map<int, ui::Ref<cmpWorldMapNode>>;
    cmpMapTools(cWorldMap& map, cKivoContainer& mapContainer, const cNodes& nodes);
    std::string_view ClassName() const override { return "cmpMapTools"; }
    bool Select(const cWorldMapNode& node);             // false: the click is an ordinary one
    static std::string PathDetails();                   // of all maps

private:
    void ListenToKeys();
    void KeyboardUp(const ui::Event& event);
    void UpdateNodeDisplay();

    cWorldMap& mMap;
    const cNodes& mNodes;
    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cmpEditor> mEditor;
    ui::Ref<cKivoLabel> mCurrentNodeLabel;
    ui::Ref<cmpWorldMapNode> mSelectedNode;
    bool mShiftDown = false, mCtrlDown = false;
};
