#include "panels/meta/SetupPanel.h"

#include "archive/GameLanguage.h"
#include "archive/SaveUtil.h"
#include "archive/SoundManager.h"
#include "core/HttpConst.h"
#include "core/Language.h"
#include "core/PlatformPort.h"
#include "core/ProjectSetting.h"
#include "engine/animation/ClipPlayer.h"
#include "panels/Copies.h"
#include "panels/Words.h"

namespace Vantorel {

REGISTER_COMPONENT(SetupPanel)

using Lumora::EVisibility;
using Lumora::FPointerEventData;
using Lumora::UContent;

namespace {

/// Shows a card above the settings, and plays its opening clip from the start.
void Show(Lumora::UWidget& card) {
    card.SetVisibility(EVisibility::SelfHitTestInvisible);
    auto* clips = card.GetObject().Get<engine::ClipPlayer>();
    if (!clips) return;
    clips->Rewind();
    clips->Play();
}

bool IsOn(const char* setting) { return SaveUtil::HasKey(setting) && SaveUtil::GetBool(setting); }

}  // namespace

void SetupPanel::OnCreated() {
    BasePanel::OnCreated();
    Bind(mainPanel, "Themain");
    Bind(musicButton, "Themain/CommonTanKuangBg/SwitchMusic");
    Bind(qualityButton, "Themain/CommonTanKuangBg/SwitchQuality");
    Bind(languageButton, "Themain/CommonTanKuangBg/SettingButton");
    Bind(userCenter, "Themain/CommonTanKuangBg/LoginGrid/UserCenter");
    Bind(loginAndOut, "Themain/CommonTanKuangBg/LoginGrid/LoginAndOut");
    Bind(closeButton, "Themain/CommonTanKuangBg/CloseBtn");
    Bind(gdpr, "Themain/BtnGrid/GdprBtn");
    Bind(confirmPanel, "Smallbounced");
    Bind(languagePanel, "Language");
    Bind(layout_, "Language/LanguageRect/View/Content");
    Bind(languagePrefab_, "Language/LanguageRect/View/Content/SettingButton");
}

void SetupPanel::OnFirstFrame() {
    SetSwitch(*musicButton, !IsOn(SaveConst::keyIsMuted));
    SetSwitch(*qualityButton, IsOn(SaveConst::keyHighQuality));
    for (const auto& card : {confirmPanel, languagePanel}) card->SetVisibility(EVisibility::Hidden);
    musicButton->onClick.AddListener(this, &SetupPanel::OnMusicButtonClick);
    qualityButton->onClick.AddListener(this, &SetupPanel::OnQualityButtonClick);
    userCenter->onClick.AddListener(this, &SetupPanel::OnUserCenterClick);
    gdpr->onClick.AddListener(this, &SetupPanel::OnGdprClick);
    closeButton->onClick.AddListener(this, &BasePanel::OnCloseClick);
    languageButton->onClick.AddListener(this, &SetupPanel::OpenLanguagePanel);
    SetWords(*languageButton->Title(), [] { return GameLanguage::NativeName(Language::Texts().Selected()); });
    CheckLogin();
}

void SetupPanel::OnRequest(PanelRequest request) {
    if (request == PanelRequest::Refresh) CheckLogin();
}

// --- Sound and effects ---

void SetupPanel::OnMusicButtonClick(UContent*, FPointerEventData&) { SoundManager::SetMute(!IsOn(SaveConst::keyIsMuted)); }

void SetupPanel::OnQualityButtonClick(UContent*, FPointerEventData&) {
    bool isHigh = !IsOn(SaveConst::keyHighQuality);
    SaveUtil::SetBool(SaveConst::keyHighQuality, isHigh);
    ProjectSetting::Get().effectQuality = isHigh ? EffectQuality::High : EffectQuality::Middle;
}

// --- Account ---

void SetupPanel::CheckLogin() {
    bool hasLogin = PlatformPort::Get().HasLogin();
    loginAndOut->TryChangePage("highlight", hasLogin ? 0 : 1, true);
    loginAndOut->onClick.SetListener(this, hasLogin ? &SetupPanel::OpenConfirmPanel : &SetupPanel::OnLoginClick);
}

void SetupPanel::OnUserCenterClick(UContent*, FPointerEventData&) { PlatformPort::Get().OpenAccountCentre(); }
void SetupPanel::OnGdprClick(UContent*, FPointerEventData&) { PlatformPort::Get().OpenPrivacyProtocol(); }

void SetupPanel::OnLoginClick(UContent*, FPointerEventData&) {
    PlatformPort::Get().Login();  // a successful login closes this panel in a later frame
    CheckLogin();
}

void SetupPanel::OpenConfirmPanel(UContent*, FPointerEventData&) {
    engine::Ref<Lumora::UButton> yes, no, close;
    engine::Ref<Lumora::UText> question;
    Bind(yes, "Smallbounced/YesBtn");
    Bind(no, "Smallbounced/NoBtn");
    Bind(close, "Smallbounced/CommonCloseBtn");
    Bind(question, "Smallbounced/__text");
    yes->onClick.SetListener(this, &SetupPanel::Logout);
    no->onClick.SetListener(this, &SetupPanel::Hide, confirmPanel);
    close->onClick.SetListener(this, &SetupPanel::Hide, confirmPanel);
    SetWords(*question, [] {  // without a server an account has no number, only a name in the player's language
        PlatformPort& platform = PlatformPort::Get();
        return Language::Texts().Format(Language::Logout, {HttpConst::HasServer() ? platform.Pid() : platform.Username()});
    });
    Show(*confirmPanel);
}

void SetupPanel::Logout(UContent*, FPointerEventData&) {
    PlatformPort::Get().Logout();
    Close();
}

void SetupPanel::Hide(UContent*, FPointerEventData&, engine::Ref<Lumora::UWidget> part) { part->SetVisibility(EVisibility::Hidden); }

// --- Language ---

void SetupPanel::OpenLanguagePanel(UContent*, FPointerEventData&) {
    engine::Ref<Lumora::UButton> close;
    Bind(close, "Language/CommonCloseBtn");
    close->onClick.SetListener(this, &SetupPanel::Hide, languagePanel);
    if (!hasLanguages_) AddLanguages();
    Show(*languagePanel);
}

void SetupPanel::AddLanguages() {
    hasLanguages_ = true;
    languagePrefab_->SetVisibility(EVisibility::Collapsed);
    for (const std::string& locale : Language::Texts().Locales()) {
        Lumora::UButton& entry = CopyOf(*languagePrefab_);
        entry.Title()->SetText(GameLanguage::NativeName(locale));
        entry.onClick.SetListener(this, &SetupPanel::SelectLanguage, locale);
    }
    constexpr size_t AROUND = 200, ROW = 148;  // canvas units; a row has two languages
    languagePanel->SetSizeY(static_cast<float>(AROUND + (Language::Texts().Locales().size() + 1) / 2 * ROW));
}

void SetupPanel::SelectLanguage(UContent*, FPointerEventData&, std::string locale) {
    GameLanguage::Choose(locale);
    languagePanel->SetVisibility(EVisibility::Hidden);
}

}  // namespace Vantorel
