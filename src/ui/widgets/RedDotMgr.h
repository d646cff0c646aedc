// The tree of badges, the marks on buttons that say that something waits for the player. A badge has a path such as "shop/chests/free". The game
// shows and hides the leaves of the tree; every other badge is shown while any of its children is.
//
// A widget follows one node by its key, which is a single segment of the path, such as "chests". So keys should be unique in the whole tree.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "ui/core/FAction.h"
#include "ui/core/FRedDotInfo.h"

namespace Lumora {

class UComponent;
class UWidget;

class RedDotMgr {
public:
    /// Shows or hides the badge at a path in the tree, and adds missing nodes to the tree. Does nothing if the badge has children, because it is
    /// shown while any of them is.
    static void SetRedDot(bool isShown, const std::vector<std::string>& path);
    /// Does the same as `SetRedDot`, with the path as one text: "shop/chests/free".
    static void LuaSetRedDot(bool isShown, std::string_view path);
    static bool GetRedDotIsShown(std::string_view key);

    /// Makes a widget follow the node `key` in the tree of badges, and immediately shows or hides the widget's badge. Does nothing if the widget is
    /// no `IRedDot`.
    static void RegisterWidgetForRedDot(UWidget* widget, const std::string& key);
    static void UnRegisterWidgetForRedDot(UWidget* widget, const std::string& key);
    /// Raised when a widget shows its badge, with the widget's `IRedDot::RedKey`, `IRedDot::TemplateKey` and `IRedDot::RedDot`. The last one is null
    /// if the control itself shows the badge.
    static FAction<const std::string&, const std::string&, UComponent*> onRenderRedDot;

    // --- The widgets that show badges, kept in a pool ---
    /// Takes a badge from the pool, or creates one, and places it on `parent`. `key`: name of the entry in `UIConfig::redDotInfo` with the badge's
    /// template and position. Returns null if there is no such entry. `customData` replaces the configured position.
    static UComponent* TryGetFromPool(std::string_view key, engine::Object* parent, const FRedDotData* customData = nullptr);
    static void SetToPool(std::string_view key, UComponent* redDot);
    static void SetRedDotTrans(UComponent& redDot, engine::Object* parent, const FRedDotData& info);
    static void ClearPool();
};

}  // namespace Lumora
