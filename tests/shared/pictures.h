// Compares what was drawn with a picture that somebody has looked at.
#pragma once
#include "Bitmap.h"
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

// The reference lies beside the tests as pictures/NAME.png. What was drawn goes to build/pictures/NAME.png: look at it,
// and copy it over the reference if it is as it should be. Edges of letters may differ a little between machines.
inline void expectLooksLike(const ui::Bitmap& drawn, const std::string& room, const std::string& name) {
    std::filesystem::create_directories(BUILD_DIR "/pictures");
    std::string drawnPath = BUILD_DIR "/pictures/" + name + ".png", path = SOURCE_DIR "/tests/" + room + "/pictures/" + name + ".png";
    drawn.SavePng(drawnPath);
    std::ifstream file(path, std::ios::binary);
    ASSERT_TRUE(file) << "Look at " << drawnPath << ", then copy it to " << path;
    std::string bytes(std::istreambuf_iterator<char>(file), {});
    auto reference = ui::Bitmap::Decode(std::as_bytes(std::span(bytes)));
    ASSERT_TRUE(reference->w == drawn.w && reference->h == drawn.h) << drawnPath << " has another size than " << path;

    constexpr int VISIBLE = 40;                         // of 255
    int different = 0, pixels = drawn.w * drawn.h;
    for (int i = 0; i < pixels; ++i) {
        auto differs = [&](int shift) { return std::abs(int(drawn.Read()[i] >> shift & 255) - int(reference->Read()[i] >> shift & 255)) > VISIBLE; };
        different += differs(0) || differs(8) || differs(16) || differs(24);
    }
    EXPECT_LT(different, pixels / 1000) << "pixels of " << drawnPath << " differ from " << path;
}
