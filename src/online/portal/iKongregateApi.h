#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// The Kongregate portal's module, as far as the game calls it. It is part of the portal: the game loads no code from anywhere.
class iKongregateApi {
public:
    virtual ~iKongregateApi() = default;
    virtual void Connect() = 0;
    virtual bool IsGuest() const = 0;
    virtual void ShowSignInBox() = 0;
    std::function<void()> OnLogin;                      // there, not in the game
    virtual double GetUserId() const = 0;
    virtual std::string GetUsername() const = 0;
    virtual std::string GetGameAuthToken() const = 0;
    virtual void SubmitStat(std::string_view name, int value) = 0;
    virtual void PurchaseItems(const std::vector<std::string>& identifiers, std::function<void(bool success)> done) = 0;
    virtual void ShowKredPurchaseDialog(const std::string& kind) = 0;
    virtual void ShowInvitationBox(const std::string& content, const std::string& filter) = 0;

    static inline std::unique_ptr<iKongregateApi> Api;  // none where the game does not run on the portal
};
