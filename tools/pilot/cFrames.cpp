#include "cFrames.h"
#include "frame/cPopupMgr.h"
#include "frame/cSceneMgr.h"
#include <algorithm>
#include <ctime>
#include <fstream>
#include <iomanip>
#include <iostream>

static double processorTime() {                         // of this thread, in milliseconds
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

static std::string shownScreen() {
    if (const auto& popup = cPopupMgr::GetInstance().CurrentPopup()) return std::string(popup->ClassName());
    const auto scene = cSceneMgr::GetInstance().CurrentScene();
    return scene ? std::string(scene->ClassName()) : "start";
}

void cFrames::Turn(ui::App& app, double seconds) {
    constexpr int OPENING = int(ui::Scheduler::STEPS_A_SECOND) / 2;
    const double before = processorTime();
    app.Turn(seconds);
    app.Screen();
    const double taken = processorTime() - before;
    if (const std::string shown = shownScreen(); shown != mShown) mShown = shown, mFramesShown = 0;
    cScreen& screen = mScreens[mShown];
    (mFramesShown++ < OPENING ? screen.Opening : screen.Later).push_back(taken);
}

void cFrames::Print() const {
    const auto slowest = [](const std::vector<double>& frames) { return frames.empty() ? 0. : std::ranges::max(frames); };
    std::vector<std::pair<std::string, cScreen>> screens(mScreens.begin(), mScreens.end());
    std::ranges::sort(screens, std::greater(), [&](const auto& entry) { return std::max(slowest(entry.second.Opening), slowest(entry.second.Later)); });
    std::cout << std::fixed << std::setprecision(1) << "Slowest frame in ms: opening, later" << std::endl;
    for (const auto& [name, screen] : screens) std::cout << name << ' ' << slowest(screen.Opening) << ' ' << slowest(screen.Later) << std::endl;
    std::ifstream status("/proc/self/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("VmHWM") || line.starts_with("VmRSS")) std::cout << line << std::endl;
}
