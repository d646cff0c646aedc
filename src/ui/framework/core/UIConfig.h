// The configuration of the whole framework: one file, written by designers. Install it before using anything else of the framework:
//
//     UIConfig::SetConfig(ULoader::Instance().LoadAssetSync<UIConfig>("UIConfig", "Lumora/Config/UIConfig"));
//
// Times are in seconds of unscaled time, which goes on while the game is paused. The `TryGet...` functions return null if they find nothing.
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

/// The safe area of a device that reports a wrong one. In pixels, from the lower left corner of the screen, which isn't turned upside down.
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
    /// The smallest size of the root canvas, for the screen as it is held now.
    engine::Vector2 CanvasScalerResolution() const;
    const FCustomSafeArea* TryGetCustomSafeArea(std::string_view deviceModel) const;

    // --- Platform and language. Changing them also turns the pages of all controllers named "platform" and "localization" ---
    EPlatform interactivePlatform = EPlatform::Mobile;  ///< how the player points; on `Mobile` there is no mouse, and nothing is highlighted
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
    /// The default sounds, for controls that have a sound switched on but name none.
    std::string openSoundUrl, closeSoundUrl, environmentSoundUrl, clickSoundUrl, pressSoundUrl, hoverSoundUrl, selectedSoundUrl, longPressSoundUrl;

    engine::Shader* TryGetShader(std::string_view name) const;

    // --- Properties of materials that clips can move: a drawable copies them into its own material ---
    std::vector<std::string> matFloatList, matVectorList;
    std::vector<int> matFloatIdList, matVectorIdList;  ///< the ids of these names, filled in by `Init`

    // --- Movement and bound methods ---
    std::vector<FQuickTween> quickTweenList;
    float buttonFadeDuration = 0.2f, commonDuration = 0.2f, commonFadeDuration = 0.2f;
    std::vector<std::string> customEventClassNameList;  ///< classes whose methods templates can bind, searched after the framework's own
    std::vector<FCallback> buttonCallbackEvents;  ///< run by every button that uses the global events

    const FQuickTween* TryGetQuickTween(std::string_view id) const;

    // --- Texts ---
    std::vector<FTextStyle> textStyleList;
    FRichTextTheme defaultTheme{"NONE"};
    std::vector<FRichTextTheme> textThemeList;
    std::vector<FGradientMap> gradientMap;
    float underlineOffset = 1;  ///< distance below the line of text, in multiples of the underline's thickness
    float underlineHeight = 0.1f, strikelineHeight = 0.2f;  ///< thickness, as shares of the line's height
    /// Left free at both ends, as shares of the font's size.
    float underlineIndentation = 0.05f, strikelineIndentation = 0.05f, markIndentation = 0.05f;
    float markOpacity = 0.5f;
    engine::Color markColor{1, 0.92156863f, 0.015686275f, 1};
    int smallFontSize = 12, normalFontSize = 14, largeFontSize = 16;

    const FTextStyle* TryGetTextStyle(std::string_view id) const;
    /// Returns the default theme if there is none of this name.
    const FRichTextTheme& GetRichTextTheme(std::string_view key) const;
    const FGradientMap* TryGetGradientMap(const engine::Color& key) const;

    // --- Emoji and icons in texts ---
    float emojiInterval = 0.25f;
    int absoluteSizeThreshold = 100;  ///< an emoji at least this high keeps its own size instead of the font's
    std::vector<FEmojiData> emojiDataList, iconDataList;
    std::string defaultEmojiToText = "[表情]";
    std::vector<FEmojiToText> emojiToTextList, defaultEmojiToTextList;
    std::string defaultOmitText = "...";
    bool autoUseNonStopSpace = true;

    const FEmojiData* TryGetEmojiData(std::string_view id) const;
    /// Returns the icon whose name the text begins with, the longest one if there are several.
    const FEmojiData* TryGetIconData(std::string_view source) const;
    /// Empty if there is no text for this emoji.
    std::string TryGetEmojiToTextData(std::string_view id) const;
    std::string TryGetDefaultEmojiToTextData(std::string_view id) const;

    // --- Keys ---
    std::vector<FKeyCode> keyBindingList;
    std::vector<engine::Key> keyBindingBlackList;  ///< keys that the player can't choose

    const FKeyCode* TryGetKeyBinding(engine::Key key) const;
    bool CanBeBound(engine::Key key) const;

    // --- On-screen keyboard ---
    float keyboardAdapterTopPadding = 10, keyboardAdapterHideDelay = 0.2f;
    std::vector<std::string> keyboardAdapterDeviceWhiteList;  ///< devices that keep the platform's own input box

    // --- Blur, models, badges, guide ---
    FBlurSetting staticBlurSetting = FBlurSetting::defaultSetting, dynamicBlurSetting = FBlurSetting::fastSetting;
    FBlurSetting guideBlurSetting = FBlurSetting::fastSetting;
    float guideBlurMixValue = 0.2f;
    engine::Layer layer = engine::Layer::Default;  ///< the layer on which models are drawn
    std::vector<FRenderEnvironment> renderEnvironments;
    std::vector<FRedDotInfo> redDotInfo;
    float guideScaleDuration = 0.5f;
    engine::Ease guideScaleEase = engine::Ease::InOutSine;
    float guidePopupDuration = 5, guideFadeDuration = 0.2f;

    const FRedDotInfo* TryGetRedDotInfo(std::string_view key) const;

    // --- Dynamic atlas ---
    int atlasWidth = 512, atlasHeight = 512;
    int spriteSizeLimit = 256;  ///< pixels; `Init` lowers it to the size of a page

    ELogType logLevel = ELogType::Log;

    /// Builds what the functions above search in, and applies platform and language. Called by `SetConfig`.
    void Init();

    void ListFields(engine::FieldList& list);

private:
    std::unordered_map<std::string_view, const FEmojiData*> emojiDataDict_;
    std::vector<const FEmojiData*> sortingIconDataList_;  ///< longest names first
};

}  // namespace Lumora
