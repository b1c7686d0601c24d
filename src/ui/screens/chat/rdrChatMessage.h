#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "smartfox/rChatData.h"

struct evtChatReply { std::string Username; };          // somebody wants to whisper back

// One line of a chat, as high as its words need. Names lead to profiles, and what was whispered can be answered.
class rdrChatMessage : public cKivoComponent {
public:
    static constexpr double RDR_WIDTH = 340;
    static constexpr std::uint32_t BACKGROUND_COLOUR_PRIVATE_MESSAGE = 0xCCE7FF, BACKGROUND_COLOUR_ADMIN = 0xFF0000,
        BACKGROUND_COLOUR_TOURNAMENT = 0xFF00FF, BACKGROUND_COLOUR_LIGHT = 0xFFFFFF, BACKGROUND_COLOUR_DARK = 0xF2EAE2;
    rdrChatMessage(rChatData line, std::function<void(const evtChatReply&)> reply);
    std::string_view ClassName() const override { return "rdrChatMessage"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return mBackground->Height(); }
    const rChatData& Line() const { return mLine; }

private:
    std::string Html() const;
    std::string Name() const;                           // and who it is that whispers
    void HandleLinkClickedCB(const std::string& link);

    cQuorvansKivoFactory mUiFactory{*this};
    const rChatData mLine;
    const std::function<void(const evtChatReply&)> mReply;
    ui::Ref<cKivoRectangle> mBackground;
};
