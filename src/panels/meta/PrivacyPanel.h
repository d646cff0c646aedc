// Asks the player to agree to the terms, and for his age. A player who selects an age under 16 can't go on; he may also select none. The first
// agreement on a device starts the first battle.
#pragma once

#include "engine/scene/Object.h"
#include "panels/BasePanel.h"
#include "ui/containers/UCentralList.h"
#include "ui/controls/UButton.h"

namespace Vantorel {

class PrivacyPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UButton> agreeBtn, userAgreementBtn, privacyButton;
    engine::Ref<Lumora::UButton> ageBtn;          ///< opens `ageWnd`, and shows the selected age
    engine::Ref<engine::Object> ageWnd;           ///< the window in which the player selects his age
    engine::Ref<Lumora::UCentralList> loopList;   ///< the list from which the player selects his age
    Lumora::UCentralList::Records ageDatas;       ///< items of `loopList`: the ages 1 to 100; empty until `ageWnd` opens

    void OnCreated() override;
    void OnFirstFrame() override;

private:
    void OpenUserAgreement();
    void OpenPrivacyProtocol();
    void OnAgeBtnClicked();
    void OnListSelectedChanged(Lumora::ListContainer* list);
    void OnListItemClicked(Lumora::UButton* button, Lumora::FPointerEventData& data, Lumora::IListItem* item);
    void OnCloseAgeWnd();
    void OnAgree();
};

}  // namespace Vantorel
