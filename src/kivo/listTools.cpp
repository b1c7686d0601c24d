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

cKivoCB relay(cKivoCB ownersCB) {
    return [ownersCB = std::move(ownersCB)](cComponentData& data) {
        if (ownersCB) ownersCB(data);
    };
}

ui::Ref<cKivoImage> makeImageButton(const std::string& imageName, double scale) {
    return ui::New<cKivoImage>(cResourceMgr::GetInstance().getBitmapAssetScaled(imageName, scale, scale), cKivoImageOptions{.isButton = true});
}

void showRows(const cRenderers& renderers, const std::vector<cKivoRow>& rows, int first) {
    for (std::size_t at = std::size_t(first); auto& renderer : renderers) {
        renderer->UpdateData(at < rows.size() ? rows[at] : nullptr);
        ++at;
    }
}
