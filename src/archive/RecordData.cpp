#include "archive/RecordData.h"

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"

namespace Vantorel {

void NumGroup::Merge(float otherMax, float otherMin, float otherSum) {
    max = std::max(max, otherMax);
    min = std::min(min, otherMin);
    sum += otherSum;
}

void NumGroup::EndSum() {
    max = std::max(max, sum);
    min = std::min(min, sum);
    sum = 0;
}

NumGroupOfTime::NumGroupOfTime(float first) {
    for (NumGroup* group : {&global, &level, &round, &daily, &weekly, &monthly}) *group = {first, first, first};
}

void NumGroupOfTime::Merge(float value) {
    for (NumGroup* group : {&global, &level, &round, &daily, &weekly, &monthly}) group->Merge(value);
}

NumGroup* NumGroupOfTime::Period(RecTime time) {
    switch (time) {
        case RecTime::Global: return &global;
        case RecTime::Monthly: return &monthly;
        case RecTime::Weekly: return &weekly;
        case RecTime::Daily: return &daily;
        case RecTime::Level: return &level;
        case RecTime::Round: return &round;
        default: return nullptr;
    }
}

void NumGroupOfTime::EndSum(RecTime time) {
    if (time == RecTime::All)
        for (NumGroup* group : {&global, &level, &round, &daily, &weekly, &monthly}) group->EndSum();
    else if (NumGroup* group = Period(time)) group->EndSum();
}

float NumGroupOfTime::Query(RecTime time, RecVal val) const {
    const NumGroup* group = const_cast<NumGroupOfTime*>(this)->Period(time);
    return group ? group->Query(val) : 0;
}

RecordData::RecordData() : timestamp(GameUtil::GetUtcSecondTimestamp()), weekTimestamp(timestamp) {}

void RecordData::Insert(const std::string& key, float value) {
    NumGroupOfTime* group = Data.Find(key);
    if (group) group->Merge(value);
    else group = &(Data[key] = NumGroupOfTime(value));
    ArchiveUtil::onRecordUpdate(key, NumGroupOfTime(*group));  // a copy: a listener may query a new key, which moves the entries of `Data`
}

const NumGroupOfTime& RecordData::Query(const std::string& key) { return Data[key]; }

void RecordData::CheckRefresh() {
    if (GameUtil::CheckNewDay(timestamp)) EndSum(RecTime::Daily);
    if (GameUtil::CheckNewWeek(weekTimestamp)) {
        EndSum(RecTime::Weekly);
        weekTimestamp = GameUtil::GetUtcSecondTimestamp();
    }
    if (GameUtil::CheckNewMonth(timestamp)) EndSum(RecTime::Monthly);
    timestamp = GameUtil::GetUtcSecondTimestamp();
}

void RecordData::EndSum(RecTime time) {
    for (auto& [key, group] : Data) group.EndSum(time);
    for (const auto& [key, group] : std::vector(Data.begin(), Data.end())) ArchiveUtil::onRecordUpdate(key, group);
}

}  // namespace Vantorel
