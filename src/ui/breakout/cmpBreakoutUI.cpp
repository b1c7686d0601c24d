/*
 * Frames the game with a menu, counters, a footer and the pause and end displays, and leads from
 * one game to the next. Play fades the menu out and the footer in, and then sets the game going.
 * The game calls back with each frame, each change of state and each change in what the paddle
 * holds. When it is over, the words are typed out, everything fades, and a fresh game is put in
 * place behind the returning menu. The layers, the footer and the labels live on from game to
 * game; the game itself does not.
 */
#include "cmpBreakoutUI.h"
#include "cmpBreakout.h"
#include "frame/shortcuts.h"
#include "utf8.h"

using Item = cBreakoutItemDef;
using Look = cQuorvansUiConstants;

static constexpr double WIDTH = 345, HEIGHT = 524, FOOTER_LEFT = 10, FOOTER_TOP = 475, FOOTER_WIDTH = 325, FOOTER_HEIGHT = 42;

cmpBreakoutUI::cmpBreakoutUI() : cKivoContainer(Scale(WIDTH), Scale(HEIGHT)) {
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mUiFactory.CreateImage(0, 0, "minigame_background");
    mMenu = CreateLayer();
    mGameLayer = CreateLayer();
    mGameLayer->pointer = mGameLayer->pointerChildren = false;      // what lies below takes the taps
    CreateMenu();
    // The footer comes before the game, because a starting game has PaddleAbilitiesChanged() put
    // its icons there.
    CreateFooter();
    CreateGame();
    mScore = CreateCount("minigame_score_text", ui::TextStyle::Left, 12, 68, "0");
    mLevel = CreateCount("minigame_level_text", ui::TextStyle::Right, 250, 308, "1");
    CreatePauseDisplay();
    mGameOver = mUiFactory.CreateLabel(0, 0, "KelmScot", Scale(40), {.filters = {cKivoConstants::GetTextOutlineFilter()}, .fontColor = Look::COLOR_RED},
                                       {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER, .visible = false});
}

void cmpBreakoutUI::CleanUp() {
    // The local reference keeps the game alive until the base class has finished cleaning up.
    const auto game = std::exchange(mGame, nullptr);
    cKivoContainer::CleanUp();
}

ui::Ref<cKivoContainer> cmpBreakoutUI::CreateLayer() { return mUiFactory.AddComponent(0, 0, ui::New<cKivoContainer>(Width(), Height())); }

// ---- the menu

void cmpBreakoutUI::CreateMenu() {
    constexpr double PLAY_TOP = 330, FONT_SIZE = 40;
    mMenu->AddChildComponent(mUiFactory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_70_150_GREEN, [this](cComponentData&) { PlayClicked(); },
        L("minigame_play_button"), {.fontSizeOverride = Scale(FONT_SIZE)},
        {.hAlign = eKivoHAlign::CENTER, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "play", .top = Scale(PLAY_TOP), .vAlign = eKivoVAlign::TOP}));
    CreateCredits();
}

// Two copies follow each other without an end.
void cmpBreakoutUI::CreateCredits() {
    constexpr double LEFT = 16, TOP = 478, STRIP_WIDTH = 308, STRIP_HEIGHT = 36, FONT_SIZE = 24, WAIT = 4, SPEED = 30;
    const auto strip = mMenu->Add(ui::New<cKivoContainer>(Scale(STRIP_WIDTH), Scale(STRIP_HEIGHT)));
    strip->x = Scale(LEFT), strip->y = Scale(TOP);
    strip->clip = ui::Rect{0, 0, strip->Width(), strip->Height()};
    const auto band = strip->Add(ui::New<cKivoContainer>(strip->Width(), strip->Height()));
    double width = 0;
    for (int copy = 0; copy < 2; ++copy) {
        const auto text = band->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKomika, Scale(FONT_SIZE),
            {.htmlText = L("minigame_credits_text")}, {.vAlign = eKivoVAlign::CENTER}));
        text->x = width;
        // The first copy lies at 0 and the second at the text's width, which is also how far the
        // band travels.
        width = text->Width();
    }
    // At -width the second copy lies just where the first began, so the jump back cannot be seen.
    // The time follows from the width, to keep the pace the same in every language: at a scale of
    // 1, a text 600 wide takes 600 / 30 = 20 s.
    timer().Animate(band, width / Scale(SPEED)).To<&ui::Node::x>(-width).Ease(ui::ease::Linear).Delay(WAIT).Repeat(-1, false);
}

// Makes the part visible first, since a hidden one would show nothing of the fade. It is held by
// reference until the fade is done, so it has to live that long.
ui::Tween<cKivoComponent> cmpBreakoutUI::Fade(cKivoComponent& part, double alpha) {
    constexpr double SECONDS = .5;
    part.visible = true;
    return timer().Animate(&part, SECONDS).To<&ui::Node::alpha>(alpha).Ease(ui::ease::Linear).Done([&part, alpha] { part.visible = alpha > 0; });
}

void cmpBreakoutUI::PlayClicked() {
    mMenu->pointerChildren = false;                     // a second tap begins no second game
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    Fade(*mMenu, 0);
    // The game stands still until the footer is fully there, half a second after the tap.
    Fade(*mFooter, 1).Done([this] { mGame->SetGameState(cmpBreakout::STATE_PLAY); });
}

// ---- the game and how it stands

void cmpBreakoutUI::CreateGame() {
    constexpr double LEFT = 3, TOP = 10;
    // mGame has to be set before the game is added: once on the stage it starts, and it then calls
    // methods here that read mGame.
    mGame = ui::New<cmpBreakout>(*this);
    mGame->x = Scale(LEFT), mGame->y = Scale(TOP);
    mGameLayer->Add(mGame, 0);
}

// Returns the label of the value alone, as the caption does not change any more. The positions
// leave a small gap between the two: the score's caption ends at 12 + 54 = 66 and its value begins
// at 68.
ui::Ref<cKivoLabel> cmpBreakoutUI::CreateCount(const char* captionKey, ui::TextStyle::Align align, double captionX, double x, const char* start) {
    constexpr double TOP = 14, CAPTION_WIDTH = 54, VALUE_WIDTH = 90, LINE = 24, CAPTION_SIZE = 19;
    mGameLayer->AddChildComponent(mUiFactory.CreateLabelIn({Scale(captionX), Scale(TOP), Scale(CAPTION_WIDTH), Scale(LINE)}, Look::LabelStyleGoldKelmScot,
        Scale(CAPTION_SIZE), {.text = L(captionKey), .textAlign = align}));
    return mGameLayer->AddChildComponent(mUiFactory.CreateLabelIn({Scale(x), Scale(TOP), Scale(VALUE_WIDTH), Scale(LINE)}, Look::LabelStyleHeaderKomika,
        Scale(LINE), {.text = start}));
}

// Needs mStrength. The number is a child of its picture, so it moves along when the row is laid
// out again.
ui::Ref<cKivoLabel> cmpBreakoutUI::CreateBadge(const char* imageName) {
    constexpr double FONT_SIZE = 22;
    const auto badge = mUiFactory.CreateImage(0, 0, imageName, {}, {.vAlign = eKivoVAlign::CENTER});
    mStrength->AddToBottom(badge);
    return badge->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(FONT_SIZE), {},
        {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
}

void cmpBreakoutUI::CreateFooter() {
    constexpr double FONT_SIZE = 30, GAP = 6;
    mFooter = mGameLayer->Add(ui::New<cKivoContainer>(Scale(FOOTER_WIDTH), Scale(FOOTER_HEIGHT)));
    mFooter->x = Scale(FOOTER_LEFT), mFooter->y = Scale(FOOTER_TOP);
    // Both are needed: PlayClicked() fades the footer in from this alpha, and until then it is
    // hidden.
    mFooter->alpha = 0;
    mFooter->visible = false;
    mStrength = mFooter->AddChildComponent(ui::New<cKivoHGroup>(cKivoGroup::cElements{}, Scale(GAP)));
    mStrength->SetVerticalAlignment(eKivoVAlign::CENTER);
    mAttack = CreateBadge("minigame_attack");
    mHealth = CreateBadge("minigame_health");
    mMultiplier = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleGoldKelmScot, Scale(FONT_SIZE), {}, {.vAlign = eKivoVAlign::CENTER});
    mStrength->AddToBottom(mMultiplier);
}

void cmpBreakoutUI::Update() {
    if (mGame->GameState() != cmpBreakout::STATE_PLAY) return;
    const auto write = [](cKivoLabel& label, const std::string& text) {
        // Runs each frame, so a label is set anew just when its text differs.
        if (label.Text() != text) label.SetText(text);
    };
    write(*mScore, std::to_string(mGame->Score()));
    write(*mLevel, std::to_string(mGame->CurrentLevelNumber()));
    write(*mAttack, std::to_string(mGame->Paddle()->Attack()));
    write(*mHealth, std::to_string(mGame->Paddle()->Health()));
    write(*mMultiplier, replaceFirst(L("minigame_score_multi_text"), "[multi]", numberText(mGame->ScoreMultiplier())));
    // Comes after the texts, because a longer number makes its part of the row wider.
    mStrength->UpdatePosition();
}

// Builds the whole row anew instead of changing single icons: first the powerups held, then the
// abilities in a fixed order, greyed while the paddle lacks them. An ability without a footer
// picture is left out. It reads the paddle, so it may be called only once the game has one.
void cmpBreakoutUI::PaddleAbilitiesChanged() {
    constexpr double PICTURE = .675, GAP = 2, RIGHT = 10;
    const cmpPaddle& paddle = *mGame->Paddle();
    cKivoGroup::cElements icons;
    const auto add = [&](const std::string& imageName) {
        return icons.emplace_back(mUiFactory.CreateImage(0, 0, imageName, {.bitmapDataScale = Scale(PICTURE)}, {.vAlign = eKivoVAlign::CENTER}));
    };
    for (const cBreakoutItemInst& powerup : paddle.Powerups()) add(powerup.ItemDef->ImageName);
    for (const int ability : {Item::ABILITY_OVERRUN, Item::ABILITY_PIERCE, Item::ABILITY_SPLASH}) {
        const std::string& imageName = mGame->GameData.GetItemDef(ability).FooterImageName;
        if (imageName.empty()) continue;
        const auto icon = add(imageName);
        if (!paddle.HasAbility(ability)) icon->filters = {Look::ColorFilterDesaturated};
    }
    discard(mHeldItems);
    mHeldItems = mFooter->AddChildComponent(ui::New<cKivoHGroup>(std::move(icons), Scale(GAP)));
    mHeldItems->SetAlignmentProperties({.hAlign = eKivoHAlign::RIGHT, .right = Scale(RIGHT), .vAlign = eKivoVAlign::CENTER});
}

// ---- pause and end

void cmpBreakoutUI::CreatePauseDisplay() {
    constexpr double FONT_SIZE = 24, LINE = 30, BLINK = .95;
    mPaused = CreateLayer();
    mPaused->visible = false;
    const auto write = [&](const cKivoLabelStyleDef& style, const char* key, double below) {
        return mPaused->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, style, Scale(FONT_SIZE), {.text = L(key)},
            {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER, .vCenter = Scale(below)}));
    };
    write(Look::LabelStyleHeaderKelmScot, "minigame_paused_text", -LINE / 2);
    // Nothing here starts or stops the blinking with a pause; showing and hiding the layer is
    // enough.
    timer().Animate(write(Look::LabelStyleHeaderKomika, "minigame_hit_any_key_text", LINE / 2), BLINK)
        .To<&ui::Node::alpha>(0).Ease(ui::ease::Linear).Repeat(-1, true);
}

void cmpBreakoutUI::GameStateUpdated() {
    const auto state = mGame->GameState();
    // Both displays follow from the state alone, so leaving a state also hides what belongs to it.
    // Every call in the state of game over starts the typing again, so that state should be set
    // once per game.
    mPaused->visible = state == cmpBreakout::STATE_PAUSED;
    mGameOver->visible = state == cmpBreakout::STATE_GAME_OVER;
    if (state == cmpBreakout::STATE_GAME_OVER) TypeGameOver();
}

void cmpBreakoutUI::TypeGameOver() {
    constexpr double BEAT = .15, STAY = 1;
    const std::string text = L("minigame_game_over_text");
    // Counts characters and not bytes, so that a letter of several bytes is neither cut nor given
    // extra beats.
    const int letters = int(ui::CountCharacters(text));
    mGameOver->SetText("");
    // The last game's end has faded it to 0.
    mGameOver->alpha = 1;
    timer().Every(this, BEAT, [this, text, shown = 0]() mutable {
        mGameOver->SetText(ui::CharactersBetween(text, 0, std::size_t(++shown)));
    }, letters);
    // Nine letters take 9 * .15 = 1.35 s; a second later, at 2.35 s, the fading begins.
    timer().After(this, BEAT * letters + STAY, [this] {
        // The footer lies in the game layer but fades by itself as well, so that its alpha is 0
        // when the next game fades it in.
        for (cKivoComponent* part : {static_cast<cKivoComponent*>(mGameOver), static_cast<cKivoComponent*>(mFooter)}) Fade(*part, 0);
        Fade(*mGameLayer, 0).Done([this] { ShowNewGame(); });
    });
}

void cmpBreakoutUI::ShowNewGame() {
    const auto finished = mGame;                        // until all that it has called has returned
    finished->Remove();
    finished->CleanUp();
    CreateGame();
    mFooter->visible = false;
    // The score and level labels still show the finished game's numbers, since Update() writes
    // nothing before play begins.
    Fade(*mGameLayer, 1);
    Fade(*mMenu, 1).Done([this] {
        // Goes through SetGameState() so that GameStateUpdated() hides the words of the end; the
        // new game is in this state already.
        mGame->SetGameState(cmpBreakout::STATE_MENU);
        // Takes back what PlayClicked() has switched off, and not before the menu is fully there.
        mMenu->pointerChildren = true;
    });
}
