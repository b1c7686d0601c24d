// Effect clips that are used again and again, by the names of their files.
#pragma once
#include "cKivoSwf.h"
#include <map>
#include <string>
#include <vector>

class cSwfCache {
public:
    using cLoadedCB = std::function<void(cKivoSwf&)>;

    // Does not play yet. The callback comes once a new clip has been loaded; one that was used before calls nothing.
    ui::Ref<cKivoSwf> GetSwf(const std::string& path, cLoadedCB loadedCB = nullptr);
    void ReturnSwf(const ui::Ref<cKivoSwf>& clip);      // once, and out of its parent

    // Plays a clip on a layer, from the moment it is loaded: `[this] (cKivoSwf& clip) { … }` may say more about it.
    ui::Ref<cKivoSwf> Show(ui::Node& layer, const std::string& path, double scale = 1, ui::Blend = ui::Blend::Normal);

private:
    std::map<std::string, std::vector<ui::Ref<cKivoSwf>>> mPool;
};

void SafeCleanUpSwf(ui::Ref<cKivoSwf>& clip);           // takes it from its parent, gives it back and forgets it; none is fine
