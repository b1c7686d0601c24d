#pragma once
#include "cKivoSwf.h"
#include "frame/cQuorvansKivoFactory.h"
#include "json.h"

// A chest that shows what was in it. With a callback, it can be chosen.
class cmpDailyChest : public cKivoComponent {
public:
    static constexpr double WIDTH = 122, HEIGHT = 102;

    // The callback gets this chest's own data. Without labels, stones and essences do not say their names.
    explicit cmpDailyChest(cKivoCB clickCB = nullptr, bool showLabels = true);
    std::string_view ClassName() const override { return "cmpDailyChest"; }
    void CleanUp() override;
    double Width() const override { return Scale(WIDTH); }
    double Height() const override { return Scale(HEIGHT); }

    void OpenChest();                                   // before its reward is known
    void SetReward(const cJson& reward);                // {"type", "value", "amount"}; of a chest that stays closed, too

private:
    void PlayEffect(ui::Node& over, const std::string& name, double scale, ui::Point at);
    ui::Ref<cKivoComponent> CreateAmount(const std::string& imageName, int amount, const std::string& effect = "", double effectScale = 1);
    ui::Ref<cKivoComponent> CreateCard(int card);
    ui::Ref<cKivoComponent> CreateIngredient(const std::string& name, double scale, int amount);

    cQuorvansKivoFactory mUiFactory{*this};
    const bool mShowLabels;
    bool mOpened = false;
    ui::Ref<cKivoContainer> mContainer;
    ui::Ref<cKivoImage> mChest;
    ui::Ref<cKivoSwf> mEffect;
};
