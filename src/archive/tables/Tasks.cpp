#include "archive/tables/Tasks.h"

#include "archive/ArchiveUtil.h"

namespace cfg::Task {

float Condition::GetValue() const { return Vantorel::ArchiveUtil::Record().Query(Query).Query(Time, Val); }

float Condition::GetPercent() const { return Target == 0 ? 1 : engine::Clamp01(GetValue() / Target); }

bool Condition::IsTrue() const { return Query == "0" || Target == 0 || GetPercent() >= 1; }

const std::vector<const TaskEntry*>& TaskTb::Get(TaskType type, int group) const {
    if (byType_.empty())
        for (const TaskEntry& entry : DataList()) {
            byType_[{entry.Type, 0}].push_back(&entry);
            if (entry.SubGroup != 0) byType_[{entry.Type, entry.SubGroup}].push_back(&entry);
        }
    return byType_.at({type, group});
}

}  // namespace cfg::Task
