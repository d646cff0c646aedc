// The tree of badges: what waits for the player, by paths such as "shop/chests/free". The game shows and hides the leaves; what stands above
// one is shown while anything below it is.
//
// Widgets follow one key of the tree, that is one segment of a path: keys should be unique.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "ui/framework/core/FAction.h"
#include "ui/framework/core/FRedDotInfo.h"

namespace Lumora {

class UComponent;
class UWidget;

class RedDotMgr {
public:
    /// Makes the nodes that are missing; hiding never makes a root. A node with children follows them alone. Widgets hear of a change from the
    /// top down.
    static void SetRedDot(bool isShown, const std::vector<std::string>& path);
    /// The path as one text, "shop/chests/free".
    static void LuaSetRedDot(bool isShown, std::string_view path);
    static bool GetRedDotIsShown(std::string_view key);

    /// For widgets that are an `IRedDot`: they hear at once how things stand.
    static void RegisterWidgetForRedDot(UWidget* widget, const std::string& key);
    static void UnRegisterWidgetForRedDot(UWidget* widget, const std::string& key);
    /// A widget was told that its badge is shown: its key, the badge's kind, the badge.
    static FAction<const std::string&, const std::string&, UComponent*> onRenderRedDot;

    // --- The badges themselves, used again ---
    /// One of a configured kind, on what carries it; null when there is no such kind. `customData`: a place of its own.
    static UComponent* TryGetFromPool(std::string_view key, engine::Object* parent, const FRedDotData* customData = nullptr);
    static void SetToPool(std::string_view key, UComponent* redDot);
    static void SetRedDotTrans(UComponent& redDot, engine::Object* parent, const FRedDotData& info);
    static void ClearPool();
};

}  // namespace Lumora
