// The player's record on the server: uploads, the choice between two copies, login days.

#include <nlohmann/json.hpp>

#include "archive/ArchiveState.h"
#include "archive/ArchiveUtil.h"
#include "archive/EventRecord.h"
#include "archive/GameUtil.h"
#include "archive/PanelInfos.h"
#include "archive/SaveUtil.h"
#include "core/Constants.h"
#include "core/PlatformPort.h"
#include "engine/base/Log.h"
#include "engine/system/Files.h"

namespace Vantorel {

engine::Json ArchiveUtil::GetBaseMessage() {
    return {{"aid", std::to_string(PlatformPort::Get().Aid())},
            {"username", PlatformPort::Get().Username()},
            {"server_id", HttpConst::GetServerId()}};
}

void ArchiveUtil::CheckSave() {
    if (!archiveState.modified) return;
    if (std::exchange(archiveState.hasSavedSinceQuery, false)) {  // a question may have been lost
        if (archiveState.openQuery == ArchiveState::Query::Compare) CheckPlayerData();
        else if (archiveState.openQuery == ArchiveState::Query::Reload) ReloadPlayerData();
    }
    if (!ProjectSetting::Get().offline && !archiveState.mayUpload) return;
    SaveOnServer();
    onSaveLocallyChanged();
}

void ArchiveUtil::SaveOnServer() {
    archiveState.modified = false;
    if (ProjectSetting::Get().offline) return;
    engine::Json body = GetBaseMessage();
    body.update(PlayerData().ToJson());
    std::string text = engine::JsonText(body);
    engine::LogInfo("uploading the record, {} bytes", text.size());
    PlatformPort::Get().UpdatePlayerData(std::move(text), [](std::string reply) { engine::LogInfo("{}", reply); });
}

namespace {

/// One query of this login is dealt with: from now on the account is this device's, and its record may be uploaded.
void AllowUploads() {
    archiveState.openQuery = ArchiveState::Query::None;
    archiveState.mayUpload = true;
    SaveUtil::SetString(SaveConst::keyLastPid, PlatformPort::Get().Pid());
}

void AskServer(ArchiveState::Query query, std::function<void(const engine::Json&)> answer) {
    if (ProjectSetting::Get().offline) return;
    archiveState.openQuery = query;
    archiveState.hasSavedSinceQuery = false;
    PlatformPort::Get().QueryPlayerData(engine::JsonText(ArchiveUtil::GetBaseMessage()), [answer, login = archiveState.login](std::string text) {
        if (login != archiveState.login || archiveState.openQuery == ArchiveState::Query::None) return;  // an old account's, or answered twice
        engine::LogInfo("the server's record, {} bytes", text.size());
        engine::Json reply = engine::ParseJson(text, "the server's reply");
        if (!reply.is_object() || reply.value("result", 0) != 1) return AllowUploads();  // no record there
        answer(reply);
    });
}

}  // namespace

void ArchiveUtil::OnLoginFinished() {
    ++archiveState.login;
    archiveState.mayUpload = false;
    archiveState.openQuery = ArchiveState::Query::None;
    if (ProjectSetting::Get().offline) SaveUtil::SetString(SaveConst::keyLastPid, PlatformPort::Get().Pid());  // nothing to ask
    bool isOtherAccount = SaveUtil::HasKey(SaveConst::keyLastPid) && SaveUtil::GetString(SaveConst::keyLastPid) != PlatformPort::Get().Pid();
    if (isOtherAccount) ReloadPlayerData();
    else CheckPlayerData();
    OnPlayerDataLoaded();
}

void ArchiveUtil::CheckPlayerData() {
    AskServer(ArchiveState::Query::Compare, [](const engine::Json& reply) {
        Vantorel::PlayerData theirs;
        theirs.LoadFromJson(reply);
        if (!engine::FileExists(engine::FileRoot::Data, "playerdata")) {
            AllowUploads();
            return ReplaceLocalSaving(std::move(theirs));
        }
        if (theirs.sync_timestamp == PlayerData().sync_timestamp) return AllowUploads();

        if (PanelPort::Get().HasUIIns("CheckBox")) return;  // the player is choosing already
        auto choice = std::make_shared<CheckBoxInfo>();
        choice->content = Language::GetTextByKey("SAVE_ERROR");
        choice->confirmText = Language::GetTextByKey(Language::Yes);
        choice->cancelText = Language::GetTextByKey(Language::No);
        choice->onConfirm = [theirs = std::move(theirs), login = archiveState.login] {
            if (login != archiveState.login) return;
            AllowUploads();
            ReplaceLocalSaving(theirs);
        };
        choice->onCancel = [login = archiveState.login] {
            if (login != archiveState.login) return;
            AllowUploads();
            SaveOnServer();
        };
        static_cast<void>(PanelPort::Get().OpenUI("CheckBox", std::move(choice)));  // asked again at the next save
    });
}

void ArchiveUtil::ReloadPlayerData() {
    AskServer(ArchiveState::Query::Reload, [](const engine::Json& reply) {
        try {
            Vantorel::PlayerData theirs;
            theirs.LoadFromJson(reply);
            AllowUploads();
            ReplaceLocalSaving(std::move(theirs));
        } catch (const std::exception& problem) {
            engine::LogError("Reload PlayerData Error: {}", problem.what());
        }
    });
}

void ArchiveUtil::ReplaceLocalSaving(Vantorel::PlayerData newData) {
    PlayerData() = std::move(newData);
    PlayerData().Complemented();
    OnSaveChanged();
    SaveLocally(true);
    OnPlayerDataLoaded();
    PanelPort::Get().Tell("TabPanel", PanelRequest::SwitchToHome);
}

void ArchiveUtil::OnPlayerDataLoaded() {
    if (PlatformPort::Get().HasLogin()) OnLogin();
}

void ArchiveUtil::OnLogin() {
    Record().CheckRefresh();  // or the login would count for the day that has just ended
    Vantorel::PlayerData& record = PlayerData();
    int now = GameUtil::GetUtcSecondTimestamp();
    int days = GameUtil::BetweenDays(record.lastLoginTimestamp, now);
    if (days >= 1) {
        record.continuousLoginDays = days == 1 ? record.continuousLoginDays + 1 : 1;
        ++record.totalLoginDays;
        EventRecord::OnDailyLogin();
    }
    record.lastLoginTimestamp = now;
    onLoginChanged();
}

}  // namespace Vantorel
