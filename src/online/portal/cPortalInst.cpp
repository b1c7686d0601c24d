/*
 * Carries out what portals share: finishing a login, the page of outside offers, the price list
 * and the statistics of a login. SuccessfulLogin takes the server's answer, loads another language
 * if needed, fills cGlobals and then gives the callback a cPortalLogin built by loginFrom. The
 * offers page depends on that order, since it is loaded with the player id and address just
 * stored. Differences between platforms come in through virtual methods such as LocalizePrice and
 * SubmitStat.
 */
#include "cPortalInst.h"
#include "cDefDataMgr.h"
#include "cGameError.h"
#include "cLadderRules.h"
#include "cPlayerDataMgr.h"
#include "cPortalOffer.h"
#include "cTimeMgr.h"
#include "cWebPage.h"
#include "iOnlineScreen.h"

void cPortalInst::Missing(std::string_view operation) {
    throw cGameError("cPortalInst::" + std::string(operation) + " has no portal specific implementation!");
}

static cPortalLogin loginFrom(const cJson& data) {
    const auto part = [&data](const char* key) -> const cJson& { return member(data, key); };
    // These fields are filled for new and old accounts alike. With firstLogin set, PlayerData and
    // DailyData stay empty and the outcome remains LOGIN_SUCCESS_NEW_ACCOUNT, so a callback must
    // look at the outcome before it uses PlayerData.
    cPortalLogin login{.Outcome = cPortalLogin::LOGIN_SUCCESS_NEW_ACCOUNT, .CurrencyData = cCurrencyData(part("currencyData")),
        .DisplayName = asText(part("displayName")), .ServerTime = asTime(part("serverTime")), .Mailbox = part("mailbox"),
        .RotatingHeroes = part("rotatingHeroes"), .VipData = part("vipData")};
    if (asFlag(part("firstLogin"))) return login;
    // Taken for an empty one, it would be saved over the true one at once.
    if (!part("playerData").is_array() || part("playerData").empty()) throw cGameError("Error updating player.  playerDataFromServer is null!");
    login.Outcome = cPortalLogin::LOGIN_SUCCESS;
    login.DailyData = part("dailyData");
    login.PlayerData = std::make_shared<cPlayerData>(login.DisplayName, part("playerData"), cPlayerData::cAccount{
        .LoginTime = login.ServerTime, .Mailbox = login.Mailbox, .PlayerFlags = asInt(part("flags")), .Achievements = part("achievements"),
        .Purchases = part("purchases"), .HeroStars = part("heroStars"), .RotatingHeroes = login.RotatingHeroes, .VipData = login.VipData});
    return login;
}

void cPortalInst::SuccessfulLogin(const cServiceResult& result, cLoginCB callback) {
    const std::string language = cGlobals::LanguageChangedBeforeLogin ? cGlobals::Language : asText(member(result.data, "language"));
    // Holds its own copy of the data and the callback, because ReloadLocalization may run it after
    // this method has returned.
    const auto finish = [this, data = result.data, callback = std::move(callback)] {
        cGlobals::AuthPlayerId = asInt(member(data, "id"));
        cGlobals::AuthToken = asText(member(data, "token"));
        cGlobals::ClientIp = asText(member(data, "ip"));
        cTimeMgr::SetTimezoneOffset(asInt(member(data, "timezoneOffset")));
        cGlobals::GameData->RecalculateTimes();
        LoadSuperRewardPage();
        cGlobals::GameData->FeaturedData(member(data, "featuredData"));
        onlineScreen().TutorialsKnown(member(data, "tutorialData"));
        callback(loginFrom(data));
    };
    // With the game in "en" and "de" from the server, the texts are reloaded before finish runs;
    // an empty answer or a language changed before login goes straight on.
    if (language == cGlobals::Language || language.empty()) return finish();
    cGlobals::Language = language;
    cGlobals::ReloadLocalization(finish, false);
}

void cPortalInst::LoadSuperRewardPage() {
    if (!IsSuperRewardsEnabled() || !cWebPage::Page) return;
    cWebPage::Page->Callbacks["SuperRewardsClosed"] = [this](const cJson&) {
        // Cleared before the call, so one ShowSuperRewards is answered at most once, however often
        // the page reports.
        if (const auto closed = std::exchange(mSuperRewardsClosedCB, nullptr)) closed();
    };
    cWebPage::Page->Call("LoadSuperRewardPage", {std::to_string(cGlobals::AuthPlayerId), cGlobals::ClientIp});
}

void cPortalInst::ShowSuperRewards(std::function<void()> closed) {
    if (!IsSuperRewardsEnabled() || !cWebPage::Page) return;
    mSuperRewardsClosedCB = std::move(closed);
    cWebPage::Page->Call("ShowSuperRewards", cJson::array());
}

void cPortalInst::GetPremiumItemsCost(const std::vector<std::string>& identifiers, std::function<void(const cPriceList&)> callback) {
    cPriceList prices;
    // An identifier without a listed price is left out of the result. A price of 499 gives the
    // Amount "499" and whatever Display the portal's LocalizePrice makes of it.
    for (const std::string& identifier : identifiers)
        if (const auto price = cPortalListings::PortalPrices.find(identifier); price != cPortalListings::PortalPrices.end())
            prices[identifier] = {std::to_string(price->second), LocalizePrice(price->second)};
    callback(prices);
}

void cPortalInst::SubmitAllStatsOnLogin() {
    // Dereferenced without a check, so the player's data must be loaded into PlayerDataMgr before
    // this is called.
    cPlayerDataMgr& player = *cGlobals::PlayerDataMgr;
    using namespace ePortalAchievements;
    SubmitStat(ACHIEVEMENTS_EARNED, player.GetTotalAchievementsEarned());
    SubmitStat(TOTAL_HERO_STARS_COLLECTED, player.GetTotalStarsEarned());
    SubmitStat(CARDS_COLLECTED, player.GetTotalCardsOwned());
    SubmitStat(UNIQUE_CARDS_COLLECTED, player.GetUniqueCardsOwned());
    SubmitStat(TOTAL_WINS, player.GetPlayerStatistic("WINS"));
    SubmitStat(FOIL_CARDS_COLLECTED, player.GetNumberOfFoilCards());
    for (int ladder = 0; ladder < cLadderRules::NUMBER_OF_LADDERS; ++ladder) {
        const cLadderRules rules = cLadderRules::GetLadderRules(ladder);
        if (rules.Enabled && !rules.ZeraStatName.empty() && player.GetLadderDeck(ladder))
            SubmitStat(rules.ZeraStatName, player.GetLadderRating(ladder));
    }
}
