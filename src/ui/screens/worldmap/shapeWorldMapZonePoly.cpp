#include "shapeWorldMapZonePoly.h"
#include "Shape.h"
#include "texts.h"

constexpr double SOFT = 44;                             // the edge thins out by so much to either side
constexpr double COARSE = 4;                            // so a pixel may be as large as this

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

// Thin veils, each of another size. Where zones meet one has as many as the others lack, so no seam shows.
static ui::Shape::Drawing drawingOf(const cWorldMapZonePoly& zone) {
    return [&zone](ui::Pen& pen) {
        constexpr int VEILS = 16, SHUFFLE = 7;          // the widest is not the highest, or corners would be darker
        constexpr ui::Colour VEIL = 0x0B0E0A18;         // all of them together hide half of what lies below
        const ui::Rect extent = extentOf(zone);
        const ui::Point middle{extent.x + extent.w / 2, extent.y + extent.h / 2};
        const auto further = [](int step) { return Scale(SOFT) * (2. * (step % VEILS) / (VEILS - 1) - 1); };
        for (int veil = 0; veil < VEILS; ++veil) {
            const double aside = further(veil), down = further(veil * SHUFFLE);
            const auto out = [&](ui::Point point) {
                return ui::Point{point.x + (point.x < middle.x ? -aside : aside), point.y + (point.y < middle.y ? -down : down)};
            };
            pen.MoveTo(out(place(*zone.Points.front())));
            for (std::size_t i = 0; i < zone.Points.size(); ++i)
                pen.CurveTo(out(place(zone.ControlPoints1[i])), out(place(zone.ControlPoints2[i])), out(place(*zone.Points[(i + 1) % zone.Points.size()])));
            pen.Close().Draw(VEIL);
        }
    };
}

shapeWorldMapZonePoly::shapeWorldMapZonePoly(const cWorldMapZonePoly& zone) : ZonePoly(zone) {
    const ui::Rect extent = extentOf(zone);
    x = extent.x - Scale(SOFT), y = extent.y - Scale(SOFT);
    const auto small = ui::New<ui::Node>();
    const auto fog = small->Add(ui::New<ui::Shape>(extent, drawingOf(zone), Scale(SOFT)));
    fog->x = -x / COARSE, fog->y = -y / COARSE;
    fog->scaleX = fog->scaleY = 1 / COARSE;
    image = ui::DrawLater(*small, {(extent.w + 2 * Scale(SOFT)) / COARSE, (extent.h + 2 * Scale(SOFT)) / COARSE});
    scaleX = scaleY = COARSE;
    pointer = false;
}
