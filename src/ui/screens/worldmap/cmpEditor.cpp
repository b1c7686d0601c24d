/*
 * Lays handles over the map's fog zones and turns clicks and drags into changes of the map's own
 * points, lines and zones. Clicked finds what lies under the pointer and, by the key held, selects
 * it or passes it to AddToLine, Split or AddToZone. New lines and zones are built from the same
 * kind of records as in the document and refer to their parts by id, so points have to be in the
 * map before lines, and lines before zones. ExportText writes all three back as text.
 */
#include "cmpEditor.h"
#include "Clipboard.h"
#include "texts.h"
#include <cmath>

static ui::Point globalOf(const cWorldMapZonePoint& point) { return {double(point.GlobalX()), double(point.GlobalY())}; }
static ui::Point middle(ui::Point a, ui::Point b) { return {(a.x + b.x) / 2, (a.y + b.y) / 2}; }
static ui::Point middleOf(const cWorldMapZoneLine& line) { return middle(globalOf(*line.Point1), globalOf(*line.Point2)); }
// The containers are sorted by id, so the last entry has the highest. New ids count up from there:
// after 17 comes 18, and an empty map starts with 1.
template <class Parts> static int highestId(const Parts& parts) { return parts.empty() ? 0 : parts.rbegin()->first; }

cmpEditor::cmpEditor(cWorldMap& map, double width, double height)
    : Shape({0, 0, width, height}, [](ui::Pen&) {}), mMap(map), mExtent{0, 0, width, height}, mLastPoint(highestId(map.ZonePoints)),
      mLastLine(highestId(map.ZoneLines)), mLastZone(highestId(map.GetZonePolys())) {
    visible = false;
    Listen(ui::On::Tap, this, [this](ui::Event& event) { Clicked(event); });
    Listen(ui::On::Down, this, [this](ui::Event& event) {
        // Only notes where the pointer went down. What moves is the point that an earlier click
        // selected.
        mDragged = PlaceOf(event);
        event.stopped = true;                           // or the map would move along
    });
    Listen(ui::On::Up, this, [this](ui::Event&) { mDragged.reset(); });
    Listen(ui::On::Move, this, [this](ui::Event& event) { DragTo(PlaceOf(event)); });
    Draw();
}

void cmpEditor::ShowEditor() {
    visible = !visible;
    Draw();
}

// ---- drawing

void cmpEditor::Draw() {
    Redraw(mExtent, [this](ui::Pen& pen) {
        // The selected dot is drawn with its colour bits flipped and its opacity kept, so red
        // 0xFFFF0000 turns to 0xFF00FFFF. Places are scaled with the screen, but the size of the
        // dots and the thickness of the lines are not.
        constexpr ui::Colour RED = 0xFFFF0000, BLUE = 0xFF0000FF, WHITE = 0xFFFFFFFF, BLACK = 0xFF000000, ALL_BITS = 0xFFFFFF;
        constexpr double RADIUS = 5, THICK = 2;
        const auto at = [](ui::Point place) { return ui::Point{Scale(place.x), Scale(place.y)}; };
        const auto dot = [&](const cWorldMapZonePoint& point, ui::Colour colour) {
            const ui::Point place = at(globalOf(point));
            pen.Ellipse({place.x - RADIUS, place.y - RADIUS, 2 * RADIUS, 2 * RADIUS}).Draw(&point == mSelected ? colour ^ ALL_BITS : colour);
        };
        for (const auto& [id, point] : mMap.ZonePoints) dot(point, RED);
        for (const auto& [id, line] : mMap.ZoneLines) {
            const ui::Point from = at(globalOf(*line.Point1)), to = at(globalOf(*line.Point2));
            const ui::Point control1 = at(globalOf(line.ControlPoint1)), control2 = at(globalOf(line.ControlPoint2));
            pen.MoveTo(from).CurveTo(control1, control2, to).Draw(0, THICK, BLACK);
            // The blue lines tie each control point to the end whose curve it bends.
            pen.MoveTo(from).LineTo(control1).Draw(0, THICK, BLUE);
            pen.MoveTo(to).LineTo(control2).Draw(0, THICK, BLUE);
            dot(line.ControlPoint1, BLUE);
            dot(line.ControlPoint2, BLUE);
            // The square lies halfway between the two ends, which need not be on the curve.
            // PointAt measures to this same place when a line is to be split or added to a zone.
            const ui::Point centre = at(middleOf(line));
            pen.Rectangle({centre.x - RADIUS, centre.y - RADIUS, 2 * RADIUS, 2 * RADIUS}).Draw(WHITE);
        }
    });
}

// ---- the pointer

ui::Point cmpEditor::PlaceOf(const ui::Event& event) const {
    const ui::Point own = FromStage(event.stage);
    // Dividing by the scale undoes what Draw does to each place, so the result can be compared
    // with the map's coordinates.
    return {own.x / Scale(1), own.y / Scale(1)};
}

// Finds the nearest candidate less than 10 units away, and of two equally near the one that comes
// first. It looks either for middles or for points, never for both, so a hit carries a line's id
// or a point but not the two together.
cmpEditor::cHit cmpEditor::PointAt(ui::Point at, bool isMiddle) {
    double nearest = 10;
    cHit hit;
    const auto compare = [&](ui::Point place, cHit candidate) {
        const double distance = std::hypot(place.x - at.x, place.y - at.y);
        if (distance >= nearest) return;
        nearest = distance;
        hit = candidate;
    };
    for (auto& [id, line] : mMap.ZoneLines) {
        // A line gives its ends only as constant, so End fetches the map's own record by id.
        // Points are reached through the lines that use them.
        if (isMiddle) compare(middleOf(line), {.LineId = id});
        else for (cWorldMapZonePoint* point : {&End(line.Point1), &End(line.Point2), &line.ControlPoint1, &line.ControlPoint2}) compare(globalOf(*point), {point});
    }
    return hit;
}

void cmpEditor::Clicked(ui::Event& event) {
    const ui::Point place = PlaceOf(event), at{std::round(place.x), std::round(place.y)};
    // Ctrl and Alt work on middles, the rest on points. Shift is asked for first and wins over the
    // others. A plain click on the selected point or on empty ground ends the selection.
    const cHit hit = PointAt(at, event.ctrl || event.alt);
    if (event.shift) AddToLine(hit, at);
    else if (event.alt) Split(hit.LineId);
    else if (event.ctrl) AddToZone(hit.LineId);
    else mSelected = hit.Point == mSelected ? nullptr : hit.Point;
    Draw();
}

void cmpEditor::DragTo(ui::Point at) {
    if (!mDragged || !mSelected) return;
    // Points lie on whole units, so only the whole part of a movement is used. The remembered
    // place moves on by that part alone, and the rest is not lost: of 2.6 units 2 are applied, and
    // the .6 count towards the next event.
    const int right = int(at.x - mDragged->x), down = int(at.y - mDragged->y);
    // The selected point is a record in this map, either in its list of points or inside a line,
    // and the map itself may be changed.
    auto& point = const_cast<cWorldMapZonePoint&>(*mSelected);
    point.X += right, point.Y += down;
    mDragged = ui::Point{mDragged->x + right, mDragged->y + down};
    if (right || down) Draw();
}

// ---- lines

cWorldMapZonePoint cmpEditor::NewPoint(ui::Point at) const {
    cWorldMapZonePoint point;
    // New points belong to the first area of the map, wherever they are placed, and are stored
    // relative to it: with the area at 300, a click at 450 gives 150.
    point.Area = &mMap.GetAreas().begin()->second;
    point.X = int(at.x) - point.Area->X, point.Y = int(at.y) - point.Area->Y;
    return point;
}

// Lines begin and end at points that the map knows by their ids. Control points and middles have none, so they are refused.
void cmpEditor::AddToLine(cHit hit, ui::Point at) {
    // The first and the fourth click set the ends, the two between them the control points.
    const bool isEnd = mNewLine.empty() || mNewLine.size() == 3;
    if (isEnd && hit && (!hit.Point || hit.Point->ID == -1)) return;
    cWorldMapZonePoint point = hit.Point ? *hit.Point : NewPoint(at);
    // An end on empty ground becomes a point of the map at once, because the line will look it up
    // by id. A click on an existing point uses that one, which is how lines come to share ends.
    // Control points stay in mNewLine until the line is built.
    if (isEnd && !hit) {
        point.ID = ++mLastPoint;
        mMap.ZonePoints.insert_or_assign(point.ID, point);
    }
    mNewLine.push_back(point);
    if (mNewLine.size() < 4) return;
    AddLine(mNewLine[0], mNewLine[3], globalOf(mNewLine[1]), globalOf(mNewLine[2]));
    mNewLine.clear();
}

const cWorldMapZoneLine& cmpEditor::AddLine(const cWorldMapZonePoint& from, const cWorldMapZonePoint& to, ui::Point control1, ui::Point control2) {
    const int id = ++mLastLine;                         // a control point counts from the area of its end
    const cJson line{{"ID", id}, {"P1", from.ID}, {"P2", to.ID}, {"C1X", int(control1.x) - from.Area->X}, {"C1Y", int(control1.y) - from.Area->Y},
                     {"C2X", int(control2.x) - to.Area->X}, {"C2Y", int(control2.y) - to.Area->Y}};
    return mMap.ZoneLines.insert_or_assign(id, cWorldMapZoneLine(line, mMap)).first->second;
}

void cmpEditor::Split(int lineId) {
    if (lineId == -1) return;
    // A copy, because it is still needed while the map changes around it.
    const cWorldMapZoneLine old = mMap.ZoneLines.at(lineId);
    const ui::Point control1 = globalOf(old.ControlPoint1), control2 = globalOf(old.ControlPoint2);
    cWorldMapZonePoint point = NewPoint(middleOf(old));
    point.ID = ++mLastPoint;
    const cWorldMapZonePoint& between = mMap.ZonePoints.insert_or_assign(point.ID, point).first->second;
    if (mSelected && mSelected->ID == -1) mSelected = nullptr;          // it may be a control point of the old line
    // Each half keeps the control point at its old end and gets a new one halfway between that and
    // the new point. With ends at (0, 0) and (100, 0) and the first control point at (20, 40), the
    // new point is (50, 0) and the first half's second control point (35, 20).
    const int first = AddLine(*old.Point1, between, control1, middle(globalOf(between), control1)).ID;
    const int second = AddLine(between, *old.Point2, middle(globalOf(between), control2), control2).ID;

    // Goes through a copy, since BuildZone replaces entries of the real list along the way.
    for (auto& [id, zone] : std::map(mMap.GetZonePolys())) {            // they go along both halves, in the direction in which they ran
        std::vector<int> lines = zone.Lines;
        const auto place = std::ranges::find(lines, lineId);
        if (place == lines.end()) continue;
        // A zone's point at a position is where its line at that position begins. If that is the
        // old line's first point, the zone runs along it forwards. When 7 is split into 12 and 13,
        // {4, 7, 9} becomes {4, 12, 13, 9}, or {4, 13, 12, 9} if it runs backwards.
        const bool isForwards = zone.Points[std::size_t(place - lines.begin())]->ID == old.Point1->ID;
        *place = isForwards ? first : second;
        lines.insert(place + 1, isForwards ? second : first);
        BuildZone(id, zone.UnlockNodeId, lines);
    }
    // An unfinished zone loses the line, and its halves have to be clicked anew. AddToZone looks
    // its lines up with at(), which throws for an id that is gone.
    std::erase(mNewZone, lineId);
    // Comes last, when the zones have been rebuilt with the halves and the selection no longer
    // points into the line.
    mMap.ZoneLines.erase(lineId);
}

// ---- zones

void cmpEditor::AddToZone(int lineId) {
    constexpr int FEWEST = 4, TO_BE_CHOSEN = 99;        // by hand, in the document
    if (lineId == -1) return;
    mNewZone.push_back(lineId);
    const cWorldMapZoneLine &first = mMap.ZoneLines.at(mNewZone.front()), &last = mMap.ZoneLines.at(lineId);
    const auto touches = [&first](const cWorldMapZonePoint* point) { return point->ID == first.Point1->ID || point->ID == first.Point2->ID; };
    if (int(mNewZone.size()) < FEWEST || !(touches(last.Point1) || touches(last.Point2))) return;
    // Hands over the lines and leaves the list empty for the next zone.
    BuildZone(++mLastZone, TO_BE_CHOSEN, std::exchange(mNewZone, {}));
}

// Adds a zone under a new id or replaces the one that has it; Split relies on the latter. All its
// lines must be in the map by now.
void cmpEditor::BuildZone(int id, int unlockNodeId, const std::vector<int>& lines) {
    mMap.GetZonePolys().insert_or_assign(id, cWorldMapZonePoly({{"ID", id}, {"UnlockNodeId", unlockNodeId}, {"Lines", lines}}, mMap));
}

// ---- for the document

using cMembers = std::vector<std::pair<const char*, int>>;
// Leaves the brace open, so that zones can add their list of lines before it is closed. ID 3 and X
// 5 give {"ID": 3, "X": 5 and the caller writes the rest.
static std::string written(const cMembers& members) {
    std::string text;
    for (const auto& [key, value] : members) text += (text.empty() ? "{\"" : ", \"") + std::string(key) + "\": " + std::to_string(value);
    return text;
}
static std::string listed(const std::vector<std::string>& records) {
    constexpr const char *RECORD = "\n\t\t\t\t\t", *END = "\n\t\t\t\t]";
    std::string text = "[";
    // The first record is known by its address, so equal texts further on still get their comma.
    for (const std::string& record : records) text += (&record == &records.front() ? "" : ",") + std::string(RECORD) + record;
    return text + END;
}

std::string cmpEditor::ExportText() const {
    std::vector<std::string> points, lines, zones;
    for (const auto& [id, point] : mMap.ZonePoints) points.push_back(written({{"ID", id}, {"AreaId", point.Area->DefId}, {"X", point.X}, {"Y", point.Y}}) + "}");
    for (const auto& [id, line] : mMap.ZoneLines)
        lines.push_back(written({{"ID", id}, {"P1", line.Point1->ID}, {"P2", line.Point2->ID}, {"C1X", line.ControlPoint1.X}, {"C1Y", line.ControlPoint1.Y},
                                 {"C2X", line.ControlPoint2.X}, {"C2Y", line.ControlPoint2.Y}}) + "}");
    for (const auto& [id, zone] : mMap.GetZonePolys())
        zones.push_back(written({{"ID", id}, {"UnlockNodeId", zone.UnlockNodeId}}) + ", \"Lines\": " + cJson(zone.Lines).dump() + " }");
    constexpr const char* NEXT = ",\n\t\t\t\t";
    // The result is a piece of a document, three members without braces around them, indented to
    // fit where it is pasted.
    return "\"Points\": " + listed(points) + NEXT + "\"Lines\": " + listed(lines) + NEXT + "\"Polys\":" + listed(zones);
}

void cmpEditor::CopyToClipboard() const { ui::SetClipboard(ExportText()); }
