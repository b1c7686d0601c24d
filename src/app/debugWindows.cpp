#include "debugWindows.h"
#include "cConstants.h"
#include "cQuorvansLog.h"
#include "cUtils.h"
#include "frame/cDebugWindow.h"
#include "frame/shortcuts.h"
#include "smartfox/cConnectionMgr.h"

static std::string kilobytes(std::size_t bytes) {
    std::array<char, 32> text{};
    std::snprintf(text.data(), text.size(), "%.3f KB", double(bytes) / 1024);
    return text.data();
}

static std::string connectionTitle() {
    const cSfsConnection& connection = server().Connection;
    const char* state = "Disconnected";
    switch (connection.State()) {
    case eConnectionState::CONNECTED: state = "Connected"; break;
    case eConnectionState::LOGGED_IN: state = "Logged In"; break;
    case eConnectionState::IN_ROOM: state = "In Room"; break;
    default: break;
    }
    const auto [sent, received] = connection.Traffic();
    return "Smart Fox Debug - " + std::string(state) + " [Out: " + kilobytes(sent) + ", In: " + kilobytes(received) + "]";
}

static void openConnectionWindow(ui::Node& layer) {
    auto window = layer.Add(ui::New<cDebugWindow>(400, 150, "Smart Fox Debug - Disconnected"));
    window->x = 75;
    cSfsConnection::OnLogCB = [weak = ui::Weak(window.get())](const std::string& line) {
        if (const auto shown = weak.Get()) shown->AddText(GetIsoFormattedDate(std::time(nullptr)) + " INFO: " + line);
    };
    timer().Every(window.get(), 1, [window = window.get()] {
        if (cGlobals::ConnectionMgr) window->SetTitle(connectionTitle());
    });
}

static void openOpponentWindow(ui::Node& layer) {
    auto window = layer.Add(ui::New<cDebugWindow>(Scale(800), Scale(300), "Quorvans"));
    window->Minimise(true);
    cGlobals::QuorvansLog->OnAiInfoCB = [weak = ui::Weak(window.get())](const std::string& line) {
        if (const auto shown = weak.Get()) shown->AddText(line);
    };
}

void openDebugWindows(ui::Node& layer) {
    if (cConstants::SHOW_AI_DEBUG_WINDOW) openOpponentWindow(layer);
    if (cConstants::SHOW_SMARTFOX_DEBUG_WINDOW) openConnectionWindow(layer);
}
