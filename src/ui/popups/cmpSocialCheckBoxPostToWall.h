#pragma once
#include "cKivoCheckBox.h"
#include "portal/cPortalInst.h"

// Offers to tell the player's friends what he has won. The portal remembers the choice for each type of post.
class cmpSocialCheckBoxPostToWall : public cKivoCheckBox {
public:
    using cReplacements = std::vector<std::pair<std::string, std::string>>;     // {"[cardName]", "Workshop Cat"}

    static bool IsOffered();                            // by this portal, to this player. If not, there is no such box
    static cPortalInst::cSocialPost Compose(const std::string& type, const cReplacements& replacements);        // its words, without a picture
    explicit cmpSocialCheckBoxPostToWall(const std::string& type, const cReplacements& replacements = {});
    std::string_view ClassName() const override { return "cmpSocialCheckBoxPostToWall"; }
    double Height() const override { return Scale(20); }
    void SetData(const std::string& type, const cReplacements& replacements);   // another post; the tick stays
    void PostToWall();                                  // if it is ticked

private:
    std::string mType;
    cPortalInst::cSocialPost mPost;
};
