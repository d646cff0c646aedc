#include "panels/GuideConst.h"

#include <algorithm>
#include <map>

#include "panels/GUIConst.h"

namespace Vantorel {

namespace {

struct Introduction {
    ExternalSystem system;
    std::vector<GuideInfo> steps;
};

const std::map<std::string, Introduction, std::less<>>& Introductions() {
    static const std::map<std::string, Introduction, std::less<>> TABLE = {
        {GuideConst::CHEST, {ExternalSystem::Shop, {{"ShopTab", ""}, {"RareEgg", ""}}}},
        {GuideConst::CIRCUIT, {ExternalSystem::Board, {{"SkinTab", GUIConst::CIRCUIT_PANEL}, {"CircuitNode", ""}, {"UnlockCircuitNode", ""}}}},
        {GuideConst::CHIP, {ExternalSystem::Chip, {{"SkinTab", GUIConst::CHIP_PANEL}, {"ChipNode", ""}, {"Equipt", ""}}}},
        {GuideConst::ENDLESS, {ExternalSystem::EndlessMode, {{"FubenTab", ""}, {"Endless", ""}}}},
        {GuideConst::BONUS, {ExternalSystem::BonusMode, {{"FubenTab", ""}}}},
        {GuideConst::CHALLENGE, {ExternalSystem::ChallengeMode, {{"FubenTab", ""}, {"Challenge", ""}}}},
        {GuideConst::SKIN, {ExternalSystem::Skin, {}}},
    };
    return TABLE;
}

const Introduction* Find(std::string_view key) {
    auto found = Introductions().find(key);
    return found == Introductions().end() ? nullptr : &found->second;
}

}  // namespace

const std::vector<GuideInfo>& GuideConst::Steps(std::string_view key) {
    static const std::vector<GuideInfo> NONE;
    const Introduction* found = Find(key);
    return found ? found->steps : NONE;
}

ExternalSystem GuideConst::System(std::string_view key) {
    const Introduction* found = Find(key);
    return found ? found->system : ExternalSystem::None;
}

const std::string& GuideConst::KeyOf(ExternalSystem system) {
    static const std::string NONE;
    for (const auto& [key, introduction] : Introductions())
        if (introduction.system == system) return key;
    return NONE;
}

std::string_view GuideConst::PrePanel(std::string_view panelID) {
    if (std::ranges::count(GUIConst::skinTabPanels(), panelID)) return GUIConst::SKIN_TAB_PANEL;
    static const std::map<std::string_view, std::string_view> TABLE = {
        {GUIConst::BUFF_PANEL, GUIConst::ACHIEVEMENT_PANEL}, {GUIConst::CHOOSE_PANEL, GUIConst::MAIN_PANEL},
        {GUIConst::SIGNIN_PANEL, GUIConst::MAIN_PANEL},      {GUIConst::MAP_SELECT_PANEL, GUIConst::FUBEN_PANEL},
        {GUIConst::RANK_PANEL, GUIConst::FUBEN_PANEL},
    };
    auto found = TABLE.find(panelID);
    return found == TABLE.end() ? std::string_view() : found->second;
}

}  // namespace Vantorel
