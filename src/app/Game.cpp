#include "app/Game.h"

#include <fcntl.h>
#include <sys/file.h>

#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <stdexcept>

#include "app/publisher/Publisher.h"
#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "archive/SaveUtil.h"
#include "archive/SceneController.h"
#include "archive/tables/Tables.h"
#include "battle/levels/AutoPlay.h"
#include "core/HttpConst.h"
#include "core/PanelPort.h"
#include "core/ProjectSetting.h"
#include "engine/scene/Scene.h"
#include "panels/GUIConst.h"
#include "panels/meta/MainPanel.h"
#include "platform/PlatformClient.h"

namespace Vantorel {

namespace fs = std::filesystem;

engine::EngineSettings GameSettings(const std::string& dataFolder) {
    engine::EngineSettings settings;
    settings.contentFolder = fs::canonical("/proc/self/exe").parent_path() / "content";
    settings.slimmest = 9.0f / 21;
    settings.widest = 3.0f / 4;
    settings.frame = {14 / 255.0f, 18 / 255.0f, 56 / 255.0f, 1};  // dark blue, beside the game's picture if the window is wider or slimmer
    settings.dataFolder = dataFolder;
    if (dataFolder.empty()) {
        const char* data = std::getenv("XDG_DATA_HOME");
        const char* home = std::getenv("HOME");
        settings.dataFolder = (data && *data ? fs::path(data) : fs::path(home ? home : ".") / ".local/share") / "vantorel";
    }
    return settings;
}

void ClaimData(const std::string& dataFolder) {
    std::error_code problem;  // ignored: if no lock can be written, no player record can be written either
    fs::create_directories(dataFolder, problem);
    int file = open((dataFolder + "/lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (file >= 0 && flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK)
        throw std::runtime_error("the game is already open in another window");
}

bool SelectMode(std::string_view name) {
    if (name == "endless") ProjectSetting::Get().gameMode = MainPanel::mode = GameMode::EndlessMode;
    else if (name == "generated") ProjectSetting::Get().generatedLevels = true;
    else return false;
    return true;
}

bool OpenPanel(std::string_view id) {
    if (!GUIConst::OpensByLink(id)) return false;
    PanelPort::Get().GoToPanel(id);
    return true;
}

void StartGame(const PlayerHome& home) {
    static PlatformClient services;
    HttpConst::ip = home.server;
    InstallPublisher(home.account);
    PlatformPort::Install(&services);
    // Without a server, the time comes from this device.
    if (!HttpConst::HasServer()) GameUtil::SetServerTime(GameUtil::GetUnsafeUtcSecondTimestamp());
    Tb::LoadAll();
    ArchiveUtil::PlayerData();
    engine::LoadScene(0);
    static_cast<void>(Tb::buffTb()), static_cast<void>(Tb::chipTb());  // decodes them before the first frame
}

void PlayByItself(const std::string& level, const std::string& plan) {
    auto place = SceneController::FindLevel(level.empty() ? "MainLine_1_1" : level);
    if (!place) throw std::runtime_error("there is no level " + level);
    SaveUtil::OnAgreePrivacy();  // nobody would press the button, and while the terms are open, a defeat never ends
    AutoTestGame::SelectLevel(place->first, place->second);
    if (!plan.empty()) AutoTestGame::ReadExcel(plan);
    AutoTestGame::isAuto = true;
}

}  // namespace Vantorel
