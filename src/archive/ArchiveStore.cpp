// The player's record on the device: loading, checking, saving, announcing; and the snapshot of a running battle.

#include <memory>
#include <optional>
#include <stdexcept>
#include <utility>

#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "archive/SaveUtil.h"
#include "core/PanelPort.h"
#include "core/PlatformPort.h"
#include "core/ProjectSetting.h"
#include "engine/base/Log.h"
#include "engine/base/PackedText.h"
#include "engine/base/Statics.h"
#include "engine/scene/Time.h"
#include "engine/system/Files.h"
#include "engine/system/Http.h"

namespace Vantorel {

namespace {

constexpr const char *RECORD_FILE = "playerdata", *LAST_GOOD_FILE = "playerdata.last", *BATTLE_FILE = "gamedata";

std::unique_ptr<PlayerData> current;
bool isUnsynced = false;
double lastSync = 0;
std::optional<double> lastWarning;  ///< that nothing is saved

/// Saves that wait for the end of `SaveTogether`.
struct HeldSaves {
    bool isAny = false, isNews = false;
};
std::optional<HeldSaves> held;

AT_START = engine::RegisterReset([] {
    current.reset();
    isUnsynced = false;
    lastSync = 0;
    lastWarning.reset();
    held.reset();
    ArchiveUtil::makeGameData = nullptr;
    for (auto* signal : {&ArchiveUtil::onMaxLevelChanged, &ArchiveUtil::onCoinChanged, &ArchiveUtil::onVitalityChanged, &ArchiveUtil::onItemsChanged,
                         &ArchiveUtil::onShopChanged, &ArchiveUtil::onAbilityChanged, &ArchiveUtil::onUnlockBuffsChanged,
                         &ArchiveUtil::onViewedBuffsChanged, &ArchiveUtil::onSigninChanged, &ArchiveUtil::onSaveLocallyChanged,
                         &ArchiveUtil::onCharacterChanged, &ArchiveUtil::onTaskChanged, &ArchiveUtil::onLoginChanged})
        signal->Clear();
    ArchiveUtil::onRecordUpdate.Clear();
});

// The file's last member is a checksum of all before it: the hash misses some flipped bits. Older files have none.
constexpr std::string_view CHECKSUM = ",\"checksum\":";

std::string WithChecksum(std::string text) {
    uint32_t sum = engine::Checksum(text);
    text.pop_back();  // the closing brace
    return text.append(CHECKSUM) + std::to_string(sum) + "}";
}

bool FitsChecksum(std::string_view text) {
    size_t end = text.rfind(CHECKSUM);
    return end == std::string_view::npos || WithChecksum(std::string(text.substr(0, end)) + "}") == text;
}

/// Null, after a line in the log, when the text cannot be trusted.
std::unique_ptr<PlayerData> ReadRecord(const std::string& text) {
    auto read = std::make_unique<PlayerData>();
    std::string problem;
    try {
        engine::ReadJsonText(text, *read, engine::ReadRules::REPLACE, RECORD_FILE);
        if (read->sync_timestamp == 0) problem = "it was never saved";
        else if (!FitsChecksum(text)) problem = "its checksum does not fit";
        else if (!ProjectSetting::Get().offline && read->GetHash() != read->hash) problem = "存档Hash校验失败！";
    } catch (const std::exception& error) {
        problem = error.what();
    }
    if (problem.empty()) return read;
    engine::LogError("the player's record cannot be used: {}", problem);
    return nullptr;
}

/// Every damaged file is kept, under a number of its own.
void SetAside(const char* file) {
    std::string name;
    for (int number = 1; name.empty() || engine::FileExists(engine::FileRoot::Data, name); ++number)
        name = std::string(file) + ".bad" + std::to_string(number);
    if (!engine::MoveFile(file, name)) engine::LogError("{} cannot be set aside", file);
}

std::string TextOf(PlayerData& record) {
    record.RefreshHash();
    return WithChecksum(engine::WriteJsonText(record));
}

/// The record on the device, or else the last one that was read well. Null when there is neither.
std::unique_ptr<PlayerData> LoadRecord() {
    for (const char* file : {RECORD_FILE, LAST_GOOD_FILE}) {
        if (file == LAST_GOOD_FILE) SaveUtil::ForgetDevice();  // what now follows goes on from an older save than the server may have
        if (!engine::FileExists(engine::FileRoot::Data, file)) continue;
        auto text = engine::ReadFile(engine::FileRoot::Data, file);
        // Not damaged: the next start may read it. A new player's record would take its place.
        if (!text) throw std::runtime_error("the player's record cannot be read just now");
        if (auto read = ReadRecord(*text)) {
            if (file == RECORD_FILE && !engine::WriteSafely(LAST_GOOD_FILE, *text)) engine::LogError("the record's copy cannot be written");
            return read;
        }
        SetAside(file);
    }
    return nullptr;
}

/// All that is played now would be lost at the end. Not with each save.
void WarnPlayer() {
    constexpr double PAUSE = 60;
    if (lastWarning && engine::Time::Real() - *lastWarning < PAUSE) return;
    lastWarning = engine::Time::Real();
    PanelPort::Get().OpenFlyHint("not_saved", true, 5);
}

}  // namespace

PlayerData& ArchiveUtil::PlayerData() {
    if (!current) {
        auto read = LoadRecord();
        current = read ? std::move(read) : std::make_unique<Vantorel::PlayerData>();
        GameUtil::GoOnFrom(*current);
        current->Complemented();
        OnPlayerDataLoaded();
    }
    return *current;
}

void ArchiveUtil::SaveLocally(bool refreshSync) {
    if (held) {
        held->isAny = true;
        held->isNews |= refreshSync;
        return;
    }
    Vantorel::PlayerData& record = PlayerData();
    if (refreshSync) {
        record.sync_timestamp = std::max(GameUtil::GetUtcSecondTimestamp(), 1);  // 0 would mean: never saved
        record.metaData.history.Count(SaveUtil::Device());
    }
    if (!engine::WriteSafely(RECORD_FILE, TextOf(record))) {
        engine::LogError("the player's record cannot be written");
        WarnPlayer();
    }
    isUnsynced = true;
    OnSaved(refreshSync);
}

void ArchiveUtil::SaveTogether(const std::function<void()>& changes) {
    if (held) return changes();
    held.emplace();
    try {
        changes();
    } catch (...) {
        held.reset();
        throw;
    }
    const HeldSaves wanted = *std::exchange(held, std::nullopt);
    if (wanted.isAny) SaveLocally(wanted.isNews);
}

void ArchiveUtil::OnTimeTold() {
    if (current) current->Complemented();
}

void ArchiveUtil::SyncToDisk(DiskSync when) {
    constexpr double SHORTEST_PAUSE = 1;
    if (!isUnsynced || (when == DiskSync::WhenDue && engine::Time::Real() - lastSync < SHORTEST_PAUSE)) return;
    isUnsynced = false;
    lastSync = engine::Time::Real();
    engine::SyncFile(RECORD_FILE);
}

// --- Records of other accounts ---

static std::string KeptFile(const char* file, const std::string& account) { return std::string(file) + ".of." + engine::EscapeUrl(account); }

void ArchiveUtil::KeepFor(const std::string& account) {
    if (PlayerData().sync_timestamp == 0) return;  // never saved
    // A disk without room for it has none for the record that comes, either: then the old file stays.
    if (!engine::WriteSafely(KeptFile(RECORD_FILE, account), TextOf(PlayerData()), engine::Sync::Yes))
        engine::LogError("the last account's record cannot be kept");
}

std::unique_ptr<Vantorel::PlayerData> ArchiveUtil::KeptFor(const std::string& account) {
    auto text = engine::ReadFile(engine::FileRoot::Data, KeptFile(RECORD_FILE, account));
    auto kept = text ? ReadRecord(*text) : nullptr;
    if (kept) kept->Complemented();
    return kept;
}

void ArchiveUtil::ForgetKept(const std::string& account) {
    std::string file = KeptFile(RECORD_FILE, account);
    if (engine::FileExists(engine::FileRoot::Data, file) && !engine::DeleteFile(file)) engine::LogError("{} cannot be deleted", file);
}

void ArchiveUtil::CharacterChanged() {
    SaveLocally(true);
    onCharacterChanged();
}

void ArchiveUtil::TaskChanged() {
    SaveLocally(true);
    onTaskChanged();
}

void ArchiveUtil::OnSaveChanged() {
    for (auto* signal : {&onMaxLevelChanged, &onCoinChanged, &onVitalityChanged, &onItemsChanged, &onShopChanged, &onUnlockBuffsChanged,
                         &onViewedBuffsChanged, &onSigninChanged, &onAbilityChanged, &onCharacterChanged, &onLoginChanged})
        (*signal)();
}

void ArchiveUtil::Reset() {
    PlayerData().Reset();
    OnSaveChanged();
    SaveLocally(true);
}

void ArchiveUtil::Unlock() {
    PlayerData().UnlockAll();
    OnSaveChanged();
    SaveLocally(true);
}

void ArchiveUtil::SaveGameData() {
    if (makeGameData && !engine::WriteSafely(BATTLE_FILE, makeGameData())) engine::LogError("the battle cannot be written");
}

std::optional<std::string> ArchiveUtil::LoadGameData() { return engine::ReadFile(engine::FileRoot::Data, BATTLE_FILE); }

void ArchiveUtil::ClearGameData() {
    if (engine::FileExists(engine::FileRoot::Data, BATTLE_FILE) && !engine::DeleteFile(BATTLE_FILE))
        engine::LogError("the battle's snapshot cannot be deleted");
}

void ArchiveUtil::HandOverBattle(const std::string& from, const std::string& to) {
    auto move = [](const std::string& file, const std::string& place) {
        if (engine::FileExists(engine::FileRoot::Data, file) && !engine::MoveFile(file, place)) engine::LogError("{} cannot become {}", file, place);
    };
    move(BATTLE_FILE, KeptFile(BATTLE_FILE, from));
    move(KeptFile(BATTLE_FILE, to), BATTLE_FILE);
}

}  // namespace Vantorel
