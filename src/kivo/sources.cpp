#include "sources.h"
#include "cGameError.h"
#include "cResourceMgr.h"
#include "json.h"

ui::BitmapRef SourceBitmap(const std::string& name, double scale) {
    auto bitmap = cResourceMgr::GetInstance().getBitmapAssetScaled(name, scale, scale);
    if (!bitmap) throw cGameError("A picture that a widget is made of has not been loaded", {{"imageName", name}});
    return bitmap;
}
