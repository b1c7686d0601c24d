// Real money. A payment counts with a receipt that the device's store has signed, and once.
#pragma once
#include "store/cStore.h"

class cPayments {
public:
    cPayments(cStore& store, const std::string& key);   // the store's public key in Base64. Without one, no payment counts

    // Delivers what the receipt says has been paid for. The same receipt again gives nothing, so that the device can forget it.
    void Accept(cAccount& account, const std::string& identifier, const std::string& receipt, const std::string& signature) const;
    static cJson Delivery(cAccount& account);           // of the last payment, as often as the client asks

private:
    bool IsGenuine(const std::string& receipt, const std::string& signature) const;
    cStore& mStore;
    std::string mKey;
};
