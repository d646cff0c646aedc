#include "panels/GUIConst.h"

#include <algorithm>

#include "archive/tables/Expect.h"
#include "archive/tables/Tables.h"
#include "engine/scene/Assets.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/ContentCheck.h"
#include "engine/scene/Template.h"
#include "engine/system/Files.h"

namespace Vantorel {

namespace {

using enum engine::SortingLayer;

// For panels whose template is named after the class: "UIMainPanel" for MainPanel.
PanelInfo Common(const std::string& panel, int order) { return {"Lumora/Panel/commonpfb/UI" + panel, panel, FrontUI, order}; }

}  // namespace

const std::map<std::string, PanelInfo, std::less<>>& GUIConst::UI_TABLE() {
    static const std::map<std::string, PanelInfo, std::less<>> TABLE = {
        {ACCOUNT_PANEL, Common("AccountPanel", 11)},
        {CHOOSE_PANEL, Common("ChoosePanel", 20)},
        {GAME_TISHI_PANEL, Common("GameTishiPanel", -20)},
        {MAIN_PANEL, Common("MainPanel", 0)},
        {GAME_PANEL, Common("GamePanel", 0)},
        {PAUSE_PANEL, Common("PausePanel", 50)},
        {SETUP_PANEL, Common("SetupPanel", 100)},
        {CHOOSE_SKILL_PANEL, Common("ChooseSkillPanel", 10)},
        {COMBO_COMPONENT, {"Lumora/Panel/commonpfb/CommboComponent", "ComboComponent", FrontUI, -10}},
        {CHECK_BOX, {"Lumora/Panel/commonpfb/CheckBox", "CheckBox", FrontUI, 1000}},
        {CHOOSE_RECORD_PANEL, Common("ChooseRecordPanel", 1000)},
        {TAB_PANEL, Common("TabPanel", 10)},
        {SHOP_PANEL, Common("ShopPanel", 0)},
        {RANK_PANEL, Common("RankPanel", 30)},
        {TALENT_PANEL, Common("TalentPanel", 0)},
        {SKIN_PANEL, Common("SkinPanel", 5)},
        {SIGNIN_PANEL, Common("SigninPanel", 30)},
        {FLY_HINT, Common("FlyHint", 10000)},
        {PRIVACY_PANEL, Common("PrivacyPanel", 200)},
        {REWARD_PANEL, Common("RewardPanel", 200)},
        {MASK_PANEL, Common("MaskPanel", 500)},
        {VITALITY_PANEL, Common("VitalityPanel", 110)},
        {GM_PANEL, {"Lumora/Panel/gmpfb/UIGMPanel", "GmPanel", FrontUI, 10001}},
        {GIFT_PACK_PANEL, Common("GiftPackPanel", 20)},
        {ACTIVATED_ENTRY_PANEL, Common("ActivatedEntryPanel", 110)},
        {SKIN_TAB_PANEL, Common("SkinTabPanel", 0)},
        {CHIP_PANEL, Common("ChipPanel", 5)},
        {CHIP_EQUIP_PANEL, {"Lumora/Panel/commonpfb/UIChipEquipPanel.prefab", "ChipEquipPanel", FrontUI, 100}},
        {PLAY_PANEL, Common("PlayPanel", 21)},
        {FUBEN_PANEL, Common("FubenPanel", 0)},
        {OFFLINE_PANEL, Common("OfflinePanel", 20)},
        {OFFLINE_FAST_PANEL, {"Lumora/Panel/commonpfb/UIOfflineFinishFastPanel", "OfflineFastPanel", FrontUI, 21}},
        {PRIVACY_SHOP_PANEL, Common("PrivacyShopPanel", 21)},
        {AGE_PANEL, Common("AgePanel", 21)},
        {ACHIEVEMENT_PANEL, Common("AchievementPanel", 0)},
        {BUFF_PANEL, Common("BuffPanel", 5)},
        {ROOKIE_TASK_PANEL, Common("RookieTaskPanel", 20)},
        {CIRCUIT_PANEL, Common("CircuitPanel", 5)},
        {CIRCUIT_POPOUT_PANEL, {"Lumora/Panel/commonpfb/UICircuitTanchuangPanel", "CircuitPopoutPanel", FrontUI, 10}},
        {DAILY_TASK_PANEL, Common("DailyTaskPanel", 20)},
        {MAP_SELECT_PANEL, Common("MapSelectPanel", 20)},
        {PURCHASE_TAN_KUANG, {"Lumora/Common/PublicPrefab/PurchaseTanKuang", "PurchaseTanKuang", FrontUI, 200}},
        {CHIP_UNBOX_PANEL, Common("ChipUnboxPanel", 200)},
        {SELECT_SKILL_PANEL, {"Lumora/Panel/commonpfb/UIChipTanchuang2Panel", "SelectSkillPanel", FrontUI, 110}},
        {SKIP_GUIDE_PANEL, {"Lumora/Panel/commonpfb/UISkipGuidePanel", "SkipGuidePanel", UIEffect, 0}},
    };
    return TABLE;
}

const PanelInfo* GUIConst::Find(std::string_view id) {
    auto row = UI_TABLE().find(id);
    return row == UI_TABLE().end() ? nullptr : &row->second;
}

bool GUIConst::HasPanel(std::string_view id) {
    const PanelInfo* row = Find(id);
    return row && engine::FindComponentClass(row->component) && engine::HasAsset(typeid(engine::Template), row->TemplatePath());
}

bool GUIConst::OpensByLink(std::string_view id) {
    constexpr std::string_view DEPENDENT[] = {GAME_PANEL, COMBO_COMPONENT, PAUSE_PANEL, CHOOSE_SKILL_PANEL, PLAY_PANEL, CIRCUIT_POPOUT_PANEL};
    return HasPanel(id) && std::ranges::count(DEPENDENT, id) == 0;
}

const std::vector<std::string>& GUIConst::tabPanels() {
    static const std::vector<std::string> PANELS = {MAIN_PANEL, SHOP_PANEL, SKIN_TAB_PANEL, FUBEN_PANEL, ACHIEVEMENT_PANEL};
    return PANELS;
}

const std::vector<std::string>& GUIConst::skinTabPanels() {
    static const std::vector<std::string> PANELS = {SKIN_PANEL, CHIP_PANEL, CIRCUIT_PANEL};
    return PANELS;
}

AT_START = engine::RegisterContentCheck("panels", [] {
    for (const auto& [id, row] : GUIConst::UI_TABLE()) {  // if only one of class and template exists, a name is misspelt
        const bool hasClass = engine::FindComponentClass(row.component), hasTemplate = engine::HasAsset(typeid(engine::Template), row.TemplatePath());
        Expect(hasClass || !hasTemplate, "the panel {} has a template, but no registered class \"{}\"", id, row.component);
        Expect(hasTemplate || !hasClass, "the panel {} has a class, but no file templates/{}.json", id, row.TemplatePath());
    }
    for (const std::string& file : engine::ListFiles(engine::FileRoot::Content, "templates/Lumora", true)) {
        const std::string path = "Lumora/" + file.substr(0, file.rfind('.'));
        const auto shows = [&path](const auto& panel) { return panel.second.TemplatePath() == path; };
        Expect(std::ranges::any_of(GUIConst::UI_TABLE(), shows), "templates/{}.json: no row of GUIConst::UI_TABLE has this path", path);
    }
    for (const auto& task : Tb::Inst().TaskTb.DataList())
        Expect(task.Link.empty() || GUIConst::OpensByLink(task.Link),
               "tables/tasks.json: task {}: link: there is no panel \"{}\" that a link can open", task.Id, task.Link);
    for (const auto& feature : Tb::Inst().SystemUnlockEntryTb.DataList())
        Expect(GUIConst::HasPanel(feature.Location), "tables/features.json: {}: in: there is no panel \"{}\"", engine::NameOf(feature.Type),
               feature.Location);
});

}  // namespace Vantorel
