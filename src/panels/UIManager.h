// Opens and closes the panels of a scene. A panel is named by its id, a row of `GUIConst::UI_TABLE`:
//
//     BasePanel* panel = UIManager::Instance()->OpenUI(GUIConst::RANK_PANEL);
//     if (panel) panel->Init(std::make_shared<RankPanelInfo>(LevelType::Endless));
//     ...
//     UIManager::Instance()->CloseUI(GUIConst::RANK_PANEL);
//
// The home scene and the battle scene each have a manager, with a camera and a root canvas of its own (templates/core/interface.json). When the
// manager is created, it sets up the UI framework for the scene. The game's rules don't know the panels: they use `PanelPort`.
//
// Close panels from the top: closing one while others lie above it logs an error, unless these are questions or reveals.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/GameTypes.h"
#include "core/PanelPort.h"
#include "core/Singleton.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/RectTransform.h"
#include "engine/render/Camera.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Template.h"
#include "panels/BasePanel.h"

namespace Vantorel {

struct PanelInfo;
class TopBar;

class UIManager final : public Singleton<UIManager> {
public:
    UIManager();
    ~UIManager() override;

    // --- Objects of the scene ---
    engine::Ref<engine::Object> debugUtils;  ///< tools for developers; `OnCreated` hides them
    engine::Ref<engine::Camera> mainCamera;  ///< draws the game's world; if null, `OnCreated` sets the scene's main camera
    engine::Ref<engine::Camera> uiCamera;
    engine::Ref<engine::Canvas> canvas;  ///< the root canvas, parent of the panels that are opened without another parent
    engine::Ref<engine::Canvas> effectCanvas;  ///< canvas above the panels, for flying icons
    engine::AssetRef<engine::Template> flyIcon;
    engine::Ref<Lumora::UWidget> coinTarget;  ///< the widget to which coins fly that the player wins in a battle; null: the top bar

    // --- Panels ---
    /// Opens the panel with this id and returns it; the caller then calls the panel's `Init`. If the panel is already open, only shows it again.
    /// Returns null if the game has no such panel. `parent`: null means the root canvas.
    BasePanel* OpenUI(std::string_view id, engine::Object* parent = nullptr);
    /// Opens a panel after `delay` seconds of game time, unless a tutorial highlights a button then. Calls the panel's `Init` unless `info` is null.
    void OpenUI(std::string_view id, float delay, std::shared_ptr<BaseInfo> info);
    /// Closes a panel. Logs an error if it isn't open. If other panels lie above it, close them first (`ClearHigherPanel`).
    void CloseUI(std::string_view id);
    bool HasUIIns(std::string_view id) const { return TryGetUIIns(id) != nullptr; }
    /// Returns the open panel with this id. If it isn't open, logs an error and returns null.
    BasePanel* GetUIIns(std::string_view id) const;
    /// Returns the open panel with this id. Null if it isn't open.
    BasePanel* TryGetUIIns(std::string_view id) const;
    /// Returns an open panel as its own class, for example `Get<GamePanel>(GUIConst::GAME_PANEL)`. Null if it isn't open.
    template <class T>
    T* Get(std::string_view id) const {
        return dynamic_cast<T*>(TryGetUIIns(id));
    }
    /// Whether any visible panel has a drawing order greater than `below` and less than `above`; see the limits at `GUIConst::PAUSE_MENU`.
    bool ShowsBetween(int below, int above) const;
    /// Updates the buttons that depend on the features that the player has unlocked: tabs of open panels, and buttons in the top bars.
    void CheckAllButton();
    /// Call this when the player may have unlocked a feature: updates locked buttons, and lets the home scene announce new features.
    void CheckUnlocks();

    // --- The stack of open panels ---
    void PushStack(std::string_view id);
    void PopStack(std::string_view id);
    /// Closes panels from the top down until the panel `id` is the topmost, or a panel that is shown as a part of it, such as a tab's page. Does
    /// nothing if the panel `id` isn't open.
    void ClearHigherPanel(std::string_view id);
    /// Does the same as `ClearHigherPanel`, but closes all panels if the panel `id` isn't open.
    void CloseDownTo(std::string_view id);
    /// Whether a popup is open that shows a reward or announces a new feature. Meanwhile no dialog opens, and toasts disappear.
    bool IsRevealing() const;
    /// Whether the icon of a feature that was just announced is flying to the feature's button.
    bool IsFeatureFlying() const { return feature_ != nullptr; }
    /// Returns the id of the topmost panel, not counting the mask and the skip button of tutorials. Empty if none is open.
    std::string GetCurrentPanel() const { return uiStack_.empty() ? "" : uiStack_.back(); }

    // --- Top bar ---
    /// Returns the bar with the player's coins, gems and stamina. If several open panels have one, returns the latest. Null if none has.
    TopBar* GetTopBar();
    void PushTopBar(TopBar& bar);

    // --- Toasts and flying icons. Positions on the screen are in pixels ---
    /// Shows a toast, a short text, for at least `time` seconds. `content` is the text itself or, with `translate`, the key of a translated text.
    void OpenFlyHint(std::string_view content, bool translate, float time);
    void OpenFlyHint(std::function<std::string()> words, float time);
    /// Lets icons of an item fly from `screenPos` to the top bar. `num`: how many items the player got; the more, the more icons, and none for a
    /// single item.
    void SpawnIcons(ItemType type, int num, engine::Vector2 screenPos);
    /// Lets the icon of a new feature fly to the feature's button. `isLast`: no other announcement waits; the flight then calls `CheckUnlocks`.
    void SpawnSystem(engine::AssetRef<engine::Sprite> icon, engine::Vector2 startScreenPos, engine::Vector2 endScreenPos, engine::Vector2 size,
                     bool isLast = true);
    /// Returns the position to which icons of an item fly, in screen pixels: the item's icon in the top bar or, if the bar doesn't show this item, a
    /// point at the top of the screen.
    engine::Vector2 GetEndPos(ItemType type);

    // --- Conversion of positions. UI: world units of `uiCamera`. Screen: pixels. World: units of `mainCamera` ---
    engine::Vector2 UI2ScreenPosition(const engine::Vector3& pos) const;
    engine::Vector3 Screen2WorldPosition(engine::Vector2 screenPos) const;
    engine::Vector3 UI2WorldPosition(const engine::Vector3& pos) const { return Screen2WorldPosition(UI2ScreenPosition(pos)); }
    engine::Vector2 Screen2AnchoredPosition(const engine::RectTransform& rt, engine::Vector2 screenPos) const;
    engine::Vector2 World2ScreenPosition(const engine::Vector3& pos) const;
    engine::Vector3 Screen2UIPotision(const engine::RectTransform& rt, engine::Vector2 screenPos) const;
    engine::Vector3 World2UIPosition(const engine::RectTransform& rt, const engine::Vector3& pos) const {
        return Screen2UIPotision(rt, World2ScreenPosition(pos));
    }

    /// Sets up what widgets need in every scene: loader, configuration and texts. A scene without a `UIManager` has to call it.
    static void BeginFramework();

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    FIELDS(debugUtils, mainCamera, uiCamera, canvas, effectCanvas, flyIcon)

private:
    void SetUpFramework();
    void PlaySound(const std::string& id);
    /// Creates a panel: copies its template, then adds a canvas and the panel's class. Returns null if the template doesn't exist.
    engine::Component* Make(const PanelInfo& row, std::string_view id, engine::Object* parent);
    engine::Routine OpenLater(std::string id, float delay, std::shared_ptr<BaseInfo> info);
    engine::Routine TopBarGetAnim(ItemType type, float time);
    engine::Object& SpawnIcon(engine::AssetRef<engine::Sprite> icon, engine::Vector2 start, engine::Vector2 end, const engine::Vector2* size,
                              bool checkUnlock);

    std::unique_ptr<PanelPort> port_;
    std::map<std::string, engine::Ref<BasePanel>, std::less<>> uiInsDic_;
    std::vector<std::string> uiStack_;
    std::vector<engine::Ref<TopBar>> topbarStack_;
    engine::Ref<engine::Object> feature_;  ///< the icon of a new feature while it flies to the feature's button; else null
};

}  // namespace Vantorel
