#pragma once
#include "Shape.h"
#include "cWorldMap.h"

// Map makers draw the zones of a map that fog covers. It changes the map that the whole game shares, until the game ends; what
// is to stay they copy into the map's document.
//     Click: selects a point, which can be dragged. Shift: ends and control points of a new line, one after the other.
//     Alt, on the middle of a line: splits it. Ctrl, on the middles of lines around a zone: makes it, once they meet.
class cmpEditor : public ui::Shape {
public:
    cmpEditor(cWorldMap& map, double width, double height);
    void ShowEditor();                                  // or hides it
    void CopyToClipboard() const;
    std::string ExportText() const;

private:
    struct cHit {
        cWorldMapZonePoint* Point = nullptr;
        int LineId = -1;                                // only of a line's middle, which is no point of its own
        explicit operator bool() const { return Point || LineId != -1; }
    };
    void Draw();
    ui::Point PlaceOf(const ui::Event& event) const;    // in units of the map
    void Clicked(ui::Event& event);
    void DragTo(ui::Point at);
    cHit PointAt(ui::Point at, bool isMiddle);
    cWorldMapZonePoint& End(const cWorldMapZonePoint* point) { return mMap.ZonePoints.at(point->ID); }
    cWorldMapZonePoint NewPoint(ui::Point at) const;
    void AddToLine(cHit hit, ui::Point at);
    const cWorldMapZoneLine& AddLine(const cWorldMapZonePoint& from, const cWorldMapZonePoint& to, ui::Point control1, ui::Point control2);
    void Split(int lineId);
    void AddToZone(int lineId);
    void BuildZone(int id, int unlockNodeId, const std::vector<int>& lines);

    cWorldMap& mMap;
    const ui::Rect mExtent;
    int mLastPoint = 0, mLastLine = 0, mLastZone = 0;   // ids that are taken
    const cWorldMapZonePoint* mSelected = nullptr;
    std::vector<cWorldMapZonePoint> mNewLine;           // end, control points, end
    std::vector<int> mNewZone;                          // its lines so far
    std::optional<ui::Point> mDragged;                  // where the pointer was, while it is down
};
