#include "archive/TaskArchive.h"

#include <algorithm>
#include <cmath>

#include "archive/ArchiveUtil.h"
#include "archive/EventRecord.h"
#include "archive/GameUtil.h"
#include "archive/SceneController.h"
#include "archive/SerializeUtil.h"
#include "archive/tables/Tables.h"
#include "core/Durations.h"
#include "core/Language.h"
#include "core/PanelPort.h"
#include "core/PlatformPort.h"
#include "engine/base/Log.h"

namespace Vantorel {

int EnumHelper::GetPriority(TaskState state) {
    switch (state) {
        case TaskState::Closed: return 1;
        case TaskState::Locked: return 2;
        case TaskState::Complete: return 3;
        case TaskState::Open: return 4;
        case TaskState::Success: return 5;
        default: return 0;
    }
}

const cfg::Task::TaskEntry* TaskData::Entry() const { return Tb::Inst().TaskTb.GetOrDefault(id); }

std::string TaskData::Name() const {
    const auto* entry = Entry();
    return entry ? Language::GetTextByKey(entry->NameKey) : "";
}

std::string TaskData::Description() const {
    const auto* entry = Entry();
    if (!entry) return "";
    std::string format = Language::GetTextByKey(entry->DescriptionKey), text;
    if (engine::TryFormat(format, {Language::Number(engine::ToFixed(entry->TargetValue(), 0, true))}, text)) return text;
    engine::LogError("Task {}: text \"{}\" is malformed: {}", id, entry->DescriptionKey, format);
    return "???";
}

std::string TaskData::GetNumberString() const {
    const auto* entry = Entry();
    if (!entry) return "";
    float target = entry->TargetValue(), reached = std::min(entry->CurrentValue(), target);
    // Rounded down to the last digit that is shown: "3.0M/3.0M" would look done while 50,000 are still missing.
    float digit = reached >= 1000000 ? 100000.0f : reached >= 10000 ? 100.0f : 1.0f;
    return SceneController::FixNumberToInt(std::floor(reached / digit) * digit) + "/" + SceneController::FixNumberToInt(target);
}

int TaskData::FinalPriority() const {
    const auto* entry = Entry();
    if (!entry) return 0;
    return EnumHelper::GetPriority(curState) * 1000000 + static_cast<int>(entry->Rarity) * 10000 + entry->Priority * 100 +
           engine::ToInt(entry->GetPercent() * 100);
}

void TaskData::LinkToPanel() const {
    if (CheckLink()) PanelPort::Get().GoToPanel(Entry()->Link);
}
bool TaskData::CheckLink() const { return Entry() && !Entry()->Link.empty(); }

bool TaskData::CheckSuccess() {
    if (curState == TaskState::Open && Entry() && Entry()->Complete.IsTrue()) curState = TaskState::Success;
    return curState == TaskState::Success;
}

void TaskData::OnUpdate(bool hasNewDay, bool hasNewWeek) {
    const auto* entry = Entry();
    if (!entry) return;
    switch (entry->Type) {
        case TaskType::Achievement:
        case TaskType::FirstPackage: TryUnlockAndCheckSuccess(); break;
        case TaskType::Daily:
            if (hasNewDay) RefrshAndCheckSuccess();
            break;
        case TaskType::Weekly:
            if (hasNewWeek) RefrshAndCheckSuccess();
            break;
        case TaskType::SevenDay:
            // The state is computed anew each time: while the clock was wrong, the task may have been closed too early. A claimed task
            // stays claimed, or it would pay twice.
            if (curState == TaskState::Complete) break;
            curState = SevenDayUtils::IsDisplay() ? TaskState::Locked : TaskState::Closed;
            if (SevenDayUtils::CurrentDay() >= entry->SubGroup) TryUnlockAndCheckSuccess();
            break;
        default: break;
    }
}

void TaskData::TryUnlockAndCheckSuccess() {
    if (curState == TaskState::Complete || curState == TaskState::Closed) return;
    curState = !Entry()->CheckUnlock() ? TaskState::Locked : Entry()->Success() ? TaskState::Success : TaskState::Open;
}

void TaskData::RefrshAndCheckSuccess() { curState = Entry()->Success() ? TaskState::Success : TaskState::Open; }

bool TaskData::SetComplete() {
    if (curState != TaskState::Success) return false;
    curState = TaskState::Complete;
    return true;
}

void TaskArchive::UpdateTasks() {
    ArchiveUtil::Record().CheckRefresh();
    // If the game stays open over midnight, the new day counts as a login, too.
    if (PlatformPort::Get().HasLogin() && GameUtil::CheckNewDay(ArchiveUtil::PlayerData().lastLoginTimestamp)) ArchiveUtil::OnLogin();
    for (const auto& entry : Tb::Inst().TaskTb.DataList()) allTasks.Add(entry.Id, {entry.Id, TaskState::None});

    // Weekly tasks restart with the week of the event counters. Otherwise what was counted for the last week could count once more.
    int week = ArchiveUtil::Record().weekTimestamp;
    bool hasNewDay = GameUtil::CheckNewDay(timestamp), hasNewWeek = week > weekTimestamp;
    for (auto& [id, task] : allTasks) task.OnUpdate(hasNewDay, hasNewWeek);
    timestamp = GameUtil::GetUtcSecondTimestamp();
    if (hasNewWeek) weekTimestamp = week;
}

std::vector<TaskData*> TaskArchive::AllTasksOfType(TaskType type, int group) {
    std::vector<TaskData*> found;
    for (const auto* entry : Tb::Inst().TaskTb.Get(type, group))
        if (TaskData* task = allTasks.Find(entry->Id)) found.push_back(task);
    return found;
}

bool TaskArchive::CompleteTask(int id) {
    TaskData* task = allTasks.Find(id);
    if (!task || !task->Entry()) {
        engine::LogError("Task Id Error : {}", id);
        return false;
    }
    if (!task->SetComplete()) {
        engine::LogError("Task Not Success : {}", id);
        return false;
    }
    const cfg::Task::TaskEntry& entry = *task->Entry();
    entry.Award.Get("Get");
    EventRecord::OnTaskComplete(entry);
    UpdateTasks();
    ArchiveUtil::TaskChanged();
    return true;
}

std::string TaskArchive::PlainText() const {
    return std::to_string(timestamp) + "|" +
           SerializeUtil::Encode(
               allTasks, [](int id) { return std::to_string(id); }, [](const TaskData& task) { return std::to_string(task.SaveKey()); }, ':', ';');
}

std::string TaskArchive::ToString() const { return SerializeUtil::CompressString(PlainText()); }

TaskArchive TaskArchive::LoadFromString(std::string_view content) {
    TaskArchive archive;
    std::string text = content.empty() ? "" : SerializeUtil::DecompressString(content);
    if (text.empty()) return archive;
    std::vector<std::string> parts = engine::Split(text, '|');
    if (parts.size() < 2) throw engine::DataError("tasks", "", "expected a time and the tasks behind a \"|\"");
    archive.timestamp = archive.weekTimestamp = SerializeUtil::ToNumber(parts[0]);
    SerializeUtil::Decode(parts[1], ':', ';', [&](const std::string& id, const std::string& key) {
        archive.allTasks.Add(SerializeUtil::ToNumber(id), TaskData::LoadFromKey(SerializeUtil::ToNumber(key)));
    });
    return archive;
}

static int OpeningTime() { return ArchiveUtil::GetActivityUnlockTime("RookieTask"); }

int SevenDayUtils::FinalTime() { return OpeningTime() + Tb::Inst().Global.SevenDayLast * DAY; }
int SevenDayUtils::FinalDisplayTime() { return OpeningTime() + Tb::Inst().Global.SevenDayDisplay * DAY; }
bool SevenDayUtils::IsEnd() { return FinalTime() < GameUtil::GetUtcSecondTimestamp(); }
bool SevenDayUtils::IsDisplay() { return FinalDisplayTime() >= GameUtil::GetUtcSecondTimestamp(); }
int SevenDayUtils::CurrentDay() { return GameUtil::BetweenDays(OpeningTime(), GameUtil::GetUtcSecondTimestamp()) + 1; }
int SevenDayUtils::CountDown() { return GameUtil::CountDown(FinalTime()); }
int SevenDayUtils::TotalPoints() { return ItemUtil::Count(ItemType::SevenDayPoint); }

}  // namespace Vantorel
