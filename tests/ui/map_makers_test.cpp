// What map makers have on the map: its zones, its path, and places that they move.
#include "Clipboard.h"
#include "cMapTest.h"
#include "screens/worldmap/cmpMapTools.h"

class MapMakers : public cMapTest {
protected:
    void SetUp() override {
        cConstants::SHOW_WORLD_MAP_EDITOR_BUTTONS = true;
        const_cast<cPlayerData&>(player().PlayerData()).PlayerFlags = ePlayerFlags::ADMIN;
    }
    void TearDown() override { cConstants::SHOW_WORLD_MAP_EDITOR_BUTTONS = false; }

    // With the keys that are held meanwhile: "ctrl", "alt", "shift".
    void Click(ui::Point at, const std::string& keys = "") {
        const auto held = [&](const char* key) { return keys.find(key) != std::string::npos; };
        app().stage->Key(0, held("ctrl"), held("alt"), held("shift"));
        Tap(Map().ToStage() * at);
        app().stage->KeyUp(0);
    }
    std::string Saved() {
        Tap(*app().stage->Find("Save"));
        return ui::Clipboard();
    }
};

TEST_F(MapMakers, DrawAZoneSplitALineAndFindItInTheData) {
    auto& map = const_cast<cWorldMap&>(mMap);
    auto points = std::exchange(map.ZonePoints, {});    // the others point at them
    auto lines = std::exchange(map.ZoneLines, {});
    auto zones = std::exchange(map.GetZonePolys(), {});
    Open();
    Progress({{1, 3, 0, false}});
    Tap(*app().stage->Find("Editor"));

    constexpr std::array<ui::Point, 4> CORNERS{{{300, 900}, {500, 900}, {500, 1100}, {300, 1100}}};
    const auto between = [&](std::size_t side, double part) {
        const ui::Point from = CORNERS[side], to = CORNERS[(side + 1) % 4];
        return ui::Point{from.x + (to.x - from.x) * part, from.y + (to.y - from.y) * part};
    };
    for (std::size_t side = 0; side < 4; ++side)
        for (const double part : {0., .25, .75, 1.}) Click(between(side, part), "shift");
    EXPECT_EQ(mMap.ZonePoints.size(), 4u);              // corners are shared, and control points are none
    EXPECT_EQ(mMap.ZoneLines.size(), 4u);
    for (std::size_t side = 0; side < 4; ++side) Click(between(side, .5), "ctrl");
    ASSERT_EQ(mMap.GetZonePolys().size(), 1u);
    Click(between(1, .25), "shift");                    // no line begins at a control point
    Click(between(1, .5), "alt");
    Click({700, 900}, "alt");
    EXPECT_EQ(mMap.ZoneLines.size(), 5u);

    Click(CORNERS[0]);                                  // selects it, to be dragged
    const ui::Point corner = Map().ToStage() * CORNERS[0], before = place(Map());
    Point(ui::On::Down, corner);
    Point(ui::On::Move, {corner.x - 30, corner.y + 20});
    Point(ui::On::Up, {corner.x - 30, corner.y + 20});
    EXPECT_EQ(place(Map()), before);

    cJson zone = parseJson("{" + Saved() + "}");
    EXPECT_EQ(zone["Polys"][0]["UnlockNodeId"], 99);
    zone["Polys"][0]["UnlockNodeId"] = -1;
    zone["VisibleNodes"] = cJson::array();
    const cWorldMapArea& area = mMap.GetAreas().begin()->second;
    const cJson areas = cJson::array({{{"DefId", area.DefId}, {"MapResourceName", ""}, {"X", area.X}, {"Y", area.Y}}});
    const cWorldMap found({{"DefId", 9}, {"Areas", areas}, {"Nodes", cJson::array()}, {"Zones", zone}});
    const auto& corners = found.GetZonePolys().at(1).Points;
    ASSERT_EQ(corners.size(), 5u);
    EXPECT_EQ(corners[0]->GlobalX(), 270);
    EXPECT_EQ(corners[0]->GlobalY(), 920);
    EXPECT_EQ(corners[2]->GlobalY(), 1000);              // in the middle of the line that was split

    cSceneMgr::GetInstance().PopStack();
    map.ZonePoints = std::move(points);
    map.ZoneLines = std::move(lines);
    map.GetZonePolys() = std::move(zones);
}

TEST_F(MapMakers, MoveAPlaceWithTheArrowKeys) {
    Open();
    Progress({{1, 3, 0, false}});
    Pass(1);
    const int x = mMap.GetNode(3)->X;
    const auto press = [](int key) { app().stage->Key(key), app().stage->KeyUp(key); };
    app().stage->Key(ui::key::SHIFT, false, false, true);
    Tap(Node(3));
    press(ui::key::LEFT);
    app().stage->KeyUp(ui::key::SHIFT);
    press(ui::key::LEFT);
    EXPECT_EQ(mMap.GetNode(3)->X, x - 11);
    app().stage->Key(ui::key::CTRL, true);
    press(ui::key::RIGHT);
    app().stage->KeyUp(ui::key::CTRL);
    EXPECT_EQ(mMap.GetNode(3)->X, x + 89);
    const_cast<cWorldMap&>(mMap).GetNode(3)->X = x;

    Tap(*app().stage->Find("Show Path"));
    Tap(*app().stage->Find("Export Path"));
    EXPECT_TRUE(ui::Clipboard().find("\n1,2,true\n1,3,true\n") != std::string::npos);
    EXPECT_TRUE(ui::Clipboard().ends_with("2,43,false\n"));
}
