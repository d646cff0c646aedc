// The terms that a player agrees to before playing, and the age: who is younger than 16 can't go on. A first agreement leads straight into the
// first battle.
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
    engine::Ref<engine::Object> ageWnd;           ///< the picker
    engine::Ref<Lumora::UCentralList> loopList;   ///< its ages
    Lumora::UCentralList::Records ageDatas;       ///< 1 to 100, from the first opening of the picker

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
