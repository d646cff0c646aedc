// The functions of `ArchiveUtil` for the server: they upload the player record, read the account's copy, choose between the two, and count login
// days.
//
// The sequence: after a login or a return the account's state is `Asked`. `TalkToServer`, called in every frame, then requests the server's copy.
// The comparison with it ends with `Settled`, immediately or after the player's choice. Only then are saves uploaded for this account.

#include <nlohmann/json.hpp>
#include <optional>

#include "archive/ArchiveUtil.h"
#include "archive/EventRecord.h"
#include "archive/GameUtil.h"
#include "archive/PanelInfos.h"
#include "archive/SaveUtil.h"
#include "core/HttpConst.h"
#include "core/PlatformPort.h"
#include "core/ProjectSetting.h"
#include "engine/base/Log.h"
#include "engine/base/Statics.h"
#include "engine/scene/Time.h"
#include "engine/system/Preferences.h"
#include "engine/system/Probe.h"

namespace Vantorel {

namespace {

/// What is known about the player record on this device and the account's copy on the server.
struct Sync {
    enum class Account {
        None,      ///< nobody is logged in
        Asked,     ///< the server's copy has to be read and compared
        Choosing,  ///< each copy contains saves that the other one lacks, and the player is choosing between them
        Settled,   ///< the record on this device belongs to the account and may be uploaded
    } account = Account::None;
    engine::Json owner;  ///< the account that the record belongs to, as uploads name it (`GetBaseMessage`); null while that is not known
    int login = 0;       ///< number of logins; if the server's copy was requested before the last login, the answer is ignored
    int ownership = 0;   ///< how often `account` became `Settled`

    bool isSaved = false;  ///< the record was saved in this frame
    int saves = 0;        ///< number of saves with new progress
    int uploaded = 0;     ///< the value of `saves` that the server's copy corresponds to; -1: none
    int asked = 0;        ///< the value of `saves` when the server's copy was last requested; -1: it has to be requested

    /// The request that is running, not counting one whose answer will be ignored (see `login`). No other one is started meanwhile, so that an
    /// earlier upload cannot arrive after a later one.
    enum class Request { None, Question, Upload } open = Request::None;
    double nextTry = 0;  ///< real time before which no request is started
    double inStep = 0;   ///< real time of the last successful request
    double touch = 0;    ///< real time of the player's last touch

    /// Called when a request has ended. After a failure the next one waits for some seconds.
    void End(bool isGood) {
        constexpr double PAUSE = 10;
        open = Request::None;
        nextTry = isGood ? 0 : engine::Time::Real() + PAUSE;
        if (isGood) inStep = engine::Time::Real();
    }
    /// Makes `TalkToServer` request the server's copy. Until that is compared, nothing is uploaded for the account.
    void Ask() {
        account = Account::Asked;
        asked = -1;
    }
} sync;
AT_START = engine::RegisterReset([] { sync = {}; });
AT_START = engine::RegisterProbe("copy", [] {  // the state of the server's copy
    return sync.account != Sync::Account::Settled ? "unknown" : sync.uploaded == sync.saves ? "same" : "old";
});

constexpr const char* CHOICE = PanelIds::CHOOSE_RECORD_PANEL;

constexpr double LONG_REST = 30;  // seconds without a touch or a successful request, after which another device may have played on

/// Whether `since`, a real time in seconds, is longer ago than `LONG_REST`.
bool HasRested(double since) { return engine::Time::Real() - since > LONG_REST; }

bool UsesServer() { return HttpConst::HasServer() && !ProjectSetting::Get().offline; }

bool IsAnothersRecord() { return SaveUtil::HasKey(SaveConst::keyLastPid) && SaveUtil::GetString(SaveConst::keyLastPid) != PlatformPort::Get().Pid(); }

/// Notes that the record on this device belongs to the current account from now on. If it belonged to another one, that account's record is
/// kept in a file of its own, unless the server has all of it. Its unfinished battle is kept, too.
void HandOver() {
    if (IsAnothersRecord()) {
        const std::string last = SaveUtil::GetString(SaveConst::keyLastPid);
        bool isOnServer = !sync.owner.is_null() && sync.uploaded == sync.saves;
        if (!isOnServer) ArchiveUtil::KeepFor(last);
        ArchiveUtil::HandOverBattle(last, PlatformPort::Get().Pid());
    }
    sync.owner = nullptr;
    SaveUtil::SetString(SaveConst::keyLastPid, PlatformPort::Get().Pid());
    engine::Preferences::Save();  // immediately: the owner's id must be on the disk before another account's record is
}

enum class Copies { Equal, Differ };

/// Ends the comparison: the record on this device is the account's own. `Copies::Differ`: it has to be uploaded.
void Settle(Copies copies) {
    HandOver();
    sync.account = Sync::Account::Settled;
    ++sync.ownership;
    sync.owner = ArchiveUtil::GetBaseMessage();
    sync.uploaded = copies == Copies::Equal ? sync.saves : -1;
}

void TakeServerCopy(PlayerData theirs) {
    Settle(Copies::Equal);
    ArchiveUtil::ReplaceLocalSaving(std::move(theirs), false);
}

/// Reads the server's answer. Returns the account's record; nothing if the server says that it has none. Throws for any other answer: an
/// error page must not be taken for an account without a record.
std::optional<PlayerData> ReadServerCopy(const std::string& text) {
    constexpr const char* SOURCE = "the server's record";
    engine::Json reply = engine::ParseJson(text, SOURCE);
    if (reply == engine::Json{{"result", 0}, {"no_record", true}}) return {};
    if (!reply.is_object() || reply.value("result", 0) != 1)
        throw engine::DataError(SOURCE, "", "expected a player record, or the result \"no_record\"");
    PlayerData theirs;
    theirs.LoadFromJson(reply);
    if (theirs.sync_timestamp <= 0) throw engine::DataError(SOURCE, "sync_timestamp", "expected the time of the last save, in seconds");
    theirs.Complemented();
    return theirs;
}

/// Requests the account's copy. Calls `answer` with it; if the account has none, the record on this device becomes the account's.
void AskServer(std::function<void(PlayerData)> answer) {
    sync.open = Sync::Request::Question;
    sync.asked = sync.saves;
    auto hear = [answer = std::move(answer), login = sync.login](const std::string* text) {
        if (login != sync.login) return;
        sync.End(false);
        if (!text) return sync.Ask();
        try {
            std::optional<PlayerData> theirs = ReadServerCopy(*text);
            sync.End(true);
            if (theirs) answer(std::move(*theirs));
            else Settle(Copies::Differ);
        } catch (const std::exception& problem) {
            engine::LogError("Reload PlayerData Error: {}", problem.what());
        }
    };
    PlatformPort::Get().QueryPlayerData(
        engine::JsonText(ArchiveUtil::GetBaseMessage()), [hear](const std::string& text) { hear(&text); }, [hear] { hear(nullptr); });
}

/// Lets the player choose between this record and the server's. Needed if two devices have continued from the same record, or if the player
/// had begun a new game before the login.
void AskPlayer(PlayerData theirs) {
    auto sideOf = [](const PlayerData& record) {
        std::string level = std::to_string(record.MaxMajorLevel) + "-" + std::to_string(record.MaxSubLevel);
        return ChooseRecordInfo::Side{.level = std::move(level), .coins = record.CoinNumber, .playedAt = record.sync_timestamp, .take = {}};
    };
    auto choice = std::make_shared<ChooseRecordInfo>();
    choice->here = sideOf(ArchiveUtil::PlayerData());
    choice->server = sideOf(theirs);
    choice->here.take = [history = theirs.metaData.history, login = sync.login] {
        if (login != sync.login) return;
        Settle(Copies::Differ);
        ArchiveUtil::PlayerData().metaData.history.Supersede(history);
        ArchiveUtil::SaveLocally(true);
    };
    choice->server.take = [theirs = std::move(theirs), login = sync.login]() mutable {
        if (login != sync.login) return;
        Settle(Copies::Differ);
        theirs.metaData.history.Supersede(ArchiveUtil::PlayerData().metaData.history);
        ArchiveUtil::ReplaceLocalSaving(std::move(theirs));
    };
    if (PanelPort::Get().OpenUI(CHOICE, std::move(choice))) {
        sync.account = Sync::Account::Choosing;
    } else {  // the panel can't open, as during a battle: try again later
        sync.End(false);
        sync.Ask();
    }
}

/// Starts the next request that is due, if none is running.
void TalkToServer() {
    if (!UsesServer() || sync.open != Sync::Request::None || engine::Time::Real() < sync.nextTry) return;
    if (sync.account == Sync::Account::Choosing && !PanelPort::Get().HasUIIns(CHOICE)) sync.Ask();  // a change of scene has closed the panel
    bool isAhead = sync.uploaded != sync.saves && ArchiveUtil::PlayerData().sync_timestamp != 0;
    if (isAhead && HasRested(sync.inStep)) ArchiveUtil::OnReturn();
    // Also after a change of account: `owner` is still the last account, whose saves are uploaded before its record is replaced.
    if (isAhead && !sync.owner.is_null()) return ArchiveUtil::SaveOnServer();
    if (sync.account != Sync::Account::Asked || sync.asked == sync.saves) return;
    if (IsAnothersRecord()) ArchiveUtil::ReloadPlayerData();
    else ArchiveUtil::CheckPlayerData();
}

}  // namespace

engine::Json ArchiveUtil::GetBaseMessage() {
    return {{"aid", std::to_string(PlatformPort::Get().Aid())},
            {"username", PlatformPort::Get().Username()},
            {"server_id", HttpConst::GetServerId()}};
}

void ArchiveUtil::OnSaved(bool isNews) {
    sync.isSaved = true;
    if (isNews) ++sync.saves;
}

void ArchiveUtil::CheckSave() {
    TalkToServer();
    if (std::exchange(sync.isSaved, false)) onSaveLocallyChanged();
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
            else if (sync.account != Sync::Account::Settled) sync.owner = nullptr;  // the server refuses the last account's record: give up
        },
        [] { sync.End(false); });
}

void ArchiveUtil::OnLoginFinished() {
    if (UsesServer()) {
        ++sync.login;
        sync.Ask();
        if (sync.open != Sync::Request::Upload) sync.End(true);  // the answer to a request from before the login is ignored
        TalkToServer();
    }
    OnPlayerDataLoaded();
}

void ArchiveUtil::OnReturn() {
    if (sync.account != Sync::Account::Settled) return;
    sync.owner = nullptr;
    sync.Ask();
}

void ArchiveUtil::OnTouch() {
    if (HasRested(std::exchange(sync.touch, engine::Time::Real()))) OnReturn();
}

int ArchiveUtil::Ownership() { return !UsesServer() ? 1 : sync.account == Sync::Account::Settled ? sync.ownership : 0; }
bool ArchiveUtil::IsInStep() { return !UsesServer() || (sync.account == Sync::Account::Settled && sync.uploaded == sync.saves); }

void ArchiveUtil::CheckPlayerData() {
    AskServer([](Vantorel::PlayerData theirs) {
        const Vantorel::PlayerData& ours = PlayerData();
        const SaveHistory &here = ours.metaData.history, &there = theirs.metaData.history;
        if (here.Holds(there)) Settle(there.Holds(here) ? Copies::Equal : Copies::Differ);
        else if (there.Holds(here) || ours.IsNewPlayer()) TakeServerCopy(std::move(theirs));
        else AskPlayer(std::move(theirs));
    });
}

void ArchiveUtil::ReloadPlayerData() {
    const std::string account = PlatformPort::Get().Pid();
    if (auto kept = KeptFor(account)) {  // this account has played on this device before
        HandOver();
        ReplaceLocalSaving(std::move(*kept), false);
        ForgetKept(account);
        return CheckPlayerData();
    }
    AskServer(TakeServerCopy);
}

void ArchiveUtil::ReplaceLocalSaving(Vantorel::PlayerData newData, bool isNews) {
    PlayerData() = std::move(newData);
    PlayerData().Complemented();
    OnSaveChanged();
    SaveLocally(isNews);
    OnPlayerDataLoaded();
    PanelPort::Get().Tell(PanelIds::TAB_PANEL, PanelRequest::SwitchToHome);
}

void ArchiveUtil::OnPlayerDataLoaded() {
    if (PlatformPort::Get().HasLogin()) OnLogin();
}

void ArchiveUtil::OnLogin() {
    Record().CheckRefresh();  // first, or the login would count for the day before
    Vantorel::PlayerData& record = PlayerData();
    int now = GameUtil::GetUtcSecondTimestamp(), last = std::exchange(record.lastLoginTimestamp, now);
    int days = GameUtil::BetweenDays(last, now);
    if (days >= 1) {
        record.continuousLoginDays = days == 1 ? record.continuousLoginDays + 1 : 1;
        ++record.totalLoginDays;
    }
    if (GameUtil::CheckNewDay(last)) EventRecord::OnDailyLogin();  // daily tasks use local days, unlike the login days above
    onLoginChanged();
}

}  // namespace Vantorel
