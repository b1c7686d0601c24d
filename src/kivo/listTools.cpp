#include "listTools.h"
#include "cResourceMgr.h"

ui::Ref<rdrKivoBase> makeRenderer(const cRendererClass& rendererClass, const cKivoRow& row, int gridIndex, cRendererArgs args) {
    auto data = std::make_shared<cComponentData>();
    data->Data = args.Data = row;
    data->GridIndex = gridIndex;
    args.ComponentData = data;
    auto renderer = rendererClass.Make(std::move(args));
    data->RendererInstance = renderer.get();
    return renderer;
}

cKivoCB relay(cKivoCB ownersCB, int sound) {
    return [ownersCB = std::move(ownersCB), sound](cComponentData& data) {
        cKivoSounds::Play(sound);
        if (ownersCB) ownersCB(data);
    };
}

double lengthOf(int cells, double cell, double gap) { return std::max((std::trunc(cell) + gap) * cells - gap, 0.); }

ui::Ref<cKivoImage> makeImageButton(const std::string& imageName, double scale) {
    return ui::New<cKivoImage>(cResourceMgr::GetInstance().getBitmapAssetScaled(imageName, scale, scale), cKivoImageOptions{.isButton = true});
}

void takeOffScreen(rdrKivoBase& renderer) {
    if (!renderer.IsOnScreen()) return;
    renderer.OffScreen();
    renderer.Remove();
}

void showRows(const cRenderers& renderers, const std::vector<cKivoRow>& rows, int first) {
    std::vector<std::pair<ui::Ref<rdrKivoBase>, cKivoRow>> shown;       // the list may close while it shows them
    for (std::size_t at = std::size_t(first); auto& renderer : renderers) {
        shown.emplace_back(renderer, at < rows.size() ? rows[at] : nullptr);
        ++at;
    }
    for (int at = first; const auto& [renderer, row] : shown) {
        if (renderer->CleanedUp()) return;
        renderer->ComponentData->Data = row;
        renderer->ComponentData->GridIndex = at++;
        renderer->UpdateData(row);
    }
}

double pictureWidth(const std::string& imageName) {
    auto bitmap = cResourceMgr::GetInstance().getBitmapAsset(imageName);
    return bitmap ? bitmap->Width() : 0;
}

void addUprightBar(ui::Node& parent, const std::string& name, double centreX, double top, double length) {
    auto add = [&](const char* part) {
        auto piece = parent.Add(ui::New<cKivoImage>(cResourceMgr::GetInstance().getBitmapAsset(name + part)));
        piece->x = centreX - piece->Width() / 2;
        return piece;
    };
    auto above = add("_top"), below = add("_bottom"), middle = add("_center");
    const double ends = above->Height() + below->Height(), between = std::max(length - ends, 0.);
    above->y = top + (length - ends - between) / 2;
    middle->y = above->y + above->Height();
    middle->scaleY = middle->Height() > 0 ? between / middle->Height() : 0;
    below->y = middle->y + between;
}
