/*
 * Checks the component that plays an animation clip, from a named asset or from a decoded file.
 * Swf adds one at half size and counts in loaded how often it says it is ready, and Clip reaches
 * the player inside it. Most tests move the app's own time forward and look at frames and
 * callbacks; the one for a lost clip waits for a real request. A later play or stop order replaces
 * an earlier one, together with its callback.
 */
#include "cGlobals.h"
#include "cKivoSwf.h"
#include "toolkit.h"

// One second long.
static const std::string CLIP = R"({"v":"5.5.0","fr":30,"ip":0,"op":30,"w":40,"h":20,"layers":[]})";

struct cSwfTest : cToolkitTest {
    int loaded = 0;
    ui::Ref<cKivoSwf> Swf(const std::string& path, bool autoplay = true) {
        return screen->Add(ui::New<cKivoSwf>(path, autoplay, cKivoSwfOptions{.loadedCB = [this](cKivoSwf&) { ++loaded; }, .scale = .5}));
    }
    static ui::Clip& Clip(const cKivoSwf& swf) { return dynamic_cast<ui::Clip&>(*swf.Children()[0]); }
};

TEST_F(cSwfTest, CallsBackOnceItsMakerHasIt) {
    app.assets->AddAsset("heal.clip", CLIP);
    auto swf = Swf("effects/heal");
    // The callback waits for a later turn even if the asset is at hand, so whoever makes the
    // component can store it first. Its size is known at once.
    EXPECT_EQ(loaded, 0) << "though it was there";
    EXPECT_EQ(swf->SourceUrl(), "heal");
    EXPECT_EQ(size(*swf), (ui::Point{20, 10}));
    app.time.Advance(.5);
    EXPECT_EQ(loaded, 1);
    // Half a second at 30 frames a second is 15 frames on from frame 1.
    EXPECT_EQ(Clip(*swf).Frame(), 16);

    auto still = Swf("effects/heal", false);
    // Closed before its callback was due, so loaded must stay at 1.
    still->CleanUp();
    app.time.Advance(.5);
    EXPECT_EQ(loaded, 1);
    EXPECT_EQ(size(*still), ui::Point());
}

TEST_F(cSwfTest, ALostClipIsAnEmptyOne) {
    cGlobals::StaticAssetsAddress = "http://127.0.0.1:1/";              // nobody answers there
    auto swf = Swf("effects/lost");
    // Asked for while nothing is loaded yet. The order given further down replaces it, so its 100
    // is never added.
    swf->PlayForDuration(.1, [this](cKivoSwf&) { loaded += 100; });
    EXPECT_EQ(size(*swf), ui::Point());
    // The request runs in real time, which the app's own clock does not follow. The limit of 20
    // seconds keeps a missing answer from hanging the test.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!loaded && std::chrono::steady_clock::now() < end) {
        app.http.Wait(std::chrono::steady_clock::now() + std::chrono::milliseconds(20));
        app.Turn(.02);
    }
    EXPECT_EQ(loaded, 1);
    EXPECT_TRUE(swf->HasClip());
    swf->PlayForDuration(.1, [this](cKivoSwf&) { loaded += 10; });
    app.time.Advance(.2);
    EXPECT_EQ(loaded, 11) << "whoever waits for its end goes on";
}

TEST_F(cSwfTest, PlaysForAWhile) {
    auto swf = screen->Add(ui::New<cKivoSwf>(ui::ClipFile::Decode(CLIP), false));
    std::string ended;
    auto say = [&ended](const char* word) { return [&ended, word](cKivoSwf&) { ended += word; }; };
    swf->PlayForDuration(.3, say("first "));
    app.time.Advance(.2);
    // Given at .2, this order ends at .5 and drops the first one, which was due at .3. Hence
    // nothing is heard at .4 and only the second at .6.
    swf->PlayForDuration(.3, say("second "));
    app.time.Advance(.2);
    EXPECT_EQ(ended, "");
    app.time.Advance(.2);
    EXPECT_EQ(ended, "second ");
    EXPECT_FALSE(Clip(*swf).Playing());
    swf->PlayForDuration(.3, say("third "));
    // Stopping at a frame takes the place of the timed end, so "third" is never heard.
    swf->StopAtFrame(20);
    app.time.Advance(1);
    EXPECT_EQ(ended, "second ");
    EXPECT_EQ(Clip(*swf).Frame(), 20);
}

TEST_F(cSwfTest, LetsThePointerThrough) {
    int taps = 0;
    // The button is added first and so lies under the clip, which covers it completely.
    Box(*screen, 0, 0, 40, 20, true, [&taps](cComponentData&) { ++taps; });
    screen->Add(ui::New<cKivoSwf>(ui::ClipFile::Decode(CLIP)));
    Tap({5, 5});
    EXPECT_EQ(taps, 1);
}
