#include "panels/meta/PrivacyPanel.h"

#include <string>
#include <utility>

#include "archive/PanelInfos.h"
#include "archive/SaveUtil.h"
#include "archive/SceneController.h"
#include "core/LogAf.h"
#include "core/PlatformPort.h"
#include "panels/Clicks.h"
#include "panels/GUIConst.h"
#include "panels/UIManager.h"
#include "ui/drawables/UBaseText.h"

namespace Vantorel {

REGISTER_COMPONENT(PrivacyPanel)

static constexpr int OLD_ENOUGH = 16;

void PrivacyPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(agreeBtn, "Button3");
    Bind(userAgreementBtn, "CommonTanKuangBg/UserAgreementButton");
    Bind(privacyButton, "CommonTanKuangBg/PrivacyButton");
    Bind(ageBtn, "CommonTanKuangBg/AgeButton");
    Bind(loopList, "tanchuang/List");
    ageWnd = root->GetObject().FindChild("tanchuang");
    for (const char* closing : {"tanchuang/Background", "tanchuang/Ok"}) {
        engine::Ref<Lumora::UButton> button;
        Bind(button, closing);
        OnClick(*button, this, &PrivacyPanel::OnCloseAgeWnd);
    }
}

void PrivacyPanel::OnFirstFrame() {
    OnClick(*agreeBtn, this, &PrivacyPanel::OnAgree);
    OnClick(*userAgreementBtn, this, &PrivacyPanel::OpenUserAgreement);
    OnClick(*privacyButton, this, &PrivacyPanel::OpenPrivacyProtocol);
    OnClick(*ageBtn, this, &PrivacyPanel::OnAgeBtnClicked);
    loopList->onSelectedChanged.AddListener(this, &PrivacyPanel::OnListSelectedChanged);
    loopList->onClick.AddListener(this, &PrivacyPanel::OnListItemClicked);
}

void PrivacyPanel::OpenUserAgreement() { PlatformPort::Get().OpenUserAgreement(); }
void PrivacyPanel::OpenPrivacyProtocol() { PlatformPort::Get().OpenPrivacyProtocol(); }

// --- The age ---

void PrivacyPanel::OnAgeBtnClicked() {
    constexpr int OLDEST = 100;
    ageWnd->SetActive(true);
    if (ageDatas.empty()) {
        for (int age = 1; age <= OLDEST; ++age) {
            ageDatas.push_back(std::make_shared<Lumora::FListItem>());
            ageDatas.back()->id = ageDatas.back()->label = std::to_string(age);
        }
        loopList->SetList(ageDatas);
        loopList->SelectItem(OLD_ENOUGH - 1, true);
    }
    // Moves the selected age to the middle of the list immediately. If the list scrolled there, a second tap would stop it on the way, at another
    // age.
    loopList->RefreshList();
}

void PrivacyPanel::OnListSelectedChanged(Lumora::ListContainer* list) { ageBtn->Title()->SetText(std::to_string(list->SelectedIndex() + 1)); }

void PrivacyPanel::OnListItemClicked(Lumora::UButton*, Lumora::FPointerEventData&, Lumora::IListItem* item) {
    loopList->SelectItem(std::stoi(item->id) - 1, true);
}

void PrivacyPanel::OnCloseAgeWnd() {
    loopList->ChooseNow();  // the list may still scroll: selects the age that is in its middle now
    ageWnd->SetActive(false);
}

// --- The agreement ---

void PrivacyPanel::OnAgree() {
    int chosen = loopList->SelectedIndex();  // -1: a player who selects no age counts as old enough
    if (chosen >= 0 && chosen + 1 < OLD_ENOUGH) {
        auto refusal = std::make_shared<CheckBoxInfo>();
        refusal->mode = CheckMode::Ok;
        refusal->content = "120063";
        refusal->confirmText = "100065";
        if (BasePanel* box = UIManager::Instance()->OpenUI(GUIConst::CHECK_BOX)) box->Init(std::move(refusal));
        return;
    }
    SaveUtil::OnAgreePrivacy();
    // After a login the account is still unknown until the game's server answers, which may take minutes.
    if (!PlatformPort::Get().HasLogin() || PlatformPort::Get().Pid() == SaveUtil::NO_ACCOUNT) SceneController::Instance()->agree = true;
    Close();
    if (!SaveUtil::HasKey(SaveConst::keyEverEnterGame) || !SaveUtil::GetBool(SaveConst::keyEverEnterGame)) {
        SaveUtil::SetBool(SaveConst::keyEverEnterGame, true);
        SceneController::LoadSceneForName("DemoScene", 0.5f);
    }
    LogAfCommon("af_complete_protocol");
}

}  // namespace Vantorel
