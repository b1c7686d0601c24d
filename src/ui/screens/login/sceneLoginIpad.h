#pragma once
#include "sceneLoginDotcom.h"

using scenedataLoginIpad = scenedataLoginDotcom;

// The login of the tablet edition. With the device's extension there are two more ways in; for a new password, the operator's
// own pages are responsible.
class sceneLoginIpad : public sceneLoginDotcom {
public:
    explicit sceneLoginIpad(std::shared_ptr<scenedataLoginIpad> data);
    std::string_view ClassName() const override { return "sceneLoginIpad"; }

private:
    void LoggedIn(const cServiceResult& result) override;
};
