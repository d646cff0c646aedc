// The base of controls that show one option of a list: its label in their title, its icon in their icon.
//
// The records of the options may be shared with others; the list itself is the control's own. Who changes it calls `RefreshOptions`.
//
// A controller of the component around it may mirror the selection: choosing an option turns to its page, and turning the page chooses it.
#pragma once

#include "ui/framework/containers/Items.h"
#include "ui/framework/controls/UContent.h"
#include "ui/framework/core/FListItem.h"

namespace Lumora {

class UOptionContent : public UContent, public ISupportDefaultData {
public:
    using Options = std::vector<std::shared_ptr<IListItem>>;
    Options options;
    void SetOptions(Options newOptions);
    virtual void RefreshOptions();

    int SelectedIndex() const { return selectedIndex_; }  ///< -1: none
    void SetSelectedIndex(int index) { Set(index, true); }
    /// Told also when it was selected before.
    void SelectOption(int index, bool sendCallback = true);
    /// Null when none is selected.
    IListItem* SelectedItem() const;

    const std::string& TabControllerName() const { return tabControllerName_; }
    void SetTabControllerName(const std::string& name);
    /// Null when the component around it has none of this name.
    FController* TabController() const;

    bool enabledLocalization = false;  ///< labels are ids of texts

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
    /// Shows the selected option, or that there is none.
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
    bool showsDefaultData_ = false;  ///< whose icons it shows itself
};

}  // namespace Lumora
