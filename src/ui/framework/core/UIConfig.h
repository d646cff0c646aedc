// The configuration of the whole framework: one designer-written file, installed before anything else of it runs.
//
//     UIConfig::SetConfig(ULoader::Instance().LoadAssetSync<UIConfig>("UIConfig", "Lumora/Config/UIConfig"));
//
// Times are seconds of the player's time. Look-ups that find nothing answer null.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/render/Shader.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Layers.h"
#include "ui/framework/core/FBlurSetting.h"
#include "ui/framework/core/FEmojiData.h"
#include "ui/framework/core/FGradientMap.h"
#include "ui/framework/core/FKeyCode.h"
#include "ui/framework/core/FQuickTween.h"
#include "ui/framework/core/FRedDotInfo.h"
#include "ui/framework/core/FRenderEnvironment.h"
#include "ui/framework/core/FRichTextTheme.h"
#include "ui/framework/core/FText.h"
#include "ui/framework/core/FTextStyle.h"
#include "ui/framework/core/FWidgetTemplate.h"
#include "ui/framework/core/QDebug.h"
#include "ui/framework/widgets/FCallback.h"

namespace Lumora {

enum class EPlatform { Mobile, Standalone, Console };
ENUM_NAMES(EPlatform, Mobile, Standalone, Console)

enum class ELanguage { Chinese, English, French, German, Italian, Japanese, Korean, Portuguese, Russian, Spanish };
ENUM_NAMES(ELanguage, Chinese, English, French, German, Italian, Japanese, Korean, Portuguese, Russian, Spanish)

/// What is free of notches on a device whose own answer is wrong. In pixels, from the lower left corner of its upright screen.
struct FCustomSafeArea {
    std::string deviceModel;
    engine::Vector2 standardResolution;  ///< the screen on which the area was measured
    engine::Rect safeArea;
    FIELDS(deviceModel, standardResolution, safeArea)
};

class UIConfig final : public engine::DataAsset {
public:
    static constexpr const char* ConfigName = "UIConfig";

    /// Asserts that one was installed.
    static UIConfig& Instance();
    static bool HasInstance();
    static void SetConfig(engine::AssetRef<UIConfig> config);

    // --- Resolution and camera ---
    engine::Vector2 standardResolution{1920, 1080};  ///< what the screens are designed for
    bool orthographic = false;
    float planeDistance = 100;  ///< from the camera to the interface; see `ActPlaneDistance`
    int cameraFOV = 60;
    int targetDisplay = 1;
    std::vector<FCustomSafeArea> customSafeAreaList;

    float ActPlaneDistance() const { return orthographic ? 600 : planeDistance; }
    bool IsVerticalScreenGame() const { return standardResolution.x < standardResolution.y; }
    /// What the root canvas is never smaller than, as the screen is held now.
    engine::Vector2 CanvasScalerResolution() const;
    const FCustomSafeArea* TryGetCustomSafeArea(std::string_view deviceModel) const;

    // --- Platform and language: each is also a page of every controller named after it ---
    EPlatform interactivePlatform = EPlatform::Mobile;  ///< how the player points: without a mouse nothing is highlighted
    EPlatform adaptationPlatform = EPlatform::Mobile;
    float mobileAdaptationScale = 1, standaloneAdaptationScale = 0.8f, consoleAdaptationScale = 0.64f;
    ELanguage currentLanguage = ELanguage::Chinese;
    static FText adaptationPlatformName, currentLanguageName;  ///< "mobile", "english"

    float GetCurrentAdaptationScale() const;
    void SetAdaptationPlatform(EPlatform platform);
    void SetLanguage(ELanguage language);

    // --- Pressing ---
    float doubleClickThreshold = 0.2f, longPressThreshold = 0.2f, longPressInterval = 0.1f;

    // --- Shaders, templates, sounds ---
    std::vector<engine::AssetRef<engine::Shader>> defaultShaders;
    FWidgetTemplate tooltip, scrollbar, selectorPopup;
    std::string promptPopupUrl;
    int popupOrder = 30000;
    /// What a control plays that has a sound switched on, but none of its own.
    std::string openSoundUrl, closeSoundUrl, environmentSoundUrl, clickSoundUrl, pressSoundUrl, hoverSoundUrl, selectedSoundUrl, longPressSoundUrl;

    engine::Shader* TryGetShader(std::string_view name) const;

    // --- Properties that a drawable carries over into its copies of a material ---
    std::vector<std::string> matFloatList, matVectorList;
    std::vector<int> matFloatIdList, matVectorIdList;  ///< the same as ids, made by `Init`

    // --- Movement and bound methods ---
    std::vector<FQuickTween> quickTweenList;
    float buttonFadeDuration = 0.2f, commonDuration = 0.2f, commonFadeDuration = 0.2f;
    std::vector<std::string> customEventClassNameList;  ///< classes whose methods templates may bind, after the framework's own
    std::vector<FCallback> buttonCallbackEvents;  ///< run by every button that uses the global events

    const FQuickTween* TryGetQuickTween(std::string_view id) const;

    // --- Texts ---
    std::vector<FTextStyle> textStyleList;
    FRichTextTheme defaultTheme{"NONE"};
    std::vector<FRichTextTheme> textThemeList;
    std::vector<FGradientMap> gradientMap;
    float underlineOffset = 1;  ///< below its line, in thicknesses
    float underlineHeight = 0.1f, strikelineHeight = 0.2f;  ///< shares of the line's height
    float underlineIndentation = 0.05f, strikelineIndentation = 0.05f, markIndentation = 0.05f;  ///< shares of the font's size
    float markOpacity = 0.5f;
    engine::Color markColor{1, 0.92156863f, 0.015686275f, 1};
    int smallFontSize = 12, normalFontSize = 14, largeFontSize = 16;

    const FTextStyle* TryGetTextStyle(std::string_view id) const;
    /// The default one when there is none of this name.
    const FRichTextTheme& GetRichTextTheme(std::string_view key) const;
    const FGradientMap* TryGetGradientMap(const engine::Color& key) const;

    // --- Emoji and icons in texts ---
    float emojiInterval = 0.25f;
    int absoluteSizeThreshold = 100;  ///< as high as this, an emoji keeps its own size
    std::vector<FEmojiData> emojiDataList, iconDataList;
    std::string defaultEmojiToText = "[表情]";
    std::vector<FEmojiToText> emojiToTextList, defaultEmojiToTextList;
    std::string defaultOmitText = "...";
    bool autoUseNonStopSpace = true;

    const FEmojiData* TryGetEmojiData(std::string_view id) const;
    /// The icon with the longest name that the text begins with.
    const FEmojiData* TryGetIconData(std::string_view source) const;
    /// Empty when there is none.
    std::string TryGetEmojiToTextData(std::string_view id) const;
    std::string TryGetDefaultEmojiToTextData(std::string_view id) const;

    // --- Keys ---
    std::vector<FKeyCode> keyBindingList;
    std::vector<engine::Key> keyBindingBlackList;  ///< cannot be bound

    const FKeyCode* TryGetKeyBinding(engine::Key key) const;
    bool CanBeBound(engine::Key key) const;

    // --- On-screen keyboard ---
    float keyboardAdapterTopPadding = 10, keyboardAdapterHideDelay = 0.2f;
    std::vector<std::string> keyboardAdapterDeviceWhiteList;  ///< devices that keep the platform's own input box

    // --- Blur, models, badges, guide ---
    FBlurSetting staticBlurSetting = FBlurSetting::defaultSetting, dynamicBlurSetting = FBlurSetting::fastSetting;
    FBlurSetting guideBlurSetting = FBlurSetting::fastSetting;
    float guideBlurMixValue = 0.2f;
    engine::Layer layer = engine::Layer::Default;  ///< of models
    std::vector<FRenderEnvironment> renderEnvironments;
    std::vector<FRedDotInfo> redDotInfo;
    float guideScaleDuration = 0.5f;
    engine::Ease guideScaleEase = engine::Ease::InOutSine;
    float guidePopupDuration = 5, guideFadeDuration = 0.2f;

    const FRedDotInfo* TryGetRedDotInfo(std::string_view key) const;

    // --- Dynamic atlas ---
    int atlasWidth = 512, atlasHeight = 512;
    int spriteSizeLimit = 256;  ///< no larger than a page: see `Init`

    ELogType logLevel = ELogType::Log;

    /// Makes the look-ups; by `SetConfig`.
    void Init();

    void ListFields(engine::FieldList& list);

private:
    std::unordered_map<std::string_view, const FEmojiData*> emojiDataDict_;
    std::vector<const FEmojiData*> sortingIconDataList_;  ///< longest names first
};

}  // namespace Lumora
