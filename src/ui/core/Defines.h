// Constants of the UI framework, such as the orders of canvases and the names of objects, and the few objects and textures that all widgets share.
#pragma once

#include "engine/scene/Layers.h"
#include "ui/core/FText.h"

namespace engine {
class Object;
class Sprite;
class Texture;
}  // namespace engine

namespace Lumora {

class Defines {
public:
    static constexpr const char *PluginName = "Lumora", *VersionName = "1.0.0";

    // --- Orders of canvases ---
    static constexpr int SortingOrderMax = 32767;
    /// An order above all panels, as a suggestion for `GuideMgr::Init`. The framework itself doesn't use it.
    static constexpr int SortingOrderTop = 32000;

    // --- Texts ---
    static constexpr const char* EMPTY = "NONE";  ///< what designers write in place of an empty text; see `Utils::IsEmpty`
    static constexpr char COLON = ':', SEPARATOR = '|', SLASH = '/', DOT = '.', COMMA = ',', SEMICOLON = ';', UNDERSCORE = '_', SPACE = ' ';
    static constexpr char32_t NON_STOP_SPACE = 0xA0, FULL_WIDTH_SPACE = 0x3000;

    static constexpr engine::Layer LAYER_UI = engine::Layer::UI;

    // --- Names of the child objects that widgets look for ---
    static constexpr const char *NAME_VIEW = "View", *NAME_CONTENT = "Content", *NAME_POOL = "Pool", *NAME_HEADER = "Header", *NAME_BG = "Background",
                                *NAME_ICON = "Icon", *NAME_FILL = "Fill", *NAME_HP = "Hp", *NAME_SP = "Sp", *NAME_SHIELD = "Shield", *NAME_FX = "Fx",
                                *NAME_HANDLE = "Handle", *NAME_ARROW = "Arrow", *NAME_BOTTOM = "Bottom", *NAME_SCHEDULE = "Schedule",
                                *NAME_TITLE = "Title", *NAME_TITLEBAR = "Titlebar", *NAME_PLACEHOLDER = "PlaceHolder", *NAME_INPUTTEXT = "InputText",
                                *NAME_INPUTINFO = "InputInfo", *NAME_KEYTEXT = "KeyText", *NAME_LIST = "List", *NAME_INPUTFIELD = "InputField",
                                *NAME_CLOSEBTN = "CloseBtn", *NAME_CLEARBTN = "ClearBtn", *NAME_ROTATEDROOT = "RotatedRoot", *NAME_GUIDE = "Guide",
                                *NAME_KEYICON = "KeyIcon";

    // --- Names of the `FController`s whose state the framework itself changes, and of these states ---
    static constexpr const char* C_BTN = "button";
    static inline const FText C_BTN_NORMAL{"normal"}, C_BTN_PRESSED{"pressed"}, C_BTN_HIGHLIGHT{"highlight"}, C_BTN_FOCUS{"focus"},
        C_BTN_DISABLED{"disabled"}, C_BTN_S_NORMAL{"s_normal"}, C_BTN_S_PRESSED{"s_pressed"}, C_BTN_S_HIGHLIGHT{"s_highlight"},
        C_BTN_S_FOCUS{"s_focus"}, C_BTN_S_DISABLED{"s_disabled"};
    static constexpr const char* C_EXPAND = "expand";
    static inline const FText C_EXPAND_OPENED{"opened"}, C_EXPAND_CLOSED{"closed"};
    static constexpr const char* C_SORT = "sort";
    static inline const FText C_SORT_DEFAULT{"default"}, C_SORT_FORWARD{"forward"}, C_SORT_REVERSE{"reverse"};
    static constexpr const char* C_ACTIVE = "active";
    static inline const FText C_ACTIVE_ENABLED{"enabled"}, C_ACTIVE_DISABLED{"disabled"};
    static constexpr const char* C_PLATFORM = "platform";
    static inline const FText C_PLATFORM_MOBILE{"mobile"}, C_PLATFORM_STANDALONE{"standalone"}, C_PLATFORM_CONSOLE{"console"};
    static constexpr const char* C_LOCALIZATION = "localization";
    static inline const FText C_LOCALIZATION_CHINESE{"chinese"}, C_LOCALIZATION_ENGLISH{"english"};
    static constexpr const char* C_REDDOT = "red_dot";
    static inline const FText C_REDDOT_ENABLED{"enabled"}, C_REDDOT_DISABLED{"disabled"};
    static constexpr const char* C_DIRECTION = "direction";
    static inline const FText C_DIRECTION_NONE{"none"}, C_DIRECTION_UP{"up"}, C_DIRECTION_DOWN{"down"}, C_DIRECTION_LEFT{"left"},
        C_DIRECTION_RIGHT{"right"};

    /// Returns a Chinese description, for designers, of a state of the framework's own `FController`s, such as "pressed". Empty for other states.
    static FText GetPageDesc(FText page);

    // --- Shared objects. Each is created on first use, and again if it was destroyed ---
    static engine::Object& Root();  ///< the object "Lumora", which survives scene changes; `UpdateMgr` is on it, the pool of `PoolMgr` is its child
    static engine::Object& EmptyObject();  ///< an empty object, which `Utils::CreateUIObject` copies
    static engine::Object& TempRoot();  ///< a parent for objects that must not be on a canvas, such as 3D models; destroyed with its scene
    static engine::Texture& WhiteTexture();
    static engine::Texture& BlackTexture();
    static engine::Sprite& WhiteSprite();  ///< shows the whole white texture, 4 x 4 pixels; its pivot is the lower left corner
};

}  // namespace Lumora
