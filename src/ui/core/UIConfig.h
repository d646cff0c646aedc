// The configuration of the UI framework: one file, written by designers. Install it before using anything else of the framework:
//
//     UIConfig::SetConfig(ULoader::Instance().LoadAssetSync<UIConfig>("UIConfig", "Lumora/Config/UIConfig"));
//
// Times are in seconds of unscaled time, which goes on while the game is paused; only `emojiInterval` is in game time. The `TryGet...` functions
// return null, or an empty text, if they find nothing.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/Signal.h"
#include "engine/render/Shader.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Layers.h"
#include "ui/core/FBlurSetting.h"
#include "ui/core/FEmojiData.h"
#include "ui/core/FGradientMap.h"
#include "ui/core/FKeyCode.h"
#include "ui/core/FQuickTween.h"
#include "ui/core/FRedDotInfo.h"
#include "ui/core/FRenderEnvironment.h"
#include "ui/core/FRichTextTheme.h"
#include "ui/core/FText.h"
#include "ui/core/FTextStyle.h"
#include "ui/core/FWidgetTemplate.h"
#include "ui/core/QDebug.h"
#include "ui/widgets/FCallback.h"

namespace Lumora {

enum class EPlatform { Mobile, Standalone, Console };
ENUM_NAMES(EPlatform, Mobile, Standalone, Console)

enum class ELanguage { Chinese, English, French, German, Italian, Japanese, Korean, Portuguese, Russian, Spanish };
ENUM_NAMES(ELanguage, Chinese, English, French, German, Italian, Japanese, Korean, Portuguese, Russian, Spanish)

/// The safe area (the part of the screen without notches) for a device model that reports a wrong one. In pixels from the lower left corner of the
/// screen when the device isn't held upside down.
struct FCustomSafeArea {
    std::string deviceModel;
    engine::Vector2 standardResolution;  ///< size of the screen to which `safeArea` refers, in pixels
    engine::Rect safeArea;
    FIELDS(deviceModel, standardResolution, safeArea)
};

class UIConfig final : public engine::DataAsset {
public:
    static constexpr const char* ConfigName = "UIConfig";

    /// Returns the installed configuration. Call it only if there is one: see `HasInstance`.
    static UIConfig& Instance();
    static bool HasInstance();
    static void SetConfig(engine::AssetRef<UIConfig> config);

    // --- Resolution and camera ---
    engine::Vector2 standardResolution{1920, 1080};  ///< size of the canvas, in units, for which the widgets are designed
    bool orthographic = false;
    float planeDistance = 100;  ///< distance from the camera to the root canvas in units, if the camera isn't orthographic; see `ActPlaneDistance`
    int cameraFOV = 60;
    int targetDisplay = 1;
    std::vector<FCustomSafeArea> customSafeAreaList;

    float ActPlaneDistance() const { return orthographic ? 600 : planeDistance; }
    bool IsVerticalScreenGame() const { return standardResolution.x < standardResolution.y; }
    /// Returns the minimum size of the root canvas in units, for the present orientation of the screen.
    engine::Vector2 CanvasScalerResolution() const;
    const FCustomSafeArea* TryGetCustomSafeArea(std::string_view deviceModel) const;

    // --- Platform and language. The setters also switch all `FController`s named "platform" and "localization" ---
    /// How the player operates the game. On `Mobile` there is no mouse, so controls have no state for hovering.
    EPlatform interactivePlatform = EPlatform::Mobile;
    EPlatform adaptationPlatform = EPlatform::Mobile;
    float mobileAdaptationScale = 1, standaloneAdaptationScale = 0.8f, consoleAdaptationScale = 0.64f;
    ELanguage currentLanguage = ELanguage::Chinese;
    static FText adaptationPlatformName, currentLanguageName;  ///< names of the present platform and language, such as "mobile" and "english"

    float GetCurrentAdaptationScale() const;
    void SetAdaptationPlatform(EPlatform platform);
    void SetLanguage(ELanguage language);
    static engine::Signal<> onLanguageChanged;  ///< raised after all texts have taken over the new language

    // --- Pressing ---
    float doubleClickThreshold = 0.2f, longPressThreshold = 0.2f, longPressInterval = 0.1f;

    // --- Shaders, templates, sounds ---
    std::vector<engine::AssetRef<engine::Shader>> defaultShaders;
    FWidgetTemplate tooltip, scrollbar, selectorPopup;
    std::string promptPopupUrl;
    int popupOrder = 30000;
    /// URLs of the default sounds. A widget plays them if it has that sound switched on, but no URL of its own for it.
    std::string openSoundUrl, closeSoundUrl, environmentSoundUrl, clickSoundUrl, pressSoundUrl, hoverSoundUrl, selectedSoundUrl, longPressSoundUrl;

    engine::Shader* TryGetShader(std::string_view name) const;

    // --- Properties of materials that clips can move: a drawable copies them into its own material ---
    std::vector<std::string> matFloatList, matVectorList;
    std::vector<int> matFloatIdList, matVectorIdList;  ///< shader ids of the names in `matFloatList` and `matVectorList`, filled in by `Init`

    // --- Movement and bound methods ---
    std::vector<FQuickTween> quickTweenList;
    float buttonFadeDuration = 0.2f, commonDuration = 0.2f, commonFadeDuration = 0.2f;
    /// Names of C++ classes whose methods templates can call, for example when a button is clicked: see FStaticMethod.h. The framework's own class
    /// `E_CustomEvent` always belongs to them and needn't be listed.
    std::vector<std::string> customEventClassNameList;
    std::vector<FCallback> buttonCallbackEvents;  ///< methods that every button calls, for example when it is clicked, if `useGlobalEvents` is true

    const FQuickTween* TryGetQuickTween(std::string_view id) const;

    // --- Texts ---
    std::vector<FTextStyle> textStyleList;
    FRichTextTheme defaultTheme{"NONE"};
    std::vector<FRichTextTheme> textThemeList;
    std::vector<FGradientMap> gradientMap;
    float underlineOffset = 1;  ///< how far the lower edge of an underline lies below the letters, in multiples of the underline's thickness
    /// Thickness of an underline and of a line through a text, as a fraction of the height of a line of text.
    float underlineHeight = 0.1f, strikelineHeight = 0.2f;
    /// How far an underline, a line through a text, or the coloured mark behind it stays away from both ends of the text, as a fraction of the font
    /// size.
    float underlineIndentation = 0.05f, strikelineIndentation = 0.05f, markIndentation = 0.05f;
    float markOpacity = 0.5f;
    engine::Color markColor{1, 0.92156863f, 0.015686275f, 1};
    int smallFontSize = 12, normalFontSize = 14, largeFontSize = 16;

    const FTextStyle* TryGetTextStyle(std::string_view id) const;
    /// Returns the colour theme with this name, or the default theme if there is none.
    const FRichTextTheme& GetRichTextTheme(std::string_view key) const;
    const FGradientMap* TryGetGradientMap(const engine::Color& key) const;

    // --- Emoji and icons in texts ---
    float emojiInterval = 0.25f;
    /// Emoji at least this high (`FEmojiData::size`) keep their own size in a text. Lower ones take the size of the letters.
    int absoluteSizeThreshold = 100;
    std::vector<FEmojiData> emojiDataList, iconDataList;
    std::string defaultEmojiToText = "[表情]";
    std::vector<FEmojiToText> emojiToTextList, defaultEmojiToTextList;
    std::string defaultOmitText = "...";
    bool autoUseNonStopSpace = true;

    const FEmojiData* TryGetEmojiData(std::string_view id) const;
    /// Looks for the name of an icon at the beginning of the text `source`, and returns this icon; null if there is none. If several names fit, the
    /// longest wins.
    const FEmojiData* TryGetIconData(std::string_view source) const;
    /// Returns the words that a text without emoji shows in place of this emoji. Empty if the configuration has none for it.
    std::string TryGetEmojiToTextData(std::string_view id) const;
    std::string TryGetDefaultEmojiToTextData(std::string_view id) const;

    // --- Keys ---
    std::vector<FKeyCode> keyBindingList;
    std::vector<engine::Key> keyBindingBlackList;  ///< keys that the player can't assign to an action

    const FKeyCode* TryGetKeyBinding(engine::Key key) const;
    bool CanBeBound(engine::Key key) const;

    // --- On-screen keyboard ---
    float keyboardAdapterTopPadding = 10, keyboardAdapterHideDelay = 0.2f;
    /// Device models on which input fields show the platform's own input box. `UKeyboardAdapter`, which lifts panels above the keyboard, is off
    /// there.
    std::vector<std::string> keyboardAdapterDeviceWhiteList;

    // --- Blur, models, badges, tutorial ---
    FBlurSetting staticBlurSetting = FBlurSetting::defaultSetting, dynamicBlurSetting = FBlurSetting::fastSetting;
    FBlurSetting guideBlurSetting = FBlurSetting::fastSetting;
    float guideBlurMixValue = 0.2f;
    engine::Layer layer = engine::Layer::Default;  ///< the engine's layer for the 3D models that `UModel` shows
    std::vector<FRenderEnvironment> renderEnvironments;
    std::vector<FRedDotInfo> redDotInfo;
    float guideScaleDuration = 0.5f;
    engine::Ease guideScaleEase = engine::Ease::InOutSine;
    float guidePopupDuration = 5, guideFadeDuration = 0.2f;

    const FRedDotInfo* TryGetRedDotInfo(std::string_view key) const;

    // --- Dynamic atlas ---
    int atlasWidth = 512, atlasHeight = 512;
    /// Maximum width and height, in pixels, of sprites that are copied into a dynamic atlas; `Init` lowers it to the size of the atlas.
    int spriteSizeLimit = 256;

    ELogType logLevel = ELogType::Log;

    /// Prepares the configuration after it was loaded: fills the tables for finding emoji, icons and colours by name, and sets the names of the
    /// present platform and language. Called by `SetConfig`.
    void Init();

    void ListFields(engine::FieldList& list);

private:
    std::unordered_map<std::string_view, const FEmojiData*> emojiDataDict_;
    std::vector<const FEmojiData*> sortingIconDataList_;  ///< all icons, those with the longest names first
};

}  // namespace Lumora
