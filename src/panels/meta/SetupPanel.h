// The settings: sound, quality of effects, language, the player's account, and the button of the privacy policy.
#pragma once

#include "panels/BasePanel.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UText.h"
#include "ui/widgets/ULayoutBox.h"

namespace Vantorel {

class SetupPanel final : public BasePanel {
public:
    engine::Ref<Lumora::UWidget> mainPanel, confirmPanel, languagePanel;  ///< parts of the panel: settings; question before a logout; languages
    engine::Ref<Lumora::UButton> musicButton, qualityButton, userCenter, loginAndOut, gdpr, closeButton, languageButton;

    void OnCreated() override;
    void OnFirstFrame() override;
    /// Handles `PanelRequest::Refresh`, which is sent when the player has logged out: updates the button for login and logout.
    void OnRequest(PanelRequest request) override;

    void SetSwitch(Lumora::UButton& button, bool flag) { button.SetIsSelected(flag); }
    void CheckLogin();

private:
    using Click = void(Lumora::UContent*, Lumora::FPointerEventData&);
    Click OnMusicButtonClick, OnQualityButtonClick, OnUserCenterClick, OnGdprClick, OnLoginClick;
    Click OpenConfirmPanel, OpenLanguagePanel, Logout;
    void Hide(Lumora::UContent*, Lumora::FPointerEventData&, engine::Ref<Lumora::UWidget> part);
    void SelectLanguage(Lumora::UContent*, Lumora::FPointerEventData&, std::string locale);
    void AddLanguages();

    engine::Ref<Lumora::ULayoutBox> layout_;
    engine::Ref<Lumora::UButton> languagePrefab_;
    bool hasLanguages_ = false;
};

}  // namespace Vantorel
