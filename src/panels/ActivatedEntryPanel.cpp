// Lists the buffs with which the character begins every battle, one line for each. The card grows with the list up to a maximum height; a longer list
// scrolls.

#include <algorithm>

#include "archive/CharacterManager.h"
#include "core/data/BuffData.h"
#include "core/data/DisplayTexts.h"
#include "engine/scene/ClassRegistry.h"
#include "panels/BasePanel.h"
#include "panels/Copies.h"
#include "panels/Words.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

class ActivatedEntryPanel final : public BasePanel {
public:
    void OnCreated() override {
        BasePanel::OnCreated();
        engine::Ref<Lumora::UText> entry;
        Bind(closeButton_, "CommonCloseBtn");
        Bind(lines_, "ScrollRect/View/Content");
        Bind(entry, "ScrollRect/View/Content/Text");
        entry->SetVisibility(Lumora::EVisibility::Collapsed);
        constexpr const char* GREEN = "##1E8A44";  // dark enough to read on the light card
        for (const auto& [id, buff] : CharacterManager::currentCharacterBuffs())
            SetWords(CopyOf(*entry), [words = buff.description()] { return words.GetRichDetail(GREEN); });
    }
    void OnFirstFrame() override { closeButton_->onClick.AddListener(this, &BasePanel::OnCloseClick); }
    void OnFrame() override {
        constexpr float AROUND = 210, LEAST = 340, MOST = 1100;
        root->SetSizeY(std::clamp(lines_->RectSize().y + AROUND, LEAST, MOST));
    }

private:
    engine::Ref<Lumora::UButton> closeButton_;
    engine::Ref<Lumora::UWidget> lines_;
};

REGISTER_COMPONENT(ActivatedEntryPanel)

}  // namespace Vantorel
