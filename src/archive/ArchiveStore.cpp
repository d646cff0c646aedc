// The functions of `ArchiveUtil` for the files on this device: they load, check and save the player record, and the state of an unfinished battle.

#include <chrono>
#include <future>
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
std::optional<double> unsyncedSince;  ///< real time of the first save that may not be on the disk yet, see `SyncToDisk`
std::future<void> syncing;  ///< the last sync. It has a thread of its own, because downloads can keep the workers busy for long
std::optional<double> lastWarning;  ///< real time when the player was last told that saving fails

/// The saves that were requested during `SaveTogether`.
struct HeldSaves {
    bool isAny = false, isNews = false;
};
std::optional<HeldSaves> held;

AT_START = engine::RegisterReset([] {
    current.reset();
    unsyncedSince.reset();
    syncing = {};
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

// The last member of the file is a checksum of everything before it. The record's own hash doesn't find every flipped bit. Files of older
// versions have no checksum.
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

/// Returns the record that a text contains; null, with an error in the log, if the text is damaged or was altered.
std::unique_ptr<PlayerData> ReadRecord(const std::string& text) {
    auto read = std::make_unique<PlayerData>();
    const bool mayBeEdited = ProjectSetting::Get().offline;
    std::string problem;
    try {
        engine::ReadJsonText(text, *read, engine::ReadRules::REPLACE, RECORD_FILE);
        if (read->sync_timestamp == 0) problem = "it was never saved";
        else if (!mayBeEdited && !FitsChecksum(text)) problem = "its checksum does not fit";
        else if (!mayBeEdited && read->GetHash() != read->hash) problem = "存档Hash校验失败！";
    } catch (const std::exception& error) {
        problem = error.what();
    }
    if (problem.empty()) return read;
    engine::LogError("the player record cannot be used: {}", problem);
    return nullptr;
}

/// Renames a damaged file to "<file>.bad1", "<file>.bad2" and so on, so that it is kept but not read again.
void SetAside(const char* file) {
    std::string name;
    for (int number = 1; name.empty() || engine::FileExists(engine::FileRoot::Data, name); ++number)
        name = std::string(file) + ".bad" + std::to_string(number);
    if (!engine::MoveFile(file, name)) engine::LogError("the broken file {} cannot be renamed", file);
}

std::string TextOf(PlayerData& record) {
    record.RefreshHash();
    return WithChecksum(engine::WriteJsonText(record));
}

/// Returns the saved record. If its file is missing or damaged, returns the copy that was made when a record was last loaded. Null if there is
/// neither.
std::unique_ptr<PlayerData> LoadRecord() {
    for (const char* file : {RECORD_FILE, LAST_GOOD_FILE}) {
        if (file == LAST_GOOD_FILE) SaveUtil::ForgetDevice();  // the server may have later saves under the old name
        if (!engine::FileExists(engine::FileRoot::Data, file)) continue;
        auto text = engine::ReadFile(engine::FileRoot::Data, file);
        // The file may be intact, and readable at the next start. Without this exception, the record of a new player would overwrite it.
        if (!text) throw std::runtime_error("the player record exists, but cannot be read now");
        if (auto read = ReadRecord(*text)) {
            if (file == RECORD_FILE && !engine::WriteSafely(LAST_GOOD_FILE, *text))
                engine::LogError("the backup of the player record cannot be written");
            return read;
        }
        SetAside(file);
    }
    return nullptr;
}

/// Tells the player that saving fails and his progress will be lost; at most once a minute.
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
        engine::LogError("the player record cannot be written");
        WarnPlayer();
    }
    if (!unsyncedSince) unsyncedSince = engine::Time::Real();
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
    if (when == DiskSync::Now) {
        if (std::exchange(unsyncedSince, std::nullopt)) engine::SyncFile(RECORD_FILE);
        if (syncing.valid()) syncing.wait();
        return;
    }
    constexpr double DELAY = 0.5;  // several saves often follow each other, and one that comes during a sync would wait for the disk
    const bool isRunning = syncing.valid() && syncing.wait_for(std::chrono::seconds(0)) == std::future_status::timeout;
    if (isRunning || !unsyncedSince || engine::Time::Real() - *unsyncedSince < DELAY) return;
    unsyncedSince.reset();
    syncing = std::async([] { engine::SyncFile(RECORD_FILE); });  // if the system has no thread left, `Now` does the work
}

// --- Records of other accounts ---

static std::string KeptFile(const char* file, const std::string& account) { return std::string(file) + ".of." + engine::EscapeUrl(account); }

void ArchiveUtil::KeepFor(const std::string& account) {
    if (PlayerData().sync_timestamp == 0) return;  // never saved
    // If this fails because the disk is full, saving the next account's record fails, too, and the old file stays in place.
    if (!engine::WriteSafely(KeptFile(RECORD_FILE, account), TextOf(PlayerData()), engine::Sync::Yes))
        engine::LogError("the player record of the previous account cannot be kept");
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
    // The character comes first, as its powers count as unlocked buffs.
    for (auto* signal : {&onCharacterChanged, &onMaxLevelChanged, &onCoinChanged, &onVitalityChanged, &onItemsChanged, &onShopChanged,
                         &onUnlockBuffsChanged, &onViewedBuffsChanged, &onSigninChanged, &onAbilityChanged, &onLoginChanged})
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
    if (makeGameData && !engine::WriteSafely(BATTLE_FILE, makeGameData())) engine::LogError("the battle cannot be saved");
}

std::optional<std::string> ArchiveUtil::LoadGameData() { return engine::ReadFile(engine::FileRoot::Data, BATTLE_FILE); }

void ArchiveUtil::ClearGameData() {
    if (engine::FileExists(engine::FileRoot::Data, BATTLE_FILE) && !engine::DeleteFile(BATTLE_FILE))
        engine::LogError("the saved battle cannot be deleted");
}

void ArchiveUtil::HandOverBattle(const std::string& from, const std::string& to) {
    auto move = [](const std::string& file, const std::string& place) {
        if (engine::FileExists(engine::FileRoot::Data, file) && !engine::MoveFile(file, place))
            engine::LogError("{} cannot be renamed to {}", file, place);
    };
    move(BATTLE_FILE, KeptFile(BATTLE_FILE, from));
    move(KeptFile(BATTLE_FILE, to), BATTLE_FILE);
}

}  // namespace Vantorel
