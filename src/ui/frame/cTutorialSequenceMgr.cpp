/*
 * Plays scripted lessons as sections of steps. StartSequence sets the position and calls Run,
 * which performs steps and advances until a step sets mIsWaiting or the last one is done. A
 * waiting lesson moves on when a scene, a closed dialog or a granted reward leads to
 * ActionComplete, which advances and enters Run again. mIsExecuting marks the stretches inside
 * Run, where ActionComplete is forbidden. Complete records the result and calls the starter back,
 * whereas ResetState drops the lesson along with its arrows, glows and pending dialog.
 */
#include "cTutorialSequenceMgr.h"
#include "cArrowMgr.h"
#include "cDefDataMgr.h"
#include "cPackDef.h"
#include "cPlayerDataMgr.h"
#include "cSceneMgr.h"
#include "cTutorialSequence.h"
#include "cmpDialogPopup.h"
#include "cmpHeader.h"
#include "cmpTutorialCompletePopup.h"
#include "iOnlineScreen.h"
#include "portal/QuorvansExtension.h"
#include "portal/cPortalMgr.h"
#include "screens/deckmanager/scenedataDeckManager.h"
#include "screens/heroes/scenedataHeroes.h"
#include "screens/mainmenu/sceneMainMenu.h"
#include "screens/worldmap/scenedataWorldMap.h"
#include "services/cAmfMgr.h"
#include "services/cLogServices.h"
#include "shortcuts.h"

// ---- the way through a sequence

std::string_view cTutorialSequenceMgr::SequenceName() const { return mSequence ? std::string_view(mSequence->SequenceName) : ""; }

// Replaces whatever is running without calling its done callback; a caller that wants to keep that
// one fetches it with TakeDoneCB first. The section has to exist and to hold a step, because Log
// reads both at once.
void cTutorialSequenceMgr::StartSequence(std::string_view name, std::function<void()> doneCB, std::size_t section) {
    mSequence = &game().GetTutorialSequence(name);
    mSection = section;
    mStep = 0;
    mDoneCB = std::move(doneCB);
    mIsWaiting = false;
    Log("SEQUENCE_STARTED");
    onlineScreen().EnableSidebarTabs(false);            // the lesson goes on in the game
    onlineScreen().EnableChatSlideOutButton(false);
    Run();
}

void cTutorialSequenceMgr::Run() {
    mIsExecuting = true;                                // an error leaves it so, until the game starts again
    while (!mIsWaiting && mSequence) {
        // A step decides by mIsWaiting whether the loop goes on; on entry it is false, so steps
        // that don't touch it pass straight through.
        Perform(mSequence->Sections.at(mSection).Steps.at(mStep));
        if (mIsWaiting) Log("STEP_PAUSED");
        else Advance();
    }
    mIsExecuting = false;
}

// With sections of 2 and 3 steps, section 0 step 1 leads to section 1 step 0, and section 1 step 2
// to Complete. Complete sets mSequence to null, which ends the loop in Run.
void cTutorialSequenceMgr::Advance() {
    const bool isSectionOver = mStep + 1 >= mSequence->Sections[mSection].Steps.size();
    if (isSectionOver && mSection + 1 >= mSequence->Sections.size()) return Complete();
    mStep = isSectionOver ? 0 : mStep + 1;
    mSection += isSectionOver;
}

void cTutorialSequenceMgr::Complete() {
    // Logged while the sequence is still set, since Log reads its name and position.
    Log("SEQUENCE_COMPLETED");
    player().MarkTutorialSequenceCompleted(mSequence->SequenceName);
    player().SavePlayerData();
    if (mSequence->SequenceName == TUTORIAL_NEW_PLAYER) {
        cPortalInst& portal = cPortalMgr::GetInstance().Portal();
        QuorvansExtension::ZETUTutorialCompleteEvent();
        popups().QueueGenericKivoComponentPopup(ui::New<cmpTutorialCompletePopup>());
        if (portal.CanInviteFriends()) portal.ShowInviteFriendsPopup(true);
        popups().ShowNextPopup();
        portal.ShowUpdateGuestAccountPopup();
    }
    // Taken out before the call, so that the callback can't be run a second time.
    if (const auto done = std::exchange(mDoneCB, nullptr)) done();  // the sequence still counts as running
    onlineScreen().EnableSidebarTabs(true);
    onlineScreen().EnableChatSlideOutButton(true);
    mSequence = nullptr;
    mSection = mStep = 0;
}

void cTutorialSequenceMgr::ActionComplete() {
    if (mIsExecuting) throw cGameError("ActionComplete shouldn't be called from within ExecuteStep!");
    // Reports that no step waits for are dropped, so callers needn't know whether a lesson is
    // running.
    if (!mSequence || !mIsWaiting) return;
    Log("STEP_RESUMED");
    mIsWaiting = false;
    // Moves past the finished step first; Run would otherwise perform it again.
    Advance();
    Run();
}

void cTutorialSequenceMgr::GrantCardsOfTheRest() {
    std::vector<int> cards;
    for (std::size_t section = mSection; section < mSequence->Sections.size(); ++section) {
        const auto& steps = mSequence->Sections[section].Steps;
        // The current section counts from the current step, later ones from their start: at
        // section 1 step 2, that step itself and what follows it are included.
        for (std::size_t step = section == mSection ? mStep : 0; step < steps.size(); ++step) {
            const cJson &name = member(steps[step].Params, "Sequence"), &with = member(steps[step].Params, "SequenceParams");
            std::vector<int> given;
            if (name == "GrantCards") given = asInts(member(with, "CardDefIds"));
            else if (name == "GiveTutorialPack") given = game().GetPackDef(asInt(member(with, "TutorialPackDefId"))).PredefinedCards;
            cards.insert(cards.end(), given.begin(), given.end());
        }
    }
    player().GrantCardArray(cards);
}

void cTutorialSequenceMgr::ResetState() {
    if (mSequence) Log("SEQUENCE_RESET");
    mSequence = nullptr;
    mSection = mStep = 0;
    mDoneCB = nullptr;
    mIsWaiting = mIsExecuting = false;
    // Without this a delayed dialog would still open after the lesson was given up.
    mLateDialog.Cancel();
    if (cGlobals::ArrowMgr) cGlobals::ArrowMgr->RemoveArrows();
    while (!mGlows.empty()) EndGlow(mGlows.begin()->first);
}

void cTutorialSequenceMgr::Log(std::string_view action) const {
    // Needs a running sequence. Names go out with their index, so a section Intro at index 1 is
    // sent as Intro:1.
    const cTutorialSection& section = mSequence->Sections[mSection];
    cTutorialLogAmfMgr::GetInstance().LogTutorialState(action, mSequence->SequenceName, section.SectionName + ":" + std::to_string(mSection),
                                                       section.Steps[mStep].StepName + ":" + std::to_string(mStep));
}

// ---- steps

void cTutorialSequenceMgr::Perform(const cTutorialStep& step) {
    using s = cTutorialStep;
    const cJson& parameters = step.Params;
    if (step.Type == s::STEP_SHOW_DIALOG) ShowDialog(parameters);
    else if (step.Type == s::STEP_HIDE_DIALOG) HideDialog(parameters);
    else if (step.Type == s::STEP_SCENE_SEQUENCE) RunSceneSequence(parameters);
    else if (step.Type == s::STEP_SHOW_ARROW) cGlobals::ArrowMgr->ShowArrow(parameters);
    else if (step.Type == s::STEP_HIDE_ARROWS) cGlobals::ArrowMgr->RemoveArrows();
    else if (step.Type == s::STEP_SHOW_SCENE) ShowScene(parameters);
    else if (step.Type == s::STEP_POP_SCENE) cSceneMgr::GetInstance().PopStack();
    else if (step.Type == s::STEP_BEGIN_GLOW) BeginGlow(parameters);
    else if (step.Type == s::STEP_END_GLOW) {
        if (!has(parameters, "ComponentName")) throw cGameError("EndGlow missing required parameter: ComponentName");
        EndGlow(asText(member(parameters, "ComponentName")));
    } else if (step.Type == s::STEP_GO_TO_MAIN_SCREEN) {
        // Old scenes go first, so that the main menu starts a fresh stack, unless the current
        // scene refuses to leave.
        cSceneMgr::GetInstance().PopAllScenes();
        cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_MAIN_MENU, std::make_shared<scenedataMainMenu>(false, true));
    } else if (step.Type == s::STEP_DISPLAY_GOLD_OFFSET) {
        if (!cGlobals::Header) return;
        cGlobals::Header->DisplayOffsetCurrencyOne = asInt(member(parameters, "Amount"));
        cGlobals::Header->Update();
    } else if (step.Type == s::STEP_GRANT_REWARD) GrantReward(parameters);
    else throw cGameError("Unknown tutorial step type: " + step.Type);
}

void cTutorialSequenceMgr::ShowDialog(const cJson& parameters) {
    const auto flag = [&](const char* key) { return asFlag(member(parameters, key)); };
    const auto number = [&](const char* key) { return asNumber(member(parameters, key)); };
    cDialogPopupData data(asInt(member(parameters, "DialogDefId")));
    data.CloseButtonVisible = mIsWaiting = flag("Pause");
    if (mIsWaiting) data.ClosedCB = [this] { DialogClosed(); };
    for (const cJson& name : member(parameters, "StencilComponents")) data.StencilComponents.push_back(asText(name));
    data.FadeIn = number("FadeIn");
    data.FadeOut = number("FadeOut");
    data.UpdateExistingPopup = flag("UpdateExistingPopup");
    data.TutorialWaitForCloseClicked = flag("WaitForCloseClicked");

    if (data.UpdateExistingPopup) {
        // Changes the open dialog in place, with the wait already set above. Another kind of
        // popup, or none, leads to a new dialog.
        if (auto* dialog = dynamic_cast<cmpDialogPopup*>(popups().CurrentPopup().get())) return dialog->UpdatePopupData(data);
        data.UpdateExistingPopup = false;               // it has gone, and the new one has to come in
    }
    if (has(parameters, "Delay")) {
        // The lambda keeps its own copy of data, since this function has long returned by then.
        // The steps that follow don't wait for the delay unless Pause is set.
        mLateDialog = timer().After(number("Delay"), [data] { popups().ShowGenericKivoComponentPopup(ui::New<cmpDialogPopup>(data)); });
        return;
    }
    auto dialog = ui::New<cmpDialogPopup>(data);
    if (has(parameters, "OverrideBackgroundAlpha")) dialog->OverrideBackgroundAlpha = number("OverrideBackgroundAlpha");
    popups().QueueGenericKivoComponentPopup(dialog);
    popups().ShowNextPopup();
}

void cTutorialSequenceMgr::HideDialog(const cJson& parameters) {
    auto* dialog = dynamic_cast<cmpDialogPopup*>(popups().CurrentPopup().get());
    if (!dialog) throw cGameError("Tutorial hiding dialog when none is displayed");
    // Set before closing, because closing may call DialogClosed, which looks at it.
    mIsWaiting = asFlag(member(parameters, "Pause"));
    if (mIsWaiting) dialog->TutorialClosePopup([this] { DialogClosed(); });
    else popups().CloseGenericKivoComponentPopup();
}

void cTutorialSequenceMgr::DialogClosed() {
    // A dialog can also close while Run is executing, when a later step hides it. The test keeps
    // that from reaching ActionComplete, which would throw.
    if (mIsWaiting) ActionComplete();
}

void cTutorialSequenceMgr::RunSceneSequence(const cJson& parameters) {
    const auto scene = cSceneMgr::GetInstance().CurrentScene();
    const std::string wanted = asText(member(parameters, "Scene")), name(scene ? scene->ClassName() : "null");
    // The end of the class name is enough: Arena matches sceneArena.
    if (!name.ends_with(wanted)) throw cGameError("Tutorial running scene sequence on " + name + " but expected " + wanted);
    scene->PerformTutorialSequence(asText(member(parameters, "Sequence")), member(parameters, "SequenceParams"));
    // A missing WaitForAction means wait. The scene must not call ActionComplete inside
    // PerformTutorialSequence, as Run is still executing.
    mIsWaiting = !has(parameters, "WaitForAction") || asFlag(member(parameters, "WaitForAction"));
}

void cTutorialSequenceMgr::ShowScene(const cJson& parameters) {
    const std::string name = asText(member(parameters, "Scene"));
    const cJson& sceneParameters = member(parameters, "SceneParams");
    std::shared_ptr<scenedataBase> data;
    eSceneType type = SCENE_TYPE_WORLD_MAP;
    if (name == "sceneWorldMap") {
        const cWorldMap* map = game().GetWorldMap(asInt(member(sceneParameters, "MapDefId")));
        if (!map) throw cGameError("There is no such world map", {{"MapDefId", member(sceneParameters, "MapDefId")}});
        data = std::make_shared<scenedataWorldMap>(*map);
    } else if (name == "sceneDeckManager") {
        type = SCENE_TYPE_DECK_MANAGER;
        data = scenedataDeckManager::CreateCampaignDeckManager(player().GetCampaignDeck());
    } else if (name == "sceneHeroManager") {
        type = SCENE_TYPE_HEROES;
        constexpr int EXAMPLE = 2;
        // A flag below INITIAL_HERO is lifted to it.
        data = std::make_shared<scenedataHeroes>(asFlag(member(sceneParameters, "UpgradeHeroTutorial"))
            ? std::max(player().GetFeatureFlag(eFeatureFlags::LAST_HERO_TO_EARN_STAR), cConstants::INITIAL_HERO) : EXAMPLE);
    } else throw cGameError("Unkown scene passed to ShowScene: " + name);
    // data is set by now, for an unknown name has thrown.
    data->TutorialMode = asFlag(member(sceneParameters, "TutorialMode"));
    cSceneMgr::GetInstance().ShowScene(type, data);
}

void cTutorialSequenceMgr::BeginGlow(const cJson& parameters) {
    constexpr double BRIGHTEST = .3;                    // 1 would be white
    if (!has(parameters, "ComponentName")) throw cGameError("BeginGlow missing required parameter: ComponentName.");
    const std::string name = asText(member(parameters, "ComponentName"));
    const cJson details{{"componentName", name}};
    // One glow per name: a second would overwrite the entry and leave the first pulse with no way
    // to stop it.
    if (mGlows.contains(name)) throw cGameError("BeginGlow called on a component which is already glowing.", details);
    const auto scene = cSceneMgr::GetInstance().CurrentScene();
    const ui::Ref<ui::Node> node = scene ? scene->Find(name) : nullptr;
    if (!node) throw cGameError("BeginGlow called on a component that could not be found.", details);
    const auto since = timer().Now();
    auto pulse = timer().Animate(node, 1).Repeat(-1, true).Step([node = node.get(), since] {
        // The cosine gives 0 at the start, 1 after one second and 0 after two. It follows the
        // clock, so the direction in which the animation is repeating doesn't matter.
        const double phase = (1 - std::cos((timer().Now() - since) * M_PI)) / 2;    // there and back in two seconds
        const float white = float(BRIGHTEST * phase), rest = 1 - white;
        // Colours are scaled by rest and raised by the matching share of 255. At the peak white is
        // .3, so 100 becomes 70 + 76.5 = 146.5, while 255 stays 255.
        node->colour = {{rest, rest, rest, 1}, {255 * white, 255 * white, 255 * white, 0}};
    });
    mGlows[name] = {node.get(), pulse.motion};
}

void cTutorialSequenceMgr::EndGlow(const std::string& componentName) {
    const auto glow = mGlows.extract(componentName);
    if (!glow) throw cGameError("EndGlow called on a component that isn't glowing.", {{"componentName", componentName}});
    // Stopped before the colour is reset, or the pulse would paint over it.
    glow.mapped().Pulse->live = false;
    // The node may have gone with its scene; then there is nothing to restore.
    if (const auto node = glow.mapped().Node.Get()) node->colour = {};
}

void cTutorialSequenceMgr::GrantReward(const cJson& parameters) {
    if (!has(parameters, "RewardKey")) throw cGameError("GrantReward missing required parameter: RewardKey");
    // Set before the request goes out, so that the answer finds the lesson waiting. The step ends
    // once the mailbox has been processed.
    mIsWaiting = true;
    cAmfMgr::GetInstance().TutorialSequenceGrantReward(asText(member(parameters, "RewardKey")), [this](const cServiceResult& result) {
        if (result.result == cServiceResult::OK)
            player().ProcessMailbox(member(result.data, "mailboxData"), [this] { ActionComplete(); });
    });
}
