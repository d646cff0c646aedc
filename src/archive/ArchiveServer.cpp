// The player's record on the server: uploads, the choice between two copies, login days.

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

/// How the record on this device stands to the account's copy on the server.
struct Sync {
    enum class Account {
        None,      ///< nobody is logged in
        Asked,     ///< whether the server has another copy is not known yet
        Choosing,  ///< both have saves that the other lacks, and the player chooses
        Settled,   ///< this record is the account's own
    } account = Account::None;
    engine::Json owner;  ///< whose record this is, as it signs uploads; null until the server's copy was asked for
    int login = 0;       ///< counts logins: an answer to an earlier one is void
    int ownership = 0;   ///< counts how often `account` became Settled

    bool isSaved = false;  ///< since the last frame
    int saves = 0;        ///< so many saves with news have been written,
    int uploaded = 0;     ///< the server has this one,
    int asked = 0;        ///< and this one was the last when its copy was asked for

    /// One at a time, so that none overtakes another.
    enum class Request { None, Question, Upload } open = Request::None;
    double nextTry = 0;  ///< in real seconds
    double inStep = 0;   ///< when both copies were last known to belong together
    double touch = 0;    ///< the player's last one

    /// A request has ended. Unless it was good, the next one waits.
    void End(bool isGood) {
        constexpr double PAUSE = 10;
        open = Request::None;
        nextTry = isGood ? 0 : engine::Time::Real() + PAUSE;
        if (isGood) inStep = engine::Time::Real();
    }
    /// Whether the server has another copy is to be asked: before that nothing goes up.
    void Ask() {
        account = Account::Asked;
        asked = -1;
    }
} sync;
AT_START = engine::RegisterReset([] { sync = {}; });
AT_START = engine::RegisterProbe("copy", [] {  // on the server
    return sync.account != Sync::Account::Settled ? "unknown" : sync.uploaded == sync.saves ? "same" : "old";
});

constexpr const char* CHOICE = PanelIds::CHOOSE_RECORD_PANEL;

constexpr double LONG_REST = 30;  // seconds. Long enough to have played on another device

/// Since so long ago, in real seconds.
bool HasRested(double since) { return engine::Time::Real() - since > LONG_REST; }

bool UsesServer() { return HttpConst::HasServer() && !ProjectSetting::Get().offline; }

bool IsAnothersRecord() { return SaveUtil::HasKey(SaveConst::keyLastPid) && SaveUtil::GetString(SaveConst::keyLastPid) != PlatformPort::Get().Pid(); }

/// The record's place becomes this account's. What the last one has saved is kept for it, unless the server has all of that.
void HandOver() {
    if (IsAnothersRecord()) {
        const std::string last = SaveUtil::GetString(SaveConst::keyLastPid);
        bool isOnServer = !sync.owner.is_null() && sync.uploaded == sync.saves;
        if (!isOnServer) ArchiveUtil::KeepFor(last);
        ArchiveUtil::HandOverBattle(last, PlatformPort::Get().Pid());
    }
    sync.owner = nullptr;
    SaveUtil::SetString(SaveConst::keyLastPid, PlatformPort::Get().Pid());
    engine::Preferences::Save();  // before another record lies here
}

enum class Copies { Equal, Differ };

/// Between this record and the account's copy nothing is open any more. Where they differ this one goes up.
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

/// The account's copy; nothing when it has none. Throws at everything else: an error page must not pass for a new player.
std::optional<PlayerData> ReadServerCopy(const std::string& text) {
    constexpr const char* SOURCE = "the server's record";
    engine::Json reply = engine::ParseJson(text, SOURCE);
    if (reply == engine::Json{{"result", 0}, {"no_record", true}}) return {};
    if (!reply.is_object() || reply.value("result", 0) != 1) throw engine::DataError(SOURCE, "", "neither a record nor \"no_record\"");
    PlayerData theirs;
    theirs.LoadFromJson(reply);
    if (theirs.sync_timestamp <= 0) throw engine::DataError(SOURCE, "sync_timestamp", "it was never saved");
    theirs.Complemented();
    return theirs;
}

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

/// Two devices have gone on from the same record, or a new game was begun before the login.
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
    } else {  // a battle runs: the question waits for the home
        sync.End(false);
        sync.Ask();
    }
}

/// The next step towards two equal copies.
void TalkToServer() {
    if (!UsesServer() || sync.open != Sync::Request::None || engine::Time::Real() < sync.nextTry) return;
    if (sync.account == Sync::Account::Choosing && !PanelPort::Get().HasUIIns(CHOICE)) sync.Ask();  // its scene went, and with it the question
    bool isAhead = sync.uploaded != sync.saves && ArchiveUtil::PlayerData().sync_timestamp != 0;
    if (isAhead && HasRested(sync.inStep)) ArchiveUtil::OnReturn();
    // What the last account has saved goes up before another one's record takes its place.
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
            else if (sync.account != Sync::Account::Settled) sync.owner = nullptr;  // the last account's: there is no place for it
        },
        [] { sync.End(false); });
}

void ArchiveUtil::OnLoginFinished() {
    if (UsesServer()) {
        ++sync.login;
        sync.Ask();
        if (sync.open != Sync::Request::Upload) sync.End(true);  // nobody needs the answer to an earlier question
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
    if (auto kept = KeptFor(account)) {  // it has played here before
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
    Record().CheckRefresh();  // or the login would count for the day that has just ended
    Vantorel::PlayerData& record = PlayerData();
    int now = GameUtil::GetUtcSecondTimestamp(), last = std::exchange(record.lastLoginTimestamp, now);
    int days = GameUtil::BetweenDays(last, now);
    if (days >= 1) {
        record.continuousLoginDays = days == 1 ? record.continuousLoginDays + 1 : 1;
        ++record.totalLoginDays;
    }
    if (GameUtil::CheckNewDay(last)) EventRecord::OnDailyLogin();  // for the daily tasks, which follow the player's own day
    onLoginChanged();
}

}  // namespace Vantorel
