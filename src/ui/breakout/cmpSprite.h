#pragma once
#include "cKivoContainer.h"
#include "cKivoLabel.h"
#include "collisions.h"

class cmpBreakout;

// What stands or moves on the field, as large as it collides. Its place is where the last step has put it; what is drawn is
// still on the way there, or it would jerk from step to step.
class cmpSprite : public cKivoComponent {
public:
    void Init() override;                               // on the field from now on
    std::string_view ClassName() const override { return "cmpSprite"; }
    double Width() const override { return mWidth; }
    double Height() const override { return mHeight; }
    cSides Sides() const { return {x, y, x + mWidth, y + mHeight}; }
    double CenterX() const { return x + mWidth / 2; }
    bool Touches(const cmpSprite& other) const { return CollisionTestRectangleRectangle(Sides(), other.Sides()); }

    virtual void Update(double /*seconds*/) {}          // a step
    void StartStep() { mBefore = {x, y}; }
    void PlaceAt(double left, double top);              // at once
    void ShowBetweenSteps(double part);                 // 0: as before the last step; 1: where it stands
    bool ShouldCleanup = false;                         // at the end of the step

protected:
    cmpSprite(cmpBreakout& game, double width, double height);
    void ChangeSize(double width, double height);
    ui::Ref<cKivoLabel> CreateNumber(const char* font, double size);
    static void ShowChange(cKivoLabel& number, int change);         // green for a gain, red for a loss

    cmpBreakout& mGame;
    ui::Point mBefore;                                  // where it stood before the step
    ui::Ref<cKivoContainer> mDrawn;

private:
    double mWidth, mHeight;
};
