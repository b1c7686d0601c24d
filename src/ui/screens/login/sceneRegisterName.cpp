#include "sceneRegisterName.h"
#include "portal/cPortalMgr.h"
#include "utf8.h"

using Look = cQuorvansUiConstants;

struct cNamedScene {
    eSceneType Type;
    const char *Class, *TitleKey;
};
static const cNamedScene& sceneFor(cNameForm::ePortal portal) {
    static const std::map<cNameForm::ePortal, cNamedScene> scenes{
        {cNameForm::ARMOR, {SCENE_TYPE_REGISTER_ARMOR, "sceneRegisterArmor", "register_armor_title"}},
        {cNameForm::FACEBOOK, {SCENE_TYPE_REGISTER_FACEBOOK, "sceneRegisterFacebook", "register_facebook_title"}},
        {cNameForm::KONGREGATE, {SCENE_TYPE_REGISTER_KONGREGATE, "sceneRegisterKongregate", "register_zera_title"}},
        {cNameForm::NEWGROUNDS, {SCENE_TYPE_REGISTER_NEWGROUNDS, "sceneRegisterNewgrounds", "register_newgrounds_title"}},
        {cNameForm::R2GAMES, {SCENE_TYPE_REGISTER_R2GAMES, "sceneRegisterR2games", "register_r2games_title"}}};
    return scenes.at(portal);
}

eSceneType sceneRegisterName::TypeFor(cNameForm::ePortal portal) { return sceneFor(portal).Type; }
std::string_view sceneRegisterName::ClassName() const { return sceneFor(mData.Portal).Class; }

sceneRegisterName::sceneRegisterName(std::shared_ptr<scenedataRegisterName> data) : sceneBase(data), mData(*data) {
    accountForm::addSheet(mUiFactory, sceneFor(mData.Portal).TitleKey);
    mDisplayName = {mUiFactory, {.Caption = {126, 78, 240, 28}, .Box = {126, 110, 300, 36}, .Note = {66, 182, 420, 48}, .Mark = {404, 82},
                                 .CaptionSize = 24, .FontSize = 24}, "register_username",
                    {.maxChars = cConstants::USERNAME_MAX_LENGTH, .restrict = cPortalMgr::GetInstance().Portal().PlayerNameRestrictString(),
                     .text = mData.Name}, "name"};
    mInvalid = {mUiFactory, {126, 154, 300, 26}, 22, ui::TextStyle::Centre, Look::LabelStyleBodyKelmScot};
    mRegisterButton = accountForm::addMainButton(mUiFactory, "register_submit_button", "register", true, [this](cComponentData&) { RegisterClickCB(); });
}

void sceneRegisterName::RegisterClickCB() {
    const std::string name = mDisplayName.Text();
    if (ui::CountCharacters(name) < cConstants::USERNAME_MIN_LENGTH) return Refuse(L("register_error_name_too_short_text"));
    mDisplayName.Mark->visible = false;
    mInvalid.Say("");
    mData.Register(name, Bind([this](const cServiceResult& result) { RegisterCB(result); }));
    SetFormEnabled(false);
}

void sceneRegisterName::RegisterCB(const cServiceResult& result) {
    if (result.result == cServiceResult::OK) {
        const auto registered = mData.RegisterCallback;             // the scene goes first
        cSceneMgr::GetInstance().PopStack();
        return registered(result);
    }
    Refuse(result.message);
    SetFormEnabled(true);
}

void sceneRegisterName::Refuse(const std::string& why) {
    mDisplayName.Show(false);
    mDisplayName.Note.Say(why);
    mInvalid.Say(L("register_invalid"));
}

void sceneRegisterName::SetFormEnabled(bool on) {
    mDisplayName.Box->SetEnabled(on);
    mRegisterButton->SetEnabled(on);
}
