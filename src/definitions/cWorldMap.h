// A campaign map: pictures side by side, nodes on them, and fog that covers zones until the player lifts it.
#pragma once
#include "cWorldMapNode.h"

class cWorldMap;

struct cWorldMapArea {
    explicit cWorldMapArea(const cJson& object);
    int DefId = 0, X = 0, Y = 0;                        // places within the area count from here
    std::string MapResourceName;
};

struct cWorldMapZonePoint {
    cWorldMapZonePoint() = default;                     // a control point has no id of its own
    cWorldMapZonePoint(const cJson& object, const cWorldMap& map);
    int GlobalX() const { return X + Area->X; }
    int GlobalY() const { return Y + Area->Y; }

    int ID = -1;
    const cWorldMapArea* Area = nullptr;
    int X = 0, Y = 0;
};

// A cubic Bézier curve. Each control point moves with the area of its end.
struct cWorldMapZoneLine {
    cWorldMapZoneLine(const cJson& object, const cWorldMap& map);

    int ID = 0;
    const cWorldMapZonePoint *Point1 = nullptr, *Point2 = nullptr;
    cWorldMapZonePoint ControlPoint1, ControlPoint2;
};

struct cWorldMapZonePoly {
    struct cPosition {
        int X = 0, Y = 0;
        friend bool operator==(const cPosition&, const cPosition&) = default;
    };

    cWorldMapZonePoly(const cJson& object, const cWorldMap& map);

    int ID = 0;
    int UnlockNodeId = -1;                              // -1: lifted the first time the map is shown
    std::vector<int> Lines;                             // around the zone; each may run either way
    std::vector<const cWorldMapZonePoint*> Points;      // its corners
    std::vector<cPosition> ControlPoints1, ControlPoints2;      // on the whole map, of the curve that leaves each corner
};

struct cWorldMapVisibleNodes {
    explicit cWorldMapVisibleNodes(const cJson& object);
    int PolyId = 0;
    std::vector<int> NodeIds;                           // shown once that zone is lifted
};

class cWorldMap {
public:
    explicit cWorldMap(const cJson& object);
    cWorldMap(cWorldMap&&) = default;                   // its parts point at each other
    cWorldMap& operator=(cWorldMap&&) = default;

    const std::map<int, cWorldMapArea>& GetAreas() const { return mAreas; }
    const std::map<int, cWorldMapNode>& GetNodes() const { return mNodes; }
    const std::map<int, cWorldMapZonePoly>& GetZonePolys() const { return mZonePolys; }
    const cWorldMapArea* GetArea(int id) const;
    const cWorldMapNode* GetNode(int id) const;
    cWorldMapNode* GetNode(int id);                     // for the map makers' editor, as is the next one
    std::map<int, cWorldMapZonePoly>& GetZonePolys() { return mZonePolys; }

    int DefId = 0;
    std::map<int, cWorldMapZonePoint> ZonePoints;
    std::map<int, cWorldMapZoneLine> ZoneLines;
    std::map<int, cWorldMapVisibleNodes> VisibleNodes;  // by zone

private:
    void LinkPaths();
    void CheckZones() const;

    std::map<int, cWorldMapArea> mAreas;
    std::map<int, cWorldMapNode> mNodes;
    std::map<int, cWorldMapZonePoly> mZonePolys;
};
