// The player's record on the server: uploads, the choice between two copies, login days.

#include <nlohmann/json.hpp>
#include <optional>

#include "archive/ArchiveUtil.h"
#include "archive/EventRecord.h"
#include "archive/GameUtil.h"
#include "archive/PanelInfos.h"
#include "archive/SaveUtil.h"
#include "core/Constants.h"
#include "core/PlatformPort.h"
#include "engine/base/Log.h"
#include "engine/base/Statics.h"
#include "engine/scene/Time.h"
#include "engine/system/Files.h"
#include "engine/system/Probe.h"

namespace Vantorel {

namespace {

/// How the record on this device stands to the account's copy on the server.
struct Sync {
    enum class Account {
        None,      ///< nobody is logged in
        Asked,     ///< whether the server has another copy is not known yet
        Choosing,  ///< it has one, and the player chooses between the two
        Settled,   ///< this record is the account's own
    } account = Account::None;
    engine::Json owner;  ///< whose record this is, as it signs uploads; null while that is not settled
    int login = 0;       ///< counts logins: an answer to an earlier one is void

    bool isNews = false;  ///< saved since the last frame
    int saves = 0;        ///< so many saves have been written,
    int uploaded = 0;     ///< the server has this one,
    int asked = 0;        ///< and this one was the last when its copy was asked for

    /// One at a time, so that none overtakes another.
    enum class Request { None, Question, Upload } open = Request::None;
    double nextTry = 0;  ///< in real seconds

    /// A request has ended. Unless it was good, the next one waits.
    void End(bool isGood) {
        constexpr double PAUSE = 10;
        open = Request::None;
        nextTry = isGood ? 0 : engine::Time::Real() + PAUSE;
    }
} sync;
const bool registered = engine::RegisterReset([] { sync = {}; });
const bool probe = engine::RegisterProbe("copy", [] {  // on the server
    return sync.account != Sync::Account::Settled ? "unknown" : sync.uploaded == sync.saves ? "same" : "old";
});

bool UsesServer() { return HttpConst::HasServer() && !ProjectSetting::Get().offline; }

/// From now on this record is the account's, and goes up.
void Settle() {
    sync.account = Sync::Account::Settled;
    sync.owner = ArchiveUtil::GetBaseMessage();
    SaveUtil::SetString(SaveConst::keyLastPid, PlatformPort::Get().Pid());
}

/// The account's copy; nothing when it has none. Throws at everything else: an error page must not pass for a new player.
std::optional<PlayerData> ReadServerCopy(const std::string& text) {
    constexpr const char* SOURCE = "the server's record";
    engine::Json reply = engine::ParseJson(text, SOURCE);
    if (reply == engine::Json{{"result", 0}, {"no_record", true}}) return {};
    if (!reply.is_object() || reply.value("result", 0) != 1) throw engine::DataError(SOURCE, "", "neither a record nor \"no_record\"");
    PlayerData theirs;
    theirs.LoadFromJson(reply);
    if (theirs.sync_timestamp <= 0) throw engine::DataError(SOURCE, "sync_timestamp", "it was never saved");
    return theirs;
}

void AskServer(std::function<void(PlayerData)> answer) {
    sync.open = Sync::Request::Question;
    sync.asked = sync.saves;
    auto hear = [answer = std::move(answer), login = sync.login](const std::string* text) {
        if (login != sync.login) return;
        sync.End(false);
        if (!text) return;
        try {
            std::optional<PlayerData> theirs = ReadServerCopy(*text);
            sync.End(true);
            if (theirs) return answer(std::move(*theirs));
            Settle();
            sync.uploaded = -1;  // ours goes up
        } catch (const std::exception& problem) {
            engine::LogError("Reload PlayerData Error: {}", problem.what());
        }
    };
    PlatformPort::Get().QueryPlayerData(
        engine::JsonText(ArchiveUtil::GetBaseMessage()), [hear](const std::string& text) { hear(&text); }, [hear] { hear(nullptr); });
}

/// The next step towards two equal copies.
void TalkToServer() {
    if (!UsesServer() || sync.open != Sync::Request::None || engine::Time::Real() < sync.nextTry) return;
    if (sync.account == Sync::Account::Choosing && !PanelPort::Get().HasUIIns("CheckBox")) {  // its scene went, and with it the question
        sync.account = Sync::Account::Asked;
        sync.asked = -1;
    }
    // What the last account has saved goes up before another one's record takes its place.
    bool isAhead = sync.uploaded != sync.saves && ArchiveUtil::PlayerData().sync_timestamp != 0;
    if (isAhead && !sync.owner.is_null()) return ArchiveUtil::SaveOnServer();
    if (sync.account != Sync::Account::Asked || sync.asked == sync.saves) return;
    bool isOthers = SaveUtil::HasKey(SaveConst::keyLastPid) && SaveUtil::GetString(SaveConst::keyLastPid) != PlatformPort::Get().Pid();
    if (isOthers) ArchiveUtil::ReloadPlayerData();
    else ArchiveUtil::CheckPlayerData();
}

}  // namespace

engine::Json ArchiveUtil::GetBaseMessage() {
    return {{"aid", std::to_string(PlatformPort::Get().Aid())},
            {"username", PlatformPort::Get().Username()},
            {"server_id", HttpConst::GetServerId()}};
}

void ArchiveUtil::OnSaved() {
    sync.isNews = true;
    ++sync.saves;
}

void ArchiveUtil::CheckSave() {
    TalkToServer();
    if (std::exchange(sync.isNews, false)) onSaveLocallyChanged();
}

void ArchiveUtil::SaveOnServer() {
    engine::Json body = sync.owner;
    body.update(PlayerData().ToJson());
    std::string text = engine::JsonText(body);
    engine::LogDebug("uploading the record, {} bytes", text.size());
    sync.open = Sync::Request::Upload;
    PlatformPort::Get().UpdatePlayerData(
        std::move(text),
        [save = sync.saves](const std::string& text) {
            sync.End(false);
            engine::Json reply = engine::ParseJson(text, "the server's answer to an upload");
            if (!reply.is_object() || !reply.contains("result")) return;
            bool isKept = reply["result"] == 1;
            sync.End(isKept);
            if (isKept) sync.uploaded = save;
            else if (sync.account != Sync::Account::Settled) sync.owner = nullptr;  // the last account's: there is no place for it
        },
        [] { sync.End(false); });
}

void ArchiveUtil::OnLoginFinished() {
    if (UsesServer()) {
        ++sync.login;
        sync.account = Sync::Account::Asked;
        sync.asked = -1;
        if (sync.open != Sync::Request::Upload) sync.End(true);  // nobody needs the answer to an earlier question
        TalkToServer();
    }
    OnPlayerDataLoaded();
}

void ArchiveUtil::CheckPlayerData() {
    AskServer([](Vantorel::PlayerData theirs) {
        if (!engine::FileExists(engine::FileRoot::Data, "playerdata")) {
            Settle();
            return ReplaceLocalSaving(std::move(theirs));
        }
        if (theirs.sync_timestamp == PlayerData().sync_timestamp) {
            sync.uploaded = sync.saves;
            return Settle();
        }
        auto choice = std::make_shared<CheckBoxInfo>();
        choice->content = Language::GetTextByKey("SAVE_ERROR");
        choice->confirmText = Language::GetTextByKey(Language::Yes);
        choice->cancelText = Language::GetTextByKey(Language::No);
        choice->onConfirm = [theirs = std::move(theirs), login = sync.login] {
            if (login != sync.login) return;
            Settle();
            ReplaceLocalSaving(theirs);
        };
        choice->onCancel = [login = sync.login] {
            if (login != sync.login) return;
            Settle();
            sync.uploaded = -1;  // ours goes up
        };
        if (PanelPort::Get().OpenUI("CheckBox", std::move(choice))) {
            sync.account = Sync::Account::Choosing;
        } else {  // a battle runs: the question waits for the home
            sync.End(false);
            sync.asked = -1;
        }
    });
}

void ArchiveUtil::ReloadPlayerData() {
    AskServer([](Vantorel::PlayerData theirs) {
        Settle();
        ReplaceLocalSaving(std::move(theirs));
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
