// Cards and packs sold together. Special bundles are on sale only in windows of time, for coins and gems too.
#pragma once
#include "cPortalOffer.h"

struct cBundleDef : public cPortalOffer {
    struct cExtraData {                                 // how the store presents the bundle
        explicit cExtraData(const cJson& object);
        std::string SetIcon, BackgroundImage;
        std::optional<int> BundleNumber;                // within its series
    };

    explicit cBundleDef(const cJson& object);
    void RecalculateTimes();                            // the times stay -1 until the server's time zone is known
    std::int64_t GetSaleStartTime(int index) const;     // -1 for a window that there is not
    std::int64_t GetSaleEndTime(int index) const;
    int GetCurrentSaleIndex() const;                    // -1 between the windows
    bool IsCurrentlyForSale() const { return GetCurrentSaleIndex() != -1; }
    bool HasBeenForSale() const;                        // some window has begun, ended or not

    std::string DisplayName;
    bool Enabled = false, PurchaseOnlyOnce = false;
    bool LimitedEdition = false;                        // its cards become limited-edition copies
    int GemCount = 0, ExclusiveCardDefId = 0;
    std::vector<int> CardDefIds, PackDefIds;
    int Price1 = -1, Price2 = -1;                       // coins and gems; -1 is not for sale
    std::optional<cExtraData> ExtraData;

private:
    struct cMoment {
        explicit cMoment(const cJson& text);
        std::string Text;
        std::int64_t Time = -1;
    };
    static std::int64_t TimeAt(const std::vector<cMoment>& moments, int index);
    std::vector<cMoment> mSaleStarts, mSaleEnds;
};
