#include "cServicesTest.h"
#include "cPortalOffer.h"
#include "portal/cIOSPortalInst.h"

namespace {
using Services = cScriptedServices;

class cPortalTest : public cServicesTest {
protected:
    ~cPortalTest() override {
        cIOSPortalInst::PageAddress.clear();
        cIOSPortalInst::Billing = nullptr;
        cPortalListings::ProductIdToStoreKitId.clear();
    }
    void ShowLogin(const std::string& message, bool registerAtOnce) override {
        mTold += "login" + (message.empty() ? "" : " " + message) + (registerAtOnce ? " register" : "") + "; ";
    }
    void ShowResetPassword(const std::string& token, const std::string& email) override { mTold += "reset " + token + " " + email + "; "; }
    void ShowVerifyAge(const std::string& token, const cJson& registration) override { mTold += "age " + token + asText(registration) + "; "; }
    void ShowProcessingOverlay() override { mTold += "covered "; }
    void HideProcessingOverlay() override { mTold += "free "; }
};

TEST_F(cPortalTest, TheAddressThatWasFollowedSaysWhatComesFirst) {
    const auto yes = Services::Result("OK", "x"), no = Services::Result("FAILED");
    struct cCase {
        const char* Address;
        Services::cAnswer Answer;
        const char *Call, *Shown;
    };
    for (const cCase& c : std::initializer_list<cCase>{
             {"", yes, "", "login; "}, {"http://a/?b=c&src_ad=owl", yes, "", "login register; "},
             {"http://a/?verifyToken=v&resetToken=r", yes, "VerifyResetPassword ", "reset r x; "}, {"resetToken=r", no, "VerifyResetPassword ", "login why; "},
             {"http://a/?verifyToken=u&verifyToken=v", yes, "RegisterStage2 ", "age vx; "}, {"?verifyToken=v", no, "RegisterStage2 ", "login why; "}}) {
        cIOSPortalInst::PageAddress = c.Address;
        cIOSPortalInst portal;
        portal.Initialize();
        mServices.Answer({c.Answer});
        portal.Login({});
        EXPECT_EQ(Told(1), c.Shown) << c.Address;
        EXPECT_EQ(Calls(), c.Call);
        mServices.Answer({});
    }
}

TEST_F(cPortalTest, WhatTheDeviceSoldIsConfirmedBeforeItIsConsumed) {
    struct cBilling : iBillingService {
        explicit cBilling(std::string& told) : Told(told) {}
        void Start(const std::string&) override {}
        void LoadItemDetails(const std::vector<std::string>& items) override { Told += "details" + cJson(items).dump() + " "; }
        void Purchase(const std::string& item, const std::string& payload) override { Told += "buy " + item + " for " + payload + " "; }
        void Consume(const std::string& item) override { Told += "consume " + item + " "; }
        void LoadOwnedPurchases() override { Told += "owned? "; }
        std::string& Told;
    };
    cIOSPortalInst::Billing = std::make_unique<cBilling>(mTold);
    iBillingService& billing = *cIOSPortalInst::Billing;
    cPortalListings::ProductIdToStoreKitId = {{"gems", "item.gems"}, {"pack", "item.pack"}};
    cIOSPortalInst portal;
    portal.Initialize();

    const auto tellPrices = [this](const cPortalInst::cPriceList& prices) {
        for (const auto& [identifier, price] : prices) mTold += identifier + " " + price.Display + " ";
        mTold += "; ";
    };
    portal.GetPremiumItemsCost({"gems"}, tellPrices);   // is answered at once when somebody else asks
    portal.GetPremiumItemsCost({"pack", "unknown"}, tellPrices);
    billing.OnItemDetails({{"item.pack", "1,99 €"}, {"item.other", "9 €"}});
    billing.OnItemDetails({});
    EXPECT_EQ(Told(2), R"(details["item.gems"] ; details["item.pack"] pack 1,99 € ; )");

    portal.PurchasePremiumItem("unknown", Tell("nothing"));
    EXPECT_EQ(Told(1), "nothing FAILED; ");
    portal.PurchasePremiumItem("gems", Tell("gems"));
    billing.OnPurchased("data", "signature");
    EXPECT_EQ(Told(1), "covered buy item.gems for gems free consume item.gems gems OK; ");
    EXPECT_EQ(mServices.Calls()[0].second, cJson({12, "secret", "gems", "data", "signature"}));

    portal.PurchasePremiumItem("pack", Tell("pack"));
    billing.OnPurchaseFailed();                         // but two have been paid for earlier, of which the server knows one
    mServices.Answer({Services::Result("FAILED"), Services::Result("OK")});
    billing.OnOwnedPurchases({{"item.a", "a", "", ""}, {"item.b", "pack", "", ""}});
    EXPECT_EQ(Told(1), "covered buy item.pack for pack free owned? consume item.b pack OK; ");
}

}
