#pragma once
#include "cKivoContainer.h"
#include "cKivoImage.h"
#include "texts.h"

struct cSpeechBubbleOptions {
    bool IsWarning = false;                             // then the words are red
    bool Unfolds = false;                               // only the portrait shows until the bubble is told to
};

// Somebody's portrait in a frame, and what he says.
class cmpHeroSpeechBubble : public cKivoContainer {
public:
    cmpHeroSpeechBubble(const std::string& portraitName, const std::string& text, const cSpeechBubbleOptions& = {});
    std::string_view ClassName() const override { return "cmpHeroSpeechBubble"; }
    void ShowSpeechBubble();
    void HideSpeechBubble();

private:
    ui::Ref<cKivoImage> mSpeechBubble;
};
