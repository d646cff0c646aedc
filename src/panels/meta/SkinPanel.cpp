#include "panels/meta/SkinPanel.h"

#include <fmt/core.h>

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "archive/CharacterManager.h"
#include "archive/ItemGroup.h"
#include "archive/tables/Tables.h"
#include "core/Language.h"
#include "core/data/DataManager.h"
#include "core/data/ResourceConfig.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/Clicks.h"
#include "panels/GUIConst.h"
#include "panels/GuideManager.h"
#include "panels/RedDotConst.h"
#include "panels/UIManager.h"

namespace Vantorel {

REGISTER_COMPONENT(SkinPanel)

namespace {

/// Returns the task whose reward is this skin. Null if there is none.
const cfg::Task::TaskEntry* TaskFor(CharacterSkin skin) {
    ItemType item = DataManager::resource().GetConfig(skin)->itemType;
    const auto& tasks = Tb::Inst().TaskTb.DataList();
    auto found = std::ranges::find_if(tasks, [item](const auto& task) { return task.Award.Items.Contains(item); });
    return found == tasks.end() ? nullptr : &*found;
}

/// Whether the player has done this task, but hasn't claimed its reward yet.
bool CanClaim(const cfg::Task::TaskEntry& task) {
    TaskData* own = ArchiveUtil::Task().allTasks.Find(task.Id);
    return own && own->CheckSuccess();
}

}  // namespace

std::shared_ptr<SkinListItem> SkinListItem::CreateNewItem(CharacterSkin skin, const ItemConfig& shown, bool isLocked) {
    auto item = std::make_shared<SkinListItem>();
    item->type = skin;
    item->icon = shown.Icon;
    item->label = shown.NameKey;
    item->locked = item->disabled = isLocked;
    return item;
}

void SkinPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(skinList, "SkinList");
    Bind(nameText, "ifo1/name");
    Bind(skillText, "ifo2/name");
    Bind(entryText, "ifo3/Entries/LayoutBox/name");
    Bind(entryButton, "ifo3/Entries");
    Bind(skinRoot, "SkinRoot");
}

void SkinPanel::OnFirstFrame() {
    InitSkinList();
    OnClick(*entryButton, this, &SkinPanel::OnEntryButtonClick);
}

void SkinPanel::HideSelf() {
    BasePanel::HideSelf();
    skinRoot->Clear();
}

void SkinPanel::ShowSelf() {
    BasePanel::ShowSelf();
    RefreshSkin();
}

void SkinPanel::InitSkinList() {
    skinList->onRenderItem.AddListener(this, &SkinPanel::OnRenderSkinItem);
    skinList->onSelectedChanged.AddListener(this, &SkinPanel::OnSelectChanged);
    skinList->onInvalidClick.AddListener(this, &SkinPanel::OnLockedClick);
    Lumora::UList::Records records;
    int worn = -1;
    for (bool locked : {false, true})
        for (const auto& [type, skin] : DataManager::resource().skinInfo) {
            if (ArchiveUtil::HasSkinUnlocked(type) == locked) continue;
            if (!locked && type == CharacterManager::currSkin()) worn = static_cast<int>(records.size());
            records.push_back(SkinListItem::CreateNewItem(type, *skin.config(), locked));
        }
    skinList->SetList(std::move(records));
    if (worn >= 0) skinList->SelectItem(worn, true);
}

void SkinPanel::OnRenderSkinItem(Lumora::UButton* button, int, Lumora::IListItem* item) {
    const auto* skin = dynamic_cast<SkinListItem*>(item);
    if (!skin) return;
    dynamic_cast<Lumora::UImage&>(*button->Icon()).SetSprite(skin->icon.Get());
    button->TryChangePage("lock", skin->locked ? 1 : 0, true);
    button->SetRedKey(skin->locked ? "" : fmt::format(RedDotConst::SkinKey, engine::NameOf(skin->type)));

    const auto* task = skin->locked ? TaskFor(skin->type) : nullptr;
    auto* way = button->GetChildWithPath<Lumora::UText>("Way/Title");
    way->ParentWidget()->SetActive(task != nullptr);
    if (task && CanClaim(*task)) way->SetTextId("120053");
    else if (task) way->SetTextIdWithParams(task->DescriptionKey, static_cast<int>(task->TargetValue()));
}

void SkinPanel::OnLockedClick(Lumora::UButton*, Lumora::FPointerEventData&, Lumora::IListItem* item) {
    const auto* task = TaskFor(dynamic_cast<SkinListItem&>(*item).type);
    if (task && CanClaim(*task)) return GuideManager::GoToPanel(GUIConst::ACHIEVEMENT_PANEL);
    auto way = [task] { return task ? TaskData{task->Id}.Description() : Language::GetTextByKey(Language::IsLocked); };
    UIManager::Instance()->OpenFlyHint(way, 2);
}

void SkinPanel::OnSelectChanged(Lumora::ListContainer* list) {
    const auto* chosen = dynamic_cast<SkinListItem*>(list->SelectedItem());
    if (!chosen) return;
    curType_ = chosen->type;
    if (curType_ != CharacterManager::currSkin()) {  // equal when the list opens
        ItemGroup clothes;
        clothes.Add(DataManager::resource().GetConfig(curType_)->itemType, 1);
        clothes.Use("Use");
    }
    RefreshSkin();
}

void SkinPanel::RefreshSkin() {
    const SkinConfig* skin = DataManager::resource().skinInfo.Find(curType_);
    // Null if the player record names a skin that the game doesn't have. Then nothing is shown until the player selects one.
    if (!skin) return;
    skinRoot->Show(curType_);
    skinRoot->ShowSkill(ArchiveUtil::Skill().currentSelect);
    nameText->SetTextId(skin->config()->NameKey);
    skillText->SetTextId(skin->config()->DescriptionKey);
    entryText->SetText(std::to_string(CharacterManager::currentCharacterBuffs().buffs.size()));
}

void SkinPanel::OnEntryButtonClick() {
    if (!CharacterManager::currentCharacterBuffs().buffs.empty()) UIManager::Instance()->OpenUI(GUIConst::ACTIVATED_ENTRY_PANEL);
}

}  // namespace Vantorel
