#include "shapeWorldMapZonePoly.h"
#include "texts.h"

static ui::Point place(double x, double y) { return {Scale(x), Scale(y)}; }
static ui::Point place(const cWorldMapZonePoint& point) { return place(point.GlobalX(), point.GlobalY()); }
static ui::Point place(const cWorldMapZonePoly::cPosition& position) { return place(position.X, position.Y); }

static ui::Rect extentOf(const cWorldMapZonePoly& zone) {       // a curve stays among its points
    ui::Rect extent;
    const auto add = [&extent](ui::Point point) { extent = extent.Or({point.x, point.y, 1, 1}); };
    for (const auto* point : zone.Points) add(place(*point));
    for (const auto* controls : {&zone.ControlPoints1, &zone.ControlPoints2})
        for (const auto& control : *controls) add(place(control));
    return extent;
}

static ui::Shape::Drawing drawingOf(const cWorldMapZonePoly& zone) {
    return [&zone](ui::Pen& pen) {
        constexpr ui::Colour FOG = 0x800E0A18;
        pen.MoveTo(place(*zone.Points.front()));
        for (std::size_t i = 0; i < zone.Points.size(); ++i)
            pen.CurveTo(place(zone.ControlPoints1[i]), place(zone.ControlPoints2[i]), place(*zone.Points[(i + 1) % zone.Points.size()]));
        pen.Close().Draw(FOG);
    };
}

shapeWorldMapZonePoly::shapeWorldMapZonePoly(const cWorldMapZonePoly& zone) : Shape(extentOf(zone), drawingOf(zone)), ZonePoly(zone) { pointer = false; }
