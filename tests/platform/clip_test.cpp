#include "App.h"
#include "Clip.h"
#include "cGameError.h"
#include <gtest/gtest.h>
#include <thread>

using namespace ui;

namespace {

// A square that turns, for one second.
const std::string TURNING = R"({"v":"5.5.0","fr":30,"ip":0,"op":30,"w":40,"h":20,"nm":"square","ddd":0,"assets":[],"layers":[{
    "ddd":0,"ind":1,"ty":4,"sr":1,"ks":{"o":{"a":0,"k":100},"p":{"a":0,"k":[20,10,0]},"a":{"a":0,"k":[0,0,0]},"s":{"a":0,"k":[100,100,100]},
    "r":{"a":1,"k":[{"t":0,"s":[0],"i":{"x":[1],"y":[1]},"o":{"x":[0],"y":[0]}},{"t":30,"s":[90]}]}},"ao":0,
    "shapes":[{"ty":"gr","it":[{"ty":"rc","d":1,"s":{"a":0,"k":[10,10]},"p":{"a":0,"k":[0,0]},"r":{"a":0,"k":0}},
        {"ty":"fl","c":{"a":0,"k":[1,0,0,1]},"o":{"a":0,"k":100}},
        {"ty":"tr","p":{"a":0,"k":[0,0]},"a":{"a":0,"k":[0,0]},"s":{"a":0,"k":[100,100]},"r":{"a":0,"k":0},"o":{"a":0,"k":100}}]}],
    "ip":0,"op":30,"st":0,"bm":0}]})";

TEST(Clip, PlaysOverAndOverOnTheStage) {
    App app;
    auto clip = New<Clip>(ClipFile::Decode(TURNING));
    clip->scaleX = -.5;
    EXPECT_EQ(clip->Width(), 20);
    EXPECT_EQ(clip->Height(), 20);
    clip->Play();
    app.time.Advance(.5);
    EXPECT_EQ(clip->Frame(), 1) << "nobody sees it yet";
    app.stage->Add(clip);
    app.time.Advance(.51);
    EXPECT_EQ(clip->Frame(), 16);
    app.time.Advance(1);
    EXPECT_EQ(clip->Frame(), 16);
    clip->StopAt(0);
    app.time.Advance(1);
    EXPECT_EQ(clip->Frame(), 1);
    clip->StopAt(100);
    EXPECT_EQ(clip->Frame(), 30);
}

TEST(Clip, SharesItsFrames) {
    auto file = ClipFile::Decode(TURNING);
    auto frame = file->Frame(1);
    EXPECT_EQ(frame, file->Frame(1));
    EXPECT_EQ(frame->Read()[10 * 40 + 20], 0xFFFF0000);
    EXPECT_EQ(frame->Read()[0], 0u);
    EXPECT_NE(frame, file->Frame(15));
}

TEST(Clip, RefusesWhatIsNone) {
    const auto nested = [](int depth) {
        std::string open, close;
        for (int i = 0; i < depth; ++i) open += R"({"ty":"gr","it":[)", close += "]}";
        return R"({"v":"5","fr":30,"ip":0,"op":9,"w":9,"h":9,"layers":[{"ty":4,"ip":0,"op":9,"ks":{},"shapes":[)" + open + close + "]}]}";
    };
    EXPECT_NO_THROW(ClipFile::Decode(nested(10)));
    EXPECT_THROW(ClipFile::Decode(nested(100'000)), cGameError) << "it would end the stack";
    EXPECT_THROW(ClipFile::Decode(R"({"v":"5","fr":30,"ip":0,"op":9,"w":9,"h":9,"layers":[],"far":-1e30})"), cGameError);
    std::string parts = R"({"id":"p0","layers":[]})";    // each uses the one before ten times
    for (int i = 1; i < 9; ++i) {
        std::string uses;
        for (int use = 0; use < 10; ++use) uses += (use ? "," : "") + (R"({"ty":0,"ip":0,"op":9,"ks":{},"refId":"p)" + std::to_string(i - 1)) + "\"}";
        parts += R"(,{"id":"p)" + std::to_string(i) + R"(","layers":[)" + uses + "]}";
    }
    EXPECT_THROW(ClipFile::Decode(R"({"v":"5","fr":30,"ip":0,"op":9,"w":9,"h":9,"assets":[)" + parts +
                                  R"(],"layers":[{"ty":0,"ip":0,"op":9,"ks":{},"refId":"p8"}]})"), cGameError);
    for (const char* broken : {"", "{}", "[1,2", R"({"v":"5.5.0","fr":30,"ip":0,"op":30,"w":100000,"h":20,"layers":[]})"})
        EXPECT_THROW(ClipFile::Decode(broken), cGameError) << broken;
    auto clip = New<Clip>(ClipFile::Empty());
    clip->Play(5);
    EXPECT_EQ(clip->Frame(), 1);
}

// Frames of silence, 1152 samples each.
Audio::File silence(int frames) {
    constexpr std::size_t FRAME_BYTES = 417;
    std::string mp3, frame = "\xFF\xFB\x90";
    frame.resize(FRAME_BYTES);
    while (frames-- > 0) mp3 += frame;
    return std::make_shared<const std::string>(mp3);
}

TEST(Audio, SilentMusicLastsAsLongAsItWouldSound) {
    App app;
    int ends = 0;
    app.audio->PlayMusic(silence(383), 2, 1, [&] { ++ends; });          // ten seconds, from the second on
    app.time.Advance(7.9);
    EXPECT_EQ(ends, 0);
    app.time.Advance(.2);
    EXPECT_EQ(ends, 1);
    app.audio->PlayMusic(silence(10), 0, 1, [&] { ++ends; });
    app.audio->StopMusic();
    app.time.Advance(5);
    EXPECT_EQ(ends, 1);
}

TEST(Audio, TheMixerTellsWhenMusicEnds) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    auto audio = Audio::Open();
    int ends = 0;
    audio->Play(silence(5));
    audio->PlayMusic(silence(500), 0, 1, [&] { ends += 100; });
    audio->PlayMusic(silence(8), 0, 1, [&] { ++ends; });
    for (int wait = 0; wait < 300 && !ends; ++wait) {
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        audio->Advance(.01);
    }
    EXPECT_EQ(ends, 1);
    auto noSound = std::make_shared<const std::string>("no sound");
    EXPECT_THROW(audio->Play(noSound), cGameError);
    EXPECT_NO_THROW(audio->Play(noSound)) << "reported once";
}

}
