#include "Painter.h"
#include "Compositor.h"

namespace ui {

static Rect whole(const Rect& rect) {                   // to the nearest whole pixels
    double left = std::round(rect.x), top = std::round(rect.y);
    return {left, top, std::round(rect.Right()) - left, std::round(rect.Bottom()) - top};
}

static Rect around(const Rect& rect) {
    double left = std::floor(rect.x + 1e-6), top = std::floor(rect.y + 1e-6);
    return {left, top, std::ceil(rect.Right() - 1e-6) - left, std::ceil(rect.Bottom() - 1e-6) - top};
}

bool Painter::Sees(Rect rect) const { return !mClip.And(mMatrix.Bounds(rect)).Empty(); }

double Painter::Density() const { return std::max(mMatrix.ScaleX(), mMatrix.ScaleY()); }

double Painter::DensityFor(const BitmapRef& picture) const {
    constexpr double COARSEST = 1.5;
    if (mResting) return Density();
    if (picture && Density() < picture->density * COARSEST) return picture->density;
    return std::max(Density(), mStageDensity);          // most of what grows ends at this
}

void Painter::List(DrawCommand command) {
    command.clip = mClip.And(around(command.matrix.Bounds(command.area)));
    if (command.clip.Empty()) return;
    command.colour = mColour;
    mList.push_back(std::move(command));
}

void Painter::Image(const BitmapRef& image, Rect to) {
    if (!image || (!image->IsAwaited() && !image->Read()) || to.Empty()) return;
    DrawCommand command;
    command.image = image;
    command.version = image->version;
    command.area = {0, 0, double(image->w), double(image->h)};
    Matrix& matrix = command.matrix;
    matrix = mMatrix * Matrix{to.w / image->w, 0, 0, to.h / image->h, to.x, to.y};
    bool isPixelForPixel = matrix.Upright() && std::abs(matrix.a - 1) < 1e-6 && std::abs(matrix.d - 1) < 1e-6;
    if (isPixelForPixel) matrix = {1, 0, 0, 1, std::round(matrix.tx), std::round(matrix.ty)};
    command.smooth = mSmooth;
    command.resting = mResting;
    List(std::move(command));
}

void Painter::Fill(Rect rect, Colour colour) {
    if (rect.Empty()) return;
    DrawCommand command;
    command.fill = colour;
    command.area = rect;
    command.matrix = mMatrix;
    if (mMatrix.Upright()) {                            // sharp edges, and never thinner than a pixel
        command.area = whole(mMatrix.Bounds(rect));
        command.area.w = std::max(command.area.w, 1.);
        command.area.h = std::max(command.area.h, 1.);
        command.matrix = {};
    }
    List(std::move(command));
}

// What only moves does so by whole pixels, so that its parts never shift against each other.
bool Painter::Settle(Matrix& before) {
    bool isNew = before == Matrix{0, 0, 0, 0, 0, 0};
    bool isSameShape = before.a == mMatrix.a && before.b == mMatrix.b && before.c == mMatrix.c && before.d == mMatrix.d;
    if (isSameShape) {
        mMatrix.tx = before.tx + std::round(mMatrix.tx - before.tx);
        mMatrix.ty = before.ty + std::round(mMatrix.ty - before.ty);
    }
    before = mMatrix;
    return isNew || isSameShape;
}

void Painter::Visit(Node& node) {
    if (!node.visible) return;
    Painter inside(mList, mMatrix * node.ToParent(), mClip);
    ColourTransform own = node.colour;
    own.mul[3] *= float(node.alpha);
    own.add[3] *= float(node.alpha);
    inside.mColour = mColour.After(own);
    bool isUnseen = inside.mColour.mul[3] < .002 && inside.mColour.add[3] <= 0;
    if (isUnseen || inside.mMatrix.Flat()) return;
    inside.mSmooth = mSmooth && node.smooth;
    inside.mStageDensity = mStageDensity;
    inside.mLive = mLive;
    inside.mResting = mLive ? inside.Settle(node.mShown) && mResting : mResting;
    inside.VisitInside(node);
}

void Painter::VisitInside(Node& node) {
    std::size_t first = mList.size();
    if (node.filters.empty() && !node.layer) VisitContent(node);
    else VisitBaked(node);
    if (node.blend != Blend::Normal)
        for (std::size_t i = first; i < mList.size(); ++i) mList[i].blend = node.blend;
}

void Painter::VisitContent(Node& node) {
    Rect clipOutside = mClip;
    if (node.clip) mClip = mClip.And(whole(mMatrix.Bounds(*node.clip)));
    if (!mClip.Empty()) {
        node.Paint(*this);
        for (auto& child : node.mChildren) Visit(*child);
    }
    mClip = clipOutside;
}

static BitmapRef drawnLater(DrawList list, Point size, double density, std::vector<Filter> filters = {}) {
    std::vector<BitmapRef> parts;
    for (auto& command : list)
        if (command.image && command.image->IsAwaited()) parts.push_back(command.image);
    return std::make_shared<Bitmap>(size, [=, list = std::move(list), filters = std::move(filters)] {
        auto image = std::make_shared<Bitmap>(int(size.x), int(size.y), density);
        DrawNow(list, *image);
        for (auto& filter : filters) filter.Apply(*image);
        return image;
    }, density, std::move(parts));
}

// Moves the content to its upper left corner, with room for the filters.
static void bake(const DrawList& content, const std::vector<Filter>& filters, double density, BitmapRef& image, Point& at) {
    Rect extent;
    for (auto& command : content) extent = extent.Or(command.clip);
    if (extent.Empty()) return;
    double reach = 0;
    for (auto& filter : filters) reach += std::ceil(filter.Reach() * density);
    extent = {extent.x - reach, extent.y - reach, extent.w + 2 * reach, extent.h + 2 * reach};
    at = {extent.x, extent.y};
    DrawList moved = content;
    for (auto& command : moved) {
        command.matrix.tx -= at.x, command.matrix.ty -= at.y;
        command.clip.x -= at.x, command.clip.y -= at.y;
    }
    auto side = [](double length) { return std::min<double>(length, Bitmap::LARGEST_SIDE); };
    image = drawnLater(std::move(moved), {side(extent.w), side(extent.h)}, density, filters);
}

void Painter::VisitBaked(Node& node) {
    double reach = 10;                                  // outlines and tall letters stand out a little
    for (auto& filter : node.filters) reach += filter.Reach();
    Rect bounds = node.ContentBounds();
    bounds = {bounds.x - reach, bounds.y - reach, bounds.w + 2 * reach, bounds.h + 2 * reach};
    if (mClip.And(mMatrix.Bounds(bounds)).Empty()) return;

    // The subtree as a list of its own, in own units times density.
    double density = std::max(.01, DensityFor(node.mBaked ? node.mBaked->image : nullptr));
    constexpr double FAR = 1e6;
    DrawList content;
    Painter inside(content, {density, 0, 0, density, 0, 0}, {-FAR, -FAR, 2 * FAR, 2 * FAR});
    inside.mSmooth = mSmooth;
    inside.VisitContent(node);
    if (!node.mBaked || node.mBaked->density != density || node.mBaked->from != content || node.mBaked->filters != node.filters) {
        node.mBaked.reset(new Node::Baked{{}, node.filters, nullptr, {}, density});
        bake(content, node.filters, density, node.mBaked->image, node.mBaked->at);
        node.mBaked->from = std::move(content);
    }
    if (auto& image = node.mBaked->image)
        Image(image, {node.mBaked->at.x / density, node.mBaked->at.y / density, image->Width(), image->Height()});
}

DrawList ListOf(Node& node, Point size, const Matrix& toPixels) {
    DrawList list;
    Painter painter(list, toPixels, {0, 0, size.x, size.y});
    painter.VisitInside(node);
    return list;
}

BitmapRef DrawLater(Node& node, Point size) { return drawnLater(ListOf(node, size, {}), size, 1); }

void DrawInto(Bitmap& bitmap, Node& node, Matrix matrix, Blend blend) {
    DrawList list = ListOf(node, {double(bitmap.w), double(bitmap.h)}, Matrix{bitmap.density, 0, 0, bitmap.density, 0, 0} * matrix);
    if (blend != Blend::Normal)
        for (auto& command : list) command.blend = blend;
    DrawNow(list, bitmap);
}

}
