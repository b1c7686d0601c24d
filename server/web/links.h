// Links that letters carry: each is good for one thing, once, and not for long. Whoever has its token may do that thing.
#pragma once
#include "store/cStore.h"

class cLinks {
public:
    enum ePurpose { NEW_ACCOUNT, NEW_PASSWORD };
    struct cLink {
        int Id = 0;
        std::string Email;
        cJson Source = nullptr;                         // what the portal knew when it was ordered
        int SessionId = -1;
    };
    explicit cLinks(cStore& store);

    bool IsOnItsWay(ePurpose purpose, const std::string& email) const;          // the last one is only minutes old
    // Sets the link's number, and gives its token: only a digest stays here.
    std::string Make(ePurpose purpose, cLink& link);
    cLink Open(ePurpose purpose, const std::string& token) const;               // refuses with a sentence for the player
    void EndAll(ePurpose purpose, const std::string& email);

private:
    cStore& mStore;
};
