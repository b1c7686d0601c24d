#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "rdrKivoBase.h"

struct rOptionData : rKivoBase {
    rOptionData(std::string_view name, std::string iconName, bool enabled) : Name(name), IconName(std::move(iconName)), Enabled(enabled) {}
    std::string Name;                                   // of eOptions
    std::string IconName;
    bool Enabled;
};

// One of the player's options: what it is, and how it stands.
class rdrOption : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 185, RDR_HEIGHT = 68;
    explicit rdrOption(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrOption"; }
    double Width() const override { return RDR_WIDTH; }
    double Height() const override { return RDR_HEIGHT; }
    void Update();                                      // after the option has changed

private:
    std::string Text(const std::string& suffix = "") const;

    cQuorvansKivoFactory mUiFactory{*this};
    const std::shared_ptr<rOptionData> mOption;
    ui::Ref<cKivoImage> mCross;
    ui::Ref<cKivoLabel> mValue;
};
