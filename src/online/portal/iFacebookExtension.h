#pragma once
#include "json.h"
#include <functional>
#include <memory>
#include <string>

// Facebook's own extension of a device, as far as the game calls it.
class iFacebookExtension {
public:
    using cReplyCB = std::function<void(const cJson& reply)>;       // null: it has failed, or the player has thought better of it
    virtual ~iFacebookExtension() = default;
    virtual void Initialize(const std::string& appId) = 0;
    virtual bool IsSessionOpen() const = 0;
    virtual void OpenSessionWithReadPermissions(const std::string& permission, std::function<void(bool success)> done) = 0;
    virtual void RequestWithGraphPath(const std::string& path, const cJson& parameters, const std::string& method, cReplyCB done) = 0;
    virtual void Dialog(const std::string& kind, const cJson& parameters, cReplyCB done) = 0;
    virtual void CloseSessionAndClearTokenInformation() = 0;

    static inline std::unique_ptr<iFacebookExtension> Extension;    // none where the device has none
};
