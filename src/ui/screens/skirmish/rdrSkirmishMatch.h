#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "popups/rdrPlayer.h"
#include "smartfox/clients/cSkirmishClient.h"

class rdrSkirmishMatch;

struct rSkirmishMatchData : rKivoBase {
    rSkirmishMatchData(int index, cSkirmishMatch match, std::function<void(const cSkirmishMatch&)> startBattleCB)
        : Index(index), Match(std::move(match)), StartBattleCB(std::move(startBattleCB)) {}
    int Index;                                          // the place where it is shown; even ones stand on the left
    cSkirmishMatch Match;
    std::function<void(const cSkirmishMatch&)> StartBattleCB;
};

// An open match: whose it is, its rule, and a button to join it.
class rdrSkirmishMatch : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 503, RDR_HEIGHT = 93;
    explicit rdrSkirmishMatch(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrSkirmishMatch"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;
    void Redraw() override;

private:
    void Draw();
    bool IsDeckFit() const;                             // the player's, for this rule

    cQuorvansKivoFactory mUiFactory{*this};
    std::shared_ptr<rSkirmishMatchData> mMatch;
    ui::Ref<cKivoImage> mBackground, mPlayButton;
    ui::Ref<cKivoContainer> mContent;
    ui::Ref<rdrPlayer> mPlayer;
    ui::Ref<cKivoLabel> mRule;
};
