#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

// The zevU platform's own library, as far as the game asks it. Each answer has one of the platform's return codes.
class iZevuKit {
public:
    struct cProfile { std::string UserId, DisplayName, ImageUrl; };

    virtual ~iZevuKit() = default;
    virtual int SuccessCode() const = 0;
    virtual int BadRequestCode() const = 0;
    virtual void GetSelfId(std::function<void(int code, const std::string& userId)> done) = 0;
    virtual void GetProfiles(const std::vector<std::string>& userIds, std::function<void(int code, const std::vector<cProfile>&)> done) = 0;
    virtual void GetFriendIds(bool onlyAppUsers, std::function<void(int code, const std::vector<std::string>& userIds)> done) = 0;
    virtual void CheckInput(const std::string& text, std::function<void(int code, bool isAcceptable)> done) = 0;

    // A new one for each login, which says when it is ready. None where the game does not run on the platform.
    static inline std::function<std::unique_ptr<iZevuKit>(std::function<void()> ready)> Make;
};
