// The player's record on the device: loading, checking, saving, announcing; and the snapshot of a running battle.

#include <memory>

#include "archive/ArchiveState.h"
#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "core/Constants.h"
#include "core/PlatformPort.h"
#include "engine/base/Log.h"
#include "engine/base/Statics.h"
#include "engine/scene/Time.h"
#include "engine/system/Files.h"

namespace Vantorel {

namespace {

constexpr const char *RECORD_FILE = "playerdata", *BROKEN_FILE = "playerdata.bad", *BATTLE_FILE = "gamedata";

std::unique_ptr<PlayerData> current;
bool isUnsynced = false;
double lastSync = 0;

const bool registered = engine::RegisterReset([] {
    current.reset();
    isUnsynced = false;
    lastSync = 0;
    archiveState = {};
    ArchiveUtil::makeGameData = nullptr;
    for (auto* signal : {&ArchiveUtil::onMaxLevelChanged, &ArchiveUtil::onCoinChanged, &ArchiveUtil::onVitalityChanged, &ArchiveUtil::onItemsChanged,
                         &ArchiveUtil::onShopChanged, &ArchiveUtil::onAbilityChanged, &ArchiveUtil::onUnlockBuffsChanged,
                         &ArchiveUtil::onViewedBuffsChanged, &ArchiveUtil::onSigninChanged, &ArchiveUtil::onSaveLocallyChanged,
                         &ArchiveUtil::onCharacterChanged, &ArchiveUtil::onTaskChanged, &ArchiveUtil::onLoginChanged})
        signal->Clear();
    ArchiveUtil::onRecordUpdate.Clear();
});

/// The record in the file; null when there is none that can be trusted. Such a file is set aside, not deleted.
std::unique_ptr<PlayerData> ReadRecord() {
    if (!engine::FileExists(engine::FileRoot::Data, RECORD_FILE)) return nullptr;
    auto read = std::make_unique<PlayerData>();
    std::string problem;
    try {
        engine::ReadJsonText(engine::ReadFile(engine::FileRoot::Data, RECORD_FILE).value_or(""), *read, engine::ReadRules::REPLACE, RECORD_FILE);
        if (read->sync_timestamp == 0) problem = "it was never saved";
        else if (!ProjectSetting::Get().offline && read->GetHash() != read->hash) problem = "存档Hash校验失败！";
    } catch (const std::exception& error) {
        problem = error.what();
    }
    if (problem.empty()) return read;
    engine::LogError("the player's record cannot be used: {}", problem);
    if (!engine::MoveFile(RECORD_FILE, BROKEN_FILE)) engine::LogError("{} cannot be set aside", RECORD_FILE);
    return nullptr;
}

}  // namespace

ArchiveState archiveState;

PlayerData& ArchiveUtil::PlayerData() {
    if (!current) {
        // The clock goes on from the record's last save, and new records carry the clock's time: it starts at 0 until the file is read.
        GameUtil::StartClock(0);
        current = std::make_unique<Vantorel::PlayerData>();
        if (auto read = ReadRecord()) current = std::move(read);
        GameUtil::StartClock(current->sync_timestamp);
        current->Complemented();
        OnPlayerDataLoaded();
    }
    return *current;
}

void ArchiveUtil::SaveLocally(bool refreshSync) {
    Vantorel::PlayerData& record = PlayerData();
    if (refreshSync) record.sync_timestamp = std::max(GameUtil::GetUtcSecondTimestamp(), 1);  // 0 would mean: never saved
    record.RefreshHash();
    if (!engine::WriteSafely(RECORD_FILE, engine::WriteJsonText(record))) engine::LogError("the player's record cannot be written");
    isUnsynced = true;
    archiveState.modified = archiveState.hasSavedSinceQuery = true;
}

void ArchiveUtil::SyncToDisk(DiskSync when) {
    constexpr double SHORTEST_PAUSE = 1;
    if (!isUnsynced || (when == DiskSync::WhenDue && engine::Time::Real() - lastSync < SHORTEST_PAUSE)) return;
    isUnsynced = false;
    lastSync = engine::Time::Real();
    engine::SyncFile(RECORD_FILE);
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

}  // namespace Vantorel
