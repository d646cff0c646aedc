#include "archive/UnlockArchive.h"

#include <map>

#include "archive/ArchiveUtil.h"
#include "archive/SerializeUtil.h"
#include "archive/tables/Tables.h"
#include "core/PanelPort.h"
#include "engine/base/Log.h"

namespace Vantorel {

void UnlockArchive::LoadComplemented() {
    for (ExternalSystem system : Tb::Inst().SystemUnlockEntryTb.DefaultUnlock()) isGuideSystem.Add(system);
}

void UnlockArchive::Unlock(ExternalSystem system) {
    if (unlockedSystem.Add(system)) ArchiveUtil::MakeModify();
}

void UnlockArchive::StartGuide(ExternalSystem system) {
    if (isGuiding(system)) return engine::LogError("Is Guiding + {}", engine::NameOf(system));
    if (!IsUnlock(system)) return engine::LogError("Not Unlock + {}", engine::NameOf(system));
    isGuideSystem.Add(system);
    ArchiveUtil::MakeModify();
}

void UnlockArchive::EndGuide(ExternalSystem system) {
    if (!isGuiding(system)) return engine::LogError("Is Not Guiding + {}", engine::NameOf(system));
    if (!IsUnlock(system)) return engine::LogError("Not Unlock + {}", engine::NameOf(system));
    isGuideSystem.Remove(system);
    ArchiveUtil::MakeModify();
}

std::string UnlockArchive::ToString() const {
    auto number = [](ExternalSystem system) { return std::to_string(static_cast<int>(system)); };
    return SerializeUtil::Encode(unlockedSystem, number, ';') + "|" + SerializeUtil::Encode(isGuideSystem, number, ';');
}

UnlockArchive UnlockArchive::LoadFromString(std::string_view content) {
    UnlockArchive archive;
    archive.LoadComplemented();
    std::vector<std::string> parts = engine::Split(content, '|');
    if (parts.size() < 2) return archive;
    auto readInto = [](engine::OrderedSet<ExternalSystem>& set) {
        return [&set](const std::string& piece) { set.Add(static_cast<ExternalSystem>(SerializeUtil::ToNumber(piece))); };
    };
    SerializeUtil::Decode(parts[0], ';', readInto(archive.unlockedSystem));
    SerializeUtil::Decode(parts[1], ';', readInto(archive.isGuideSystem));
    return archive;
}

const std::vector<UnlockUtil::Activity>& UnlockUtil::AllActivitys() {
    static const std::vector<Activity> all{
        {ExternalSystem::DailySignIn, "ActivitySignin"},
        {ExternalSystem::SevenDaySignIn, "SevenDaySignin"},
        {ExternalSystem::PiggyBank, "MoneyBox"},
        {ExternalSystem::SevenDayTask, "RookieTask"},
        {ExternalSystem::DailyTask, "DailyTask"},
        {ExternalSystem::FirstPackage, "FirstGiftPack"},
        {ExternalSystem::AfkGain, "AfkGain"},
    };
    return all;
}
const std::vector<ExternalSystem>& UnlockUtil::AllGameMode() {
    static const std::vector<ExternalSystem> all{ExternalSystem::EndlessMode, ExternalSystem::BonusMode, ExternalSystem::ChallengeMode};
    return all;
}
const std::vector<ExternalSystem>& UnlockUtil::AllTabs() {
    static const std::vector<ExternalSystem> all{ExternalSystem::Role, ExternalSystem::Shop, ExternalSystem::Achievement, ExternalSystem::Mode};
    return all;
}
const std::vector<ExternalSystem>& UnlockUtil::AllCharacters() {
    static const std::vector<ExternalSystem> all{ExternalSystem::Chip, ExternalSystem::Skin, ExternalSystem::Board};
    return all;
}

static const std::map<ExternalSystem, std::string_view>& Screens() {
    using enum ExternalSystem;
    static const std::map<ExternalSystem, std::string_view> screens = {
        {Shop, PanelIds::SHOP_PANEL},
        {Role, PanelIds::SKIN_TAB_PANEL},
        {Mode, PanelIds::FUBEN_PANEL},
        {Achievement, PanelIds::ACHIEVEMENT_PANEL},
        {Skin, PanelIds::SKIN_PANEL},
        {Chip, PanelIds::CHIP_PANEL},
        {Board, PanelIds::CIRCUIT_PANEL},
        {EndlessMode, PanelIds::FUBEN_PANEL},
        {BonusMode, PanelIds::FUBEN_PANEL},
        {ChallengeMode, PanelIds::FUBEN_PANEL},
        {SevenDayTask, PanelIds::ROOKIE_TASK_PANEL},
        {DailyTask, PanelIds::DAILY_TASK_PANEL},
        {SevenDaySignIn, PanelIds::SIGNIN_PANEL},
        {DailySignIn, PanelIds::SIGNIN_PANEL},
        {AfkGain, PanelIds::OFFLINE_PANEL},
        {FirstPackage, PanelIds::GIFT_PACK_PANEL},
        {PiggyBank, PanelIds::SHOP_PANEL},
    };
    return screens;
}

bool UnlockUtil::HasScreen(ExternalSystem system) {
    auto screen = Screens().find(system);
    return screen == Screens().end() || PanelPort::Get().HasPanel(screen->second);
}

ExternalSystem UnlockUtil::SystemOfScreen(std::string_view panel) {
    // The map is sorted by the features' numbers, so a tab is found before the features inside it.
    for (const auto& [system, screen] : Screens())
        if (screen == panel) return system;
    return ExternalSystem::None;
}

const cfg::External::SystemUnlockEntry* UnlockUtil::GetEntry(ExternalSystem system) { return Tb::Inst().SystemUnlockEntryTb.GetOrDefault(system); }
std::string UnlockUtil::UnlockHint(ExternalSystem system) {
    const auto* entry = GetEntry(system);
    return entry ? entry->UnlockHint() : "";
}
bool UnlockUtil::IsUnlock(ExternalSystem system) { return ArchiveUtil::UnlockSystemData().IsUnlock(system); }
bool UnlockUtil::IsGuiding(ExternalSystem system) { return ArchiveUtil::UnlockSystemData().isGuiding(system); }
void UnlockUtil::EndGuide(ExternalSystem system) {
    if (const auto* entry = GetEntry(system); entry && entry->IsGuiding()) entry->EndGuide();
}

namespace {
constexpr std::pair<ExternalSystem, LevelType> MODES[] = {
    {ExternalSystem::MainLineMode, LevelType::MainLine},
    {ExternalSystem::EndlessMode, LevelType::Endless},
    {ExternalSystem::BonusMode, LevelType::Bonus},
    {ExternalSystem::ChallengeMode, LevelType::Challenge},
};
}

LevelType UnlockUtil::GetLevelType(ExternalSystem system) {
    for (const auto& [mode, type] : MODES)
        if (mode == system) return type;
    return LevelType(0);
}
ExternalSystem UnlockUtil::ToSystem(LevelType levelType) {
    for (const auto& [mode, type] : MODES)
        if (type == levelType) return mode;
    return ExternalSystem::None;
}
ExternalSystem UnlockUtil::ToSystem(PropTypeNew prop) {
    bool isProp = prop > PropTypeNew::None && prop < PropTypeNew::End;
    return isProp ? static_cast<ExternalSystem>(2000 + static_cast<int>(prop)) : ExternalSystem::None;
}

}  // namespace Vantorel
