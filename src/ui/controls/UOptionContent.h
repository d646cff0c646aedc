// The base of controls that show one selected option out of several. The option's label is the control's title.
//
// After changing the vector `options`, or a record in it, call `RefreshOptions`. Other controls may share the records.
//
// The selection may be coupled with an `FController` of the component around the control (`TabControllerName`): selecting an option changes the
// controller to the state with the same index, and the other way round.
#pragma once

#include "ui/containers/Items.h"
#include "ui/controls/UContent.h"
#include "ui/core/FListItem.h"

namespace Lumora {

class UOptionContent : public UContent, public ISupportDefaultData {
public:
    using Options = std::vector<std::shared_ptr<IListItem>>;
    Options options;
    void SetOptions(Options newOptions);
    virtual void RefreshOptions();

    int SelectedIndex() const { return selectedIndex_; }  ///< index of the selected option, or -1; can be too large after `options` has got shorter
    void SetSelectedIndex(int index) { Set(index, true); }
    /// Selects an option. Unlike `SetSelectedIndex`, notifies listeners even if the option was selected already.
    void SelectOption(int index, bool sendCallback = true);
    /// Returns the record of the selected option; null if none is selected.
    IListItem* SelectedItem() const;

    const std::string& TabControllerName() const { return tabControllerName_; }
    void SetTabControllerName(const std::string& name);
    /// Returns the `FController` that is coupled with the selection: its state has the same index as the selected option. Null if there is none.
    FController* TabController() const;

    bool enabledLocalization = false;  ///< true: the options' labels are text ids, to be translated

    bool UseDefaultData() const override { return useDefaultData_; }
    void PreviewInRuntime() override { TakeDefaultData(); }

    void ListFields(engine::FieldList& list);

protected:
    void OnInit() override;
    void OnEnableInRuntime() override;
    void StartInRuntime() override;
    void OnControllerPageChanged(FController& controller, bool isInstant) override;

    virtual void OnSelectedChanged() = 0;
    virtual void OnRenderOption(int index, IListItem& item) = 0;
    /// Shows the label of the selected option as the title, and also its icon if the options come from the template. Then calls `OnRenderOption`.
    /// Hides title and icon if no option is selected.
    virtual void UpdateVisuals();
    void Set(int index, bool sendCallback);

private:
    int Clamped(int index) const;
    void MarkSelected();
    void FollowTabController();
    void TakeDefaultData();

    int selectedIndex_ = -1;
    std::string tabControllerName_ = Defines::EMPTY;
    bool useDefaultData_ = false;
    std::vector<FListItem> defaultData_;
    /// True once the control has copied its options from its template (`defaultData_`). Only then does it also show the icon of the selected option.
    bool showsDefaultData_ = false;
};

}  // namespace Lumora
