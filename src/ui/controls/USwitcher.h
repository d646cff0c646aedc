// Shows one option of a list. Two buttons, or the left and right arrow keys, select the previous and the next option.
#pragma once

#include "ui/controls/UButton.h"
#include "ui/controls/UOptionContent.h"

namespace Lumora {

class USwitcher final : public UOptionContent {
public:
    UButton* SubBtn() const { return subBtn_.Get(); }  ///< the button that selects the previous option
    void SetSubBtn(UButton* button);
    UButton* AddBtn() const { return addBtn_.Get(); }  ///< the button that selects the next option
    void SetAddBtn(UButton* button);

    FAction<USwitcher*> onSelectedChanged;
    FAction<USwitcher*, int, IListItem*> onRenderSwitcher;

    void Move(EMoveDirection direction) override;

    FIELDS_AND(UOptionContent, subBtn_, addBtn_)

protected:
    void OnInit() override;
    void ClearEvent() override;
    void OnMove(FAxisEventData& eventData) override;
    void OnSelectedChanged() override { onSelectedChanged.Invoke(this); }
    void OnRenderOption(int index, IListItem& item) override { onRenderSwitcher.Invoke(this, index, &item); }
    void UpdateVisuals() override;

private:
    void OnSubClick(UContent*, FPointerEventData&) { Step(-1); }
    void OnAddClick(UContent*, FPointerEventData&) { Step(1); }
    /// Selects another option, but never goes beyond the first or the last one. `by`: 1 for the next option, -1 for the previous one.
    void Step(int by);
    bool CanStep(EMoveDirection direction);

    Ref<UButton> subBtn_, addBtn_;
};

}  // namespace Lumora
