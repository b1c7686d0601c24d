#include "App.h"
#include <gtest/gtest.h>

using namespace ui;

namespace {

struct TimeTest : testing::Test {
    App app;
    Scheduler& time = app.time;
    Ref<Node> node = app.stage->Add(New<Node>());
    std::string heard;
    std::function<void()> Say(std::string word) {
        return [this, word] { heard += word + " "; };
    }
    std::string Heard() { return std::exchange(heard, {}); }
};

TEST_F(TimeTest, TimersKeepTheirPace) {
    int ticks = 0;
    time.Every(.025, [&] { ++ticks; }, 40);             // between two steps of the clock
    time.Advance(.5);
    EXPECT_EQ(ticks, 20);
    time.Advance(2);
    EXPECT_EQ(ticks, 40);

    time.After(0, [&] { Say("soon")(), time.After(0, Say("later")); });
    EXPECT_EQ(Heard(), "") << "never within the call";
    time.Advance(1. / 60);
    EXPECT_EQ(Heard(), "soon ");
    time.Advance(1. / 60);
    EXPECT_EQ(Heard(), "later ");

    time.After(.3, Say("third")), time.After(.1, Say("first")), time.After(.2, Say("second"));
    auto cancelled = time.After(.2, Say("cancelled"));
    cancelled.Cancel();
    time.Advance(10, 5);                                // a stall: one long step
    EXPECT_EQ(Heard(), "first second third ");
}

TEST_F(TimeTest, MissedRoundsAreLeftOutAfterAStall) {
    int ticks = 0;
    time.Every(node, 1, [&] { ++ticks; });
    time.Advance(10.5, 1);
    EXPECT_EQ(ticks, 1);
    time.Advance(.6);
    EXPECT_EQ(ticks, 2) << "back on the full second";
}

TEST_F(TimeTest, TweensMoveAndEnd) {
    time.Animate(node, 1).To<&Node::x>(100).To<&Node::alpha>(0).Done(Say("done"));
    time.Advance(.5);
    EXPECT_NEAR(node->x, 75, .01) << "quadratic, slowing down";
    time.Advance(.5);
    EXPECT_EQ(node->x, 100);
    EXPECT_EQ(node->alpha, 0);
    EXPECT_EQ(Heard(), "done ");

    time.Animate(node, 1).Delay(1).Ease(ease::Linear).To<&Node::x>(0);
    time.Advance(.5);
    node->x = 40;                                       // start values are read after the delay
    time.Advance(1);
    EXPECT_NEAR(node->x, 20, .01);

    time.Animate(node, 0).To<&Node::y>(5).Done(Say("at once"));
    time.Advance(1. / 60);
    EXPECT_EQ(node->y, 5);
    EXPECT_EQ(Heard(), "at once ");
}

TEST_F(TimeTest, ALaterTweenTakesItsPropertyOver) {
    time.Animate(node, 1).To<&Node::x>(100).To<&Node::y>(100).Done(Say("first"));
    time.Advance(.5);
    time.Animate(node, 1).To<&Node::x>(0).Done(Say("second"));
    time.Advance(.6);
    EXPECT_EQ(Heard(), "first ");
    EXPECT_LT(node->x, 75);
    EXPECT_EQ(node->y, 100);
    time.Advance(.5);
    EXPECT_EQ(node->x, 0);
}

TEST_F(TimeTest, TweensRepeatThereAndBack) {
    auto blink = time.Animate(node, 1).Ease(ease::Linear).Repeat(-1, true, .5).To<&Node::x>(100);
    auto at = [&](double seconds) { return time.Advance(seconds), node->x; };
    EXPECT_NEAR(at(.25), 25, .01);
    EXPECT_NEAR(at(1), 100, .01) << "pause";
    EXPECT_NEAR(at(.5), 75, .01) << "on the way back";
    EXPECT_NEAR(at(3000), 75, .01) << "endless";
    blink.Kill();
    EXPECT_NEAR(at(.5), 75, .01);

    node->x = 10;
    time.Animate(node, 1).Repeat(2, true).To<&Node::x>(100).Done(Say("back"));
    EXPECT_NEAR(at(2), 10, .01);
    EXPECT_EQ(Heard(), "back ");
}

TEST_F(TimeTest, TweensFinishAtOnceWithAllBelow) {
    auto child = node->Add(New<Node>()), other = app.stage->Add(New<Node>());
    time.Animate(child, 1).Delay(5).To<&Node::x>(100).Done(Say("child"));
    time.Animate(node, 1).To<&Node::x>(100).Done(Say("node"));
    time.Animate(other, 1).To<&Node::x>(100).Done(Say("other"));
    time.KillTweens(node, true);
    EXPECT_EQ(child->x + node->x, 200);
    EXPECT_EQ(Heard(), "child node ");
    time.KillTweens(other);
    time.Advance(10);
    EXPECT_EQ(other->x, 0);
    EXPECT_EQ(Heard(), "");
}

TEST_F(TimeTest, TimelinesRunInTurnAndOverlap) {
    Timeline timeline;
    timeline.Then(time.Animate(node, 1).To<&Node::x>(100).Done(Say("x")));
    timeline.Then(time.Animate(node, 1).To<&Node::y>(100).Done(Say("y")), -.5);
    timeline.At(.25, time.Animate(node, .25).To<&Node::alpha>(0).Done(Say("alpha")));
    EXPECT_EQ(timeline.end, 1.5);
    time.Advance(.75);
    EXPECT_GT(node->y, 0);
    EXPECT_EQ(Heard(), "alpha ");
    timeline.Finish();
    EXPECT_EQ(node->y, 100);
    EXPECT_EQ(Heard(), "x y ");
}

TEST(Easing, CurvesStartAndEndInPlace) {
    const std::pair<Easing, double> curves[] = {        // with the value at half time
        {ease::Linear, .5}, {ease::QuadIn, .25}, {ease::QuadOut, .75}, {ease::QuadInOut, .5}, {ease::CubicIn, .125},
        {ease::CubicOut, .875}, {ease::CubicInOut, .5}, {ease::SineIn, .2929}, {ease::SineOut, .7071}, {ease::SineInOut, .5},
        {ease::CircIn, .1340}, {ease::ExpoOut, .96875}, {ease::BackIn(), -.0877}, {ease::BackOut(), 1.0877},
        {ease::BackInOut(1), .5}, {ease::ElasticOut(), 1.0156}};
    for (std::size_t i = 0; i < std::size(curves); ++i) {
        SCOPED_TRACE(i);
        auto& [curve, half] = curves[i];
        EXPECT_NEAR(curve(0), 0, 1e-6);
        EXPECT_NEAR(curve(1), 1, 1e-6);
        EXPECT_NEAR(curve(.5), half, 1e-4);
    }
}

TEST(App, RunsPostedWorkBeforeTimersAndTweens) {
    App app;
    std::string order;
    app.time.Every(0, [&] { order += "timer "; }, 1);
    app.time.Animate(app.stage, 0).Done([&] { order += "tween "; });
    app.Post([&] { order += "posted "; });
    app.Turn(1. / 60);
    EXPECT_EQ(order, "posted timer tween ");
}

}
