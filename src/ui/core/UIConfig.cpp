#include "ui/core/UIConfig.h"

#include <algorithm>
#include <cassert>

#include "engine/base/Statics.h"
#include "engine/canvas/Canvas.h"
#include "engine/render/Material.h"
#include "engine/system/Screen.h"
#include "ui/controls/UComponent.h"
#include "ui/core/Defines.h"
#include "ui/core/ILocalization.h"
#include "ui/core/ListPool.h"
#include "ui/core/Utils.h"

using engine::Vector2;

namespace Lumora {

REGISTER_DATA_ASSET(UIConfig)

FText UIConfig::adaptationPlatformName, UIConfig::currentLanguageName;

namespace {

engine::AssetRef<UIConfig> installedConfig;
AT_START = engine::RegisterReset([] {
    installedConfig = nullptr;
    UIConfig::onLanguageChanged.Clear();
    FRichTextTheme::defaultTheme = nullptr;
});

FText PageOf(std::string name) {
    std::transform(name.begin(), name.end(), name.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; });
    return FText(name);
}

/// Returns the first record of a list that has this id; null when there is none.
template <class T, class Id>
const T* FindRecord(const std::vector<T>& list, Id T::* id, std::string_view wanted) {
    auto found = std::find_if(list.begin(), list.end(), [&](const T& record) { return record.*id == wanted; });
    return found == list.end() ? nullptr : &*found;
}

/// Returns the last record of a list that has this key, because in some lists a later record replaces an earlier one. Null when there is none.
template <class T, class Key, class Wanted>
const T* FindLast(const std::vector<T>& list, Key T::* key, const Wanted& wanted) {
    auto found = std::find_if(list.rbegin(), list.rend(), [&](const T& record) { return record.*key == wanted; });
    return found == list.rend() ? nullptr : &*found;
}

std::string TextOf(const std::vector<FEmojiToText>& list, std::string_view id) {
    auto found = std::find_if(list.begin(), list.end(), [&](const FEmojiToText& entry) { return entry.id == id && !entry.text.empty(); });
    return found == list.end() ? "" : found->text;
}

/// Calls `visit` for every widget on the root canvas, also for inactive ones. Widgets that an earlier call destroyed are skipped.
template <class F>
void ForEachWidget(const F& visit) {
    engine::Canvas* canvas = UWidget::RootCanvas();
    if (!canvas) return;
    auto widgets = ListPool<engine::Ref<UWidget>>::Get();
    for (UWidget* widget : canvas->GetObject().GetAllInChildren<UWidget>(engine::Inactive::Included)) widgets->push_back(widget);
    for (const auto& widget : widgets)
        if (widget) visit(*widget);
}

std::vector<int> PropertyIds(const std::vector<std::string>& names) {
    std::vector<int> ids;
    for (const std::string& name : names)
        if (!name.empty()) ids.push_back(engine::PropertyId(name));
    return ids;
}

}  // namespace

// --- The installed configuration -----------------------------------------------------------------------------------------

UIConfig& UIConfig::Instance() {
    assert(installedConfig && "the framework needs its configuration first: see UIConfig::SetConfig");
    return *installedConfig;
}

engine::Signal<> UIConfig::onLanguageChanged;

bool UIConfig::HasInstance() { return static_cast<bool>(installedConfig); }

void UIConfig::SetConfig(engine::AssetRef<UIConfig> config) {
    installedConfig = std::move(config);
    if (installedConfig) installedConfig->Init();
}

void UIConfig::Init() {
    emojiDataDict_.clear();
    for (const FEmojiData& emoji : emojiDataList) emojiDataDict_[emoji.id] = &emoji;
    sortingIconDataList_.clear();
    for (const FEmojiData& icon : iconDataList) sortingIconDataList_.push_back(&icon);
    std::sort(sortingIconDataList_.begin(), sortingIconDataList_.end(), [](auto* a, auto* b) { return a->id.size() > b->id.size(); });

    defaultTheme.Init();
    for (FRichTextTheme& theme : textThemeList) theme.Init();
    FRichTextTheme::defaultTheme = &defaultTheme;

    matFloatIdList = PropertyIds(matFloatList);
    matVectorIdList = PropertyIds(matVectorList);
    spriteSizeLimit = std::min({spriteSizeLimit, atlasWidth, atlasHeight});  // so every accepted sprite fits an empty page

    SetAdaptationPlatform(adaptationPlatform);
    SetLanguage(currentLanguage);
}

// --- Platform, language and resolution -----------------------------------------------------------------------------------

float UIConfig::GetCurrentAdaptationScale() const {
    switch (adaptationPlatform) {
        case EPlatform::Mobile: return mobileAdaptationScale;
        case EPlatform::Standalone: return standaloneAdaptationScale;
        case EPlatform::Console: return consoleAdaptationScale;
    }
    return 1;
}

Vector2 UIConfig::CanvasScalerResolution() const {
    Vector2 size = standardResolution / GetCurrentAdaptationScale();
    if (engine::Screen::IsPortrait() == (size.x < size.y)) return size;
    return {size.y, size.x};
}

void UIConfig::SetAdaptationPlatform(EPlatform platform) {
    adaptationPlatformName = PageOf(engine::NameOf(platform));
    if (platform == adaptationPlatform) return;
    adaptationPlatform = platform;
    if (engine::Canvas* canvas = UWidget::RootCanvas()) Utils::SyncCanvasScalerSetting(*canvas);
    ForEachWidget([](UWidget& widget) {
        if (auto* component = dynamic_cast<UComponent*>(&widget)) component->TryChangePage(Defines::C_PLATFORM, adaptationPlatformName, true, true);
    });
}

void UIConfig::SetLanguage(ELanguage language) {
    currentLanguageName = PageOf(engine::NameOf(language));
    if (language == currentLanguage) return;
    currentLanguage = language;
    ForEachWidget([](UWidget& widget) {
        engine::Ref<UWidget> present = &widget;
        if (auto* component = dynamic_cast<UComponent*>(&widget)) component->TryChangePage(Defines::C_LOCALIZATION, currentLanguageName, true, true);
        if (auto* localized = dynamic_cast<ILocalization*>(present.Get())) localized->RefreshLocalization();
    });
    onLanguageChanged();
}

// --- Look-ups ------------------------------------------------------------------------------------------------------------

const FCustomSafeArea* UIConfig::TryGetCustomSafeArea(std::string_view deviceModel) const {
    return FindRecord(customSafeAreaList, &FCustomSafeArea::deviceModel, deviceModel);
}

engine::Shader* UIConfig::TryGetShader(std::string_view name) const {
    for (const auto& shader : defaultShaders)
        if (shader && shader->Name() == name) return shader.Get();
    return nullptr;
}

const FQuickTween* UIConfig::TryGetQuickTween(std::string_view id) const { return FindRecord(quickTweenList, &FQuickTween::id, id); }

const FTextStyle* UIConfig::TryGetTextStyle(std::string_view id) const {
    return Utils::IsEmpty(id) ? nullptr : FindRecord(textStyleList, &FTextStyle::id, id);
}

const FRichTextTheme& UIConfig::GetRichTextTheme(std::string_view key) const {
    const FRichTextTheme* theme = Utils::IsEmpty(key) ? nullptr : FindRecord(textThemeList, &FRichTextTheme::id, key);
    return theme ? *theme : defaultTheme;
}

const FGradientMap* UIConfig::TryGetGradientMap(const engine::Color& key) const {
    for (const FGradientMap& map : gradientMap)
        if (Utils::Compare(map.colorKey, key)) return &map;
    return nullptr;
}

const FEmojiData* UIConfig::TryGetEmojiData(std::string_view id) const {
    auto found = emojiDataDict_.find(id);
    return found == emojiDataDict_.end() ? nullptr : found->second;
}

const FEmojiData* UIConfig::TryGetIconData(std::string_view source) const {
    for (const FEmojiData* icon : sortingIconDataList_)
        if (source.starts_with(icon->id)) return icon;
    return nullptr;
}

std::string UIConfig::TryGetEmojiToTextData(std::string_view id) const { return TextOf(emojiToTextList, id); }
std::string UIConfig::TryGetDefaultEmojiToTextData(std::string_view id) const { return TextOf(defaultEmojiToTextList, id); }

const FKeyCode* UIConfig::TryGetKeyBinding(engine::Key key) const { return FindLast(keyBindingList, &FKeyCode::key, key); }
bool UIConfig::CanBeBound(engine::Key key) const {
    return std::find(keyBindingBlackList.begin(), keyBindingBlackList.end(), key) == keyBindingBlackList.end();
}

const FRedDotInfo* UIConfig::TryGetRedDotInfo(std::string_view key) const {
    return Utils::IsEmpty(key) ? nullptr : FindLast(redDotInfo, &FRedDotInfo::key, key);
}

// --- Fields --------------------------------------------------------------------------------------------------------------

void UIConfig::ListFields(engine::FieldList& fieldList) {
#define LIST(...) fieldList.Add(#__VA_ARGS__, __VA_ARGS__)
    LIST(standardResolution, orthographic, planeDistance, cameraFOV, targetDisplay, customSafeAreaList);
    LIST(interactivePlatform, adaptationPlatform, mobileAdaptationScale, standaloneAdaptationScale, consoleAdaptationScale, currentLanguage);
    LIST(doubleClickThreshold, longPressThreshold, longPressInterval);
    LIST(defaultShaders, tooltip, scrollbar, selectorPopup, promptPopupUrl, popupOrder);
    LIST(openSoundUrl, closeSoundUrl, environmentSoundUrl, clickSoundUrl, pressSoundUrl, hoverSoundUrl, selectedSoundUrl, longPressSoundUrl);
    LIST(matFloatList, matVectorList);
    LIST(quickTweenList, buttonFadeDuration, commonDuration, commonFadeDuration, customEventClassNameList, buttonCallbackEvents);
    LIST(textStyleList, defaultTheme, textThemeList, gradientMap);
    LIST(underlineOffset, underlineHeight, strikelineHeight, underlineIndentation, strikelineIndentation, markIndentation, markOpacity, markColor,
         smallFontSize, normalFontSize, largeFontSize);
    LIST(emojiInterval, absoluteSizeThreshold, emojiDataList, iconDataList, defaultEmojiToText, emojiToTextList, defaultEmojiToTextList,
         defaultOmitText, autoUseNonStopSpace);
    LIST(keyBindingList, keyBindingBlackList, keyboardAdapterTopPadding, keyboardAdapterHideDelay, keyboardAdapterDeviceWhiteList);
    LIST(staticBlurSetting, dynamicBlurSetting, guideBlurSetting, guideBlurMixValue, layer, renderEnvironments, redDotInfo);
    LIST(guideScaleDuration, guideScaleEase, guidePopupDuration, guideFadeDuration);
    LIST(atlasWidth, atlasHeight, spriteSizeLimit, logLevel);
#undef LIST
}

}  // namespace Lumora
