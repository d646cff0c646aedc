#include "archive/tables/SystemUnlock.h"

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "core/Language.h"

namespace cfg::External {

using Vantorel::ArchiveUtil, Vantorel::Language;

std::string SystemUnlockEntry::UnlockHint() const {
    if (HintFormat.empty()) return Language::GetTextByKey(Language::IsLocked);
    return Language::Texts().Format(Language::UnLockAfterHint, {Language::Texts().Format(HintFormat, {UnlockCondition.Target})});
}

bool SystemUnlockEntry::IsUnlock() const { return ArchiveUtil::UnlockSystemData().IsUnlock(Type); }
bool SystemUnlockEntry::IsGuiding() const { return ArchiveUtil::UnlockSystemData().isGuiding(Type); }
void SystemUnlockEntry::StartGuide() const { ArchiveUtil::UnlockSystemData().StartGuide(Type); }
void SystemUnlockEntry::EndGuide() const { ArchiveUtil::UnlockSystemData().EndGuide(Type); }

void SystemUnlockEntry::CheckAndUnlock() const {
    if (NeedUnlock()) ArchiveUtil::UnlockSystemData().Unlock(Type);
}

std::vector<ExternalSystem> SystemUnlockEntryTb::DefaultUnlock() const {
    std::vector<ExternalSystem> found;
    for (const SystemUnlockEntry& entry : DataList())
        if (entry.DefaultUnlock) found.push_back(entry.Type);
    return found;
}

std::map<std::string, std::vector<const SystemUnlockEntry*>> SystemUnlockEntryTb::GuideSystemInPanel() const {
    std::map<std::string, std::vector<const SystemUnlockEntry*>> panels;
    for (const SystemUnlockEntry& entry : DataList()) panels[entry.Location].push_back(&entry);
    for (auto& [panel, entries] : panels) std::ranges::sort(entries, std::greater(), &SystemUnlockEntry::Priority);
    return panels;
}

}  // namespace cfg::External
