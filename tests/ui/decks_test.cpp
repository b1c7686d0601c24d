// Where the player chooses a deck.
#include "cDeckRules.h"
#include "cDefDataMgr.h"
#include "cGameTest.h"
#include "frame/cPopupMgr.h"
#include "popups/cmpDeckSelectorPopup.h"

class Decks : public cGameTest {
protected:
    Decks() {
        for (int slot : {1, 2, 3}) player().GetDeckByIndex(slot)->Deck = player().GetDeckByIndex(0)->Deck;
        player().SetLadderDeck(*player().GetDeckByIndex(0), 3);
        player().SetGuildWarDeck(player().GetDeckByIndex(1)->DeckName, eWarDeckType::WAR_DECK_OFFENSIVE);
        player().SetSkirmishDeck(2);
    }
    // Which of the first five can be picked: in an arena, in a war, for skirmishes, free, empty.
    std::string Choose(const cDeckSelectorPopupData& data) {
        cPopupMgr::GetInstance().ShowGenericKivoComponentPopup(ui::New<cmpDeckSelectorPopup>(data));
        std::string picks;
        for (const auto& item : All<cmpDeckSelectorPopupItem>(*app().stage)) picks += item->IsEnabled() ? '+' : '-';
        return picks;
    }
};

TEST_F(Decks, CanServeOnlyOnePurposeOfSome) {
    EXPECT_EQ(Choose({}), "++++----");                  // the rest waits for hero stars
    EXPECT_EQ(Choose({.SelectSkirmishDeck = true}), "---+----");
    EXPECT_EQ(Choose({.SelectGuildWarDeck = true}).substr(0, 3), "-+-");
    EXPECT_EQ(Choose({.LadderId = 3}).substr(0, 3), "---");
}

TEST_F(Decks, ThatBreakTheRulesCanOnlyBeEdited) {
    player().GetDeckByIndex(3)->Deck = {14};
    const cDeckRules& rules = cGlobals::GameData->GetDeckRule(cConstants::GUILD_WAR_DECK_RULE_DEF_ID);
    ASSERT_FALSE(rules.IsDeckValid(*player().GetDeckByIndex(3)).IsValid());
    player().AddPurchaseItem("deckslotupgrade_1");
    EXPECT_EQ(Choose({.SelectGuildWarDeck = true}), "-+------+");
    Pass(1);
    ExpectPicture("deck_selector_war");
}

TEST_F(Decks, AChoiceIsToldBeforeThePopupCloses) {
    std::string told;
    Choose({.DeckSelectedCB = [&](const std::string& name) { told += name + (cPopupMgr::GetInstance().IsShowingPopup() ? ", " : "?"); },
            .ClosedCB = [&] { told += cPopupMgr::GetInstance().IsShowingPopup() ? "?" : "closed"; }});
    Pass(1);
    Tap(*All<cmpDeckSelectorPopupItem>(*app().stage)[3]);
    EXPECT_EQ(told, player().GetDeckByIndex(3)->DeckName + ", closed");
}

TEST_F(Decks, NewRotatingHeroesCloseOnlyTheSelectorItself) {
    auto& popups = cPopupMgr::GetInstance();
    const auto other = ui::New<cKivoContainer>(10, 10);
    popups.ShowGenericKivoComponentPopup(other);
    popups.QueueGenericKivoComponentPopup(ui::New<cmpDeckSelectorPopup>(cDeckSelectorPopupData()));
    player().RotatingHeroesChanged.Dispatch();
    Pass(1);
    EXPECT_EQ(popups.CurrentPopup(), other);
    popups.CloseGenericKivoComponentPopup();
    popups.ShowNextPopup();
    player().RotatingHeroesChanged.Dispatch();
    Pass(1);
    EXPECT_FALSE(popups.IsShowingPopup());
}
