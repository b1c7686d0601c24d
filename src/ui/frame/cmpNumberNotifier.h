#pragma once
#include "cQuorvansKivoFactory.h"

// A glowing badge that counts what waits. Its owner hides it while that is nothing.
class cmpNumberNotifier : public cKivoContainer {
public:
    explicit cmpNumberNotifier(int count);
    std::string_view ClassName() const override { return "cmpNumberNotifier"; }
    void CleanUp() override;
    void SetCount(int count) { mCount->SetText(std::to_string(count)); }

private:
    ui::Ref<cKivoSwf> mGlow;
    ui::Ref<cKivoLabel> mCount;
};
