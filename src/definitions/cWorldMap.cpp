/*
 * Builds a campaign map from its JSON record and turns the ids in it into pointers between its
 * parts. The constructor fills one std::map after another, and later parts look up earlier ones in
 * the half-built map through the small lookup functions, which throw cGameError for an unknown id.
 * The pointers lead to elements of those std::maps, so they survive further insertions and a move
 * of the whole map, but not the removal of an element.
 */
#include "cWorldMap.h"
#include "cGameError.h"
#include "cRecordReader.h"
#include "json.h"

namespace {

template<class Part> const Part* find(const std::map<int, Part>& parts, int id) {
    const auto found = parts.find(id);
    return found == parts.end() ? nullptr : &found->second;
}

// Turns a failed lookup into an error, so map.DefId must be read before the first lookup. Map 3
// with a missing node 12 gives "World map 3 names node 12, which it does not have".
template<class Part> const Part& existing(const cWorldMap& map, const Part* part, std::string_view kind, int id) {
    if (part) return *part;
    throw cGameError("World map " + std::to_string(map.DefId) + " names " + std::string(kind) + " " + std::to_string(id) +
                     ", which it does not have");
}
const cWorldMapArea& areaOf(const cWorldMap& map, int id) { return existing(map, map.GetArea(id), "area", id); }
const cWorldMapNode& nodeOf(const cWorldMap& map, int id) { return existing(map, map.GetNode(id), "node", id); }
const cWorldMapZonePoint& pointOf(const cWorldMap& map, int id) {
    return existing(map, find(map.ZonePoints, id), "zone point", id);
}
const cWorldMapZoneLine& lineOf(const cWorldMap& map, int id) { return existing(map, find(map.ZoneLines, id), "zone line", id); }

// Builds one part for each object of a list; a later one replaces an earlier one of the same id.
template<class Part, class... Context>
void build(std::map<int, Part>& parts, const cJson& list, int Part::*id, const Context&... context) {
    for (const cJson& object : list) {
        Part part(object, context...);
        // The key refers into the part that is being moved; this works because moving an int
        // leaves its value in place.
        parts.insert_or_assign(part.*id, std::move(part));
    }
}

bool isEndOf(const cWorldMapZoneLine& line, const cWorldMapZonePoint& point) {
    return line.Point1->ID == point.ID || line.Point2->ID == point.ID;
}

} // namespace

cWorldMapArea::cWorldMapArea(const cJson& object) {
    cRecordReader(object, "cWorldMapArea")
        .Need("DefId", DefId)
        .Need("MapResourceName", MapResourceName)
        .Need("X", X)
        .Need("Y", Y);
}

cWorldMapZonePoint::cWorldMapZonePoint(const cJson& object, const cWorldMap& map) {
    int area = 0;
    cRecordReader(object, "cWorldMapZonePoint").Need("ID", ID).Need("AreaId", area).Need("X", X).Need("Y", Y);
    Area = &areaOf(map, area);
}

cWorldMapZoneLine::cWorldMapZoneLine(const cJson& object, const cWorldMap& map) {
    int start = 0, end = 0;
    cRecordReader(object, "cWorldMapZoneLine")
        .Need("ID", ID)
        .Need("P1", start)
        .Need("P2", end)
        .Need("C1X", ControlPoint1.X)
        .Need("C1Y", ControlPoint1.Y)
        .Need("C2X", ControlPoint2.X)
        .Need("C2Y", ControlPoint2.Y);
    Point1 = &pointOf(map, start);
    Point2 = &pointOf(map, end);
    // The record gives control points no area of their own. Without these two lines GlobalX and
    // GlobalY would follow a null pointer when a zone is built.
    ControlPoint1.Area = Point1->Area;
    ControlPoint2.Area = Point2->Area;
}

cWorldMapZonePoly::cWorldMapZonePoly(const cJson& object, const cWorldMap& map) {
    cRecordReader(object, "cWorldMapZonePoly").Need("ID", ID).Need("UnlockNodeId", UnlockNodeId).Need("Lines", Lines);
    const auto position = [](const cWorldMapZonePoint& point) { return cPosition{point.GlobalX(), point.GlobalY()}; };
    for (std::size_t i = 0; i < Lines.size(); ++i) {
        const cWorldMapZoneLine& line = lineOf(map, Lines[i]);
        // The remainder pairs the last line with the first and so closes the outline. With no
        // lines the loop body never runs, so there is no division by zero.
        const cWorldMapZoneLine& next = lineOf(map, Lines[(i + 1) % Lines.size()]);
        const bool backwards = isEndOf(next, *line.Point1);
        Points.push_back(backwards ? line.Point2 : line.Point1);
        ControlPoints1.push_back(position(backwards ? line.ControlPoint2 : line.ControlPoint1));
        ControlPoints2.push_back(position(backwards ? line.ControlPoint1 : line.ControlPoint2));
    }
}

cWorldMapVisibleNodes::cWorldMapVisibleNodes(const cJson& object) {
    cRecordReader(object, "cWorldMapVisibleNodes").Need("PolyId", PolyId).Need("NodeIds", NodeIds);
}

cWorldMap::cWorldMap(const cJson& object) {
    cJson areas, zones, nodes;
    cRecordReader(object, "cWorldMap").Need("DefId", DefId).Need("Areas", areas).Need("Zones", zones).Need("Nodes", nodes);
    build(mAreas, areas, &cWorldMapArea::DefId);
    build(mNodes, nodes, &cWorldMapNode::DefId);
    LinkPaths();
    // Points need the areas, lines need the points and polys need the lines. Another order would
    // throw for ids that the record does contain.
    build(ZonePoints, member(zones, "Points"), &cWorldMapZonePoint::ID, *this);
    build(ZoneLines, member(zones, "Lines"), &cWorldMapZoneLine::ID, *this);
    build(mZonePolys, member(zones, "Polys"), &cWorldMapZonePoly::ID, *this);
    build(VisibleNodes, member(zones, "VisibleNodes"), &cWorldMapVisibleNodes::PolyId);
    CheckZones();
}

// Runs once all nodes are stored, since a node may name a previous one that stands later in the
// list.
void cWorldMap::LinkPaths() {
    for (auto& [id, node] : mNodes) {
        node.Area = &areaOf(*this, node.AreaId);
        // -1 marks a node with nothing before it; it gets its area but no link.
        if (node.PreviousNodeId == -1) continue;
        node.PreviousNode = &nodeOf(*this, node.PreviousNodeId);
        mNodes.at(node.PreviousNodeId).NextNodes.push_back(&node);
    }
}

// The lookups are made only for the exception they throw; their results are dropped.
void cWorldMap::CheckZones() const {
    for (const auto& [id, zone] : mZonePolys)
        if (zone.UnlockNodeId != -1) nodeOf(*this, zone.UnlockNodeId);
    for (const auto& [zoneId, visible] : VisibleNodes) {
        existing(*this, find(mZonePolys, zoneId), "zone", zoneId);
        for (const int node : visible.NodeIds) nodeOf(*this, node);
    }
}

const cWorldMapArea* cWorldMap::GetArea(int id) const { return find(mAreas, id); }
const cWorldMapNode* cWorldMap::GetNode(int id) const { return find(mNodes, id); }
// Without as_const this would call itself for ever. The const_cast is allowed because this
// overload runs only on a map that is not const.
cWorldMapNode* cWorldMap::GetNode(int id) { return const_cast<cWorldMapNode*>(std::as_const(*this).GetNode(id)); }
