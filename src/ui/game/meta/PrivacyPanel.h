// Asks the player to agree to the terms, and for the age: players under 16 can't go on. The first agreement on a device starts the first battle.
#pragma once

#include "engine/scene/Object.h"
#include "ui/framework/containers/UCentralList.h"
#include "ui/framework/controls/UButton.h"
#include "ui/game/BasePanel.h"

namespace Vantorel {

class PrivacyPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UButton> agreeBtn, userAgreementBtn, privacyButton;
    engine::Ref<Lumora::UButton> ageBtn;          ///< its title is the chosen age
    engine::Ref<engine::Object> ageWnd;           ///< the window in which the player picks an age
    engine::Ref<Lumora::UCentralList> loopList;   ///< the ages in that window
    Lumora::UCentralList::Records ageDatas;       ///< 1 to 100; empty until the window is opened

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
