// The panel of the character's skins: first those that the player owns, then the locked ones. The character wears a skin as soon as the player
// selects it.
#pragma once

#include "core/data/DisplayTexts.h"
#include "panels/BasePanel.h"
#include "panels/meta/SkinView.h"
#include "ui/containers/UList.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

struct SkinListItem final : Lumora::IListItem {
    engine::AssetRef<engine::Sprite> icon;
    CharacterSkin type = CharacterSkin::None;
    bool locked = false;

    static std::shared_ptr<SkinListItem> CreateNewItem(CharacterSkin skin, const ItemConfig& shown, bool isLocked);
};

class SkinPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UText> nameText, skillText, entryText;
    engine::Ref<Lumora::UList> skinList;
    engine::Ref<Lumora::UButton> entryButton;
    engine::Ref<SkinView> skinRoot;

    void OnCreated() override;
    void OnFirstFrame() override;
    void HideSelf() override;
    void ShowSelf() override;

private:
    void InitSkinList();
    void OnRenderSkinItem(Lumora::UButton* button, int index, Lumora::IListItem* item);
    void OnSelectChanged(Lumora::ListContainer* list);
    void OnLockedClick(Lumora::UButton* button, Lumora::FPointerEventData& data, Lumora::IListItem* item);
    void RefreshSkin();
    void OnEntryButtonClick();

    CharacterSkin curType_ = CharacterSkin::None;  ///< the selected skin, which the character wears
};

}  // namespace Vantorel
