// A panel for developers, which gives items, levels, activities and buffs at a touch. No button that players see opens it;
// `./play --open GmPanel` does.
#pragma once

#include <cstddef>
#include <vector>

#include "core/GameTypes.h"
#include "panels/BasePanel.h"
#include "ui/controls/UButton.h"
#include "ui/controls/UInputField.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

class GmPanel final : public BasePanel {
public:
    void OnCreated() override;
    void OnFirstFrame() override;

private:
    // --- Items ---
    void OnSelectLeftItemClick();
    void OnSelectRightItemClick();
    void ShowItem();
    void OnAddItemClick();

    // --- Progress ---
    void OnUnlockLevelClick();
    void OnSigninAddDayClick();
    void OnRookieTaskAddDayClick();
    void OnUnlockAllActivityClick();
    void OnlockAllActivityClick();

    // --- The running battle, and expressions ---
    void OnAddBuffClick();
    void OnAccBall();
    void OnEval();

    std::vector<ItemType> items_;  ///< all item types, in the order of their numbers
    size_t itemIndex_ = 1;
    engine::Ref<Lumora::UButton> itemLeftSelector_, itemRightSelector_;
    engine::Ref<Lumora::UText> itemText_;
    engine::Ref<Lumora::UInputField> addItemInputField_;
    engine::Ref<Lumora::UInputField> addBuffInputField_;  ///< takes a buff as "id;level;count", or an expression for `ArchiveUtil::Eval`
};

}  // namespace Vantorel
