// Opens and closes the panels of a scene. A panel is named by its id, a row of `GUIConst::UI_TABLE`:
//
//     if (BasePanel* panel = UIManager::Instance()->OpenUI(GUIConst::PLAY_PANEL)) panel->Init(std::make_shared<PlayInfo>(level));
//     ...
//     UIManager::Instance()->CloseUI(GUIConst::PLAY_PANEL);
//
// Each scene has a manager, with a camera and a root canvas of its own (templates/core/interface.json). When it is created, it sets up the UI
// framework: loader, configuration, cameras, canvas, guide, sounds and texts. The game's rules don't know the panels: they use `PanelPort`.
//
// Close panels from the top: closing one while others lie above it logs an error.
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
#include "ui/game/BasePanel.h"

namespace Vantorel {

struct PanelInfo;
class TopBar;

class UIManager final : public Singleton<UIManager> {
public:
    UIManager();
    ~UIManager() override;

    // --- Objects of the scene ---
    engine::Ref<engine::Object> debugUtils;    ///< for developers; hidden
    engine::Ref<engine::Camera> mainCamera;    ///< of the game; null: the scene's main camera
    engine::Ref<engine::Camera> uiCamera;
    engine::Ref<engine::Canvas> canvas;        ///< the root canvas
    engine::Ref<engine::Canvas> effectCanvas;  ///< above the panels: icons fly on it
    engine::AssetRef<engine::Template> flyIcon;
    engine::Ref<Lumora::UWidget> coinTarget;   ///< where coins from the field fly to; null: to the top bar

    // --- Panels ---
    /// Opens a panel; if it is open already, only shows it again. The caller then runs the panel's `Init`. Null if the game has no such panel.
    /// `parent`: null means the root canvas.
    BasePanel* OpenUI(std::string_view id, engine::Object* parent = nullptr);
    /// Opens a panel after `delay` seconds of game time, unless a guide is shown then. Runs its `Init` if there is an `info`.
    void OpenUI(std::string_view id, float delay, std::shared_ptr<BaseInfo> info);
    /// Closes a panel. Logs an error if it isn't open.
    void CloseUI(std::string_view id);
    bool HasUIIns(std::string_view id) const { return TryGetUIIns(id) != nullptr; }
    /// The open panel. If it isn't open, logs an error and returns null.
    BasePanel* GetUIIns(std::string_view id) const;
    /// The open panel, or null.
    BasePanel* TryGetUIIns(std::string_view id) const;
    /// The open panel as its own class, `Get<GamePanel>(GUIConst::GAME_PANEL)`, or null.
    template <class T>
    T* Get(std::string_view id) const {
        return dynamic_cast<T*>(TryGetUIIns(id));
    }
    /// Whether the canvas order of a visible panel lies between these two, both excluded. `GUIConst` has the limits: `GUIConst::PAUSE_MENU`.
    bool ShowsBetween(int below, int above) const;
    /// Updates the locked buttons of all open panels.
    void CheckAllButton();
    /// Call this when a feature may have opened: it updates locked buttons, and lets the home reveal new features.
    void CheckUnlocks();

    // --- The stack of open panels ---
    void PushStack(std::string_view id);
    void PopStack(std::string_view id);
    /// Closes panels from the top until this one, or a panel inside it, is the topmost. Does nothing if this one isn't open.
    void ClearHigherPanel(std::string_view id);
    /// The same, but closes all panels if this one isn't open.
    void CloseDownTo(std::string_view id);
    /// Whether a reward or a new feature is shown. No question opens meanwhile, and toasts disappear.
    bool IsRevealing() const;
    /// Whether the icon of a new feature flies to its button. On its way it calls `CheckUnlocks`, for the next reveal.
    bool IsFeatureFlying() const { return feature_ != nullptr; }
    /// Id of the topmost panel; empty if none is open.
    std::string GetCurrentPanel() const { return uiStack_.empty() ? "" : uiStack_.back(); }

    // --- Top bar ---
    /// The top bar of the panel that opened last, of those that are still open. Null if there is none.
    TopBar* GetTopBar();
    void PushTopBar(TopBar& bar);

    // --- Toasts and flying icons. Places on the screen are in pixels ---
    /// Shows a toast for `time` seconds. With `translate` the content is the key of a text.
    void OpenFlyHint(std::string_view content, bool translate, float time);
    void OpenFlyHint(std::function<std::string()> words, float time);
    /// Lets icons of an item fly from `screenPos` to the top bar. A greater `num` makes more icons.
    void SpawnIcons(ItemType type, int num, engine::Vector2 screenPos);
    /// Lets the icon of a new feature fly to its button. `isLast`: no other reveal waits, so the flight also calls `CheckUnlocks`.
    void SpawnSystem(engine::AssetRef<engine::Sprite> icon, engine::Vector2 startScreenPos, engine::Vector2 endScreenPos, engine::Vector2 size,
                     bool isLast = true);
    /// Where the icons of an item fly to: its icon in the top bar, or without one a place at the top of the screen.
    engine::Vector2 GetEndPos(ItemType type);

    // --- Conversion of places. UI: world units of `uiCamera`. Screen: pixels. World: units of `mainCamera` ---
    engine::Vector2 UI2ScreenPosition(const engine::Vector3& pos) const;
    engine::Vector3 Screen2WorldPosition(engine::Vector2 screenPos) const;
    engine::Vector3 UI2WorldPosition(const engine::Vector3& pos) const { return Screen2WorldPosition(UI2ScreenPosition(pos)); }
    engine::Vector2 Screen2AnchoredPosition(const engine::RectTransform& rt, engine::Vector2 screenPos) const;
    engine::Vector2 World2ScreenPosition(const engine::Vector3& pos) const;
    engine::Vector3 Screen2UIPotision(const engine::RectTransform& rt, engine::Vector2 screenPos) const;
    engine::Vector3 World2UIPosition(const engine::RectTransform& rt, const engine::Vector3& pos) const {
        return Screen2UIPotision(rt, World2ScreenPosition(pos));
    }

    /// Sets up what widgets need in any scene, also in one without a `UIManager`: loader, configuration and texts.
    static void BeginFramework();

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    FIELDS(debugUtils, mainCamera, uiCamera, canvas, effectCanvas, flyIcon)

private:
    void SetUpFramework();
    void PlaySound(const std::string& id);
    /// Copies a panel's template and adds the panel's class and a canvas. Null if there is no template.
    engine::Component* Make(const PanelInfo& row, std::string_view id, engine::Object* parent);
    engine::Routine OpenLater(std::string id, float delay, std::shared_ptr<BaseInfo> info);
    engine::Routine TopBarGetAnim(ItemType type, float time);
    engine::Object& SpawnIcon(engine::AssetRef<engine::Sprite> icon, engine::Vector2 start, engine::Vector2 end, const engine::Vector2* size,
                              bool checkUnlock);

    std::unique_ptr<PanelPort> port_;
    std::map<std::string, engine::Ref<BasePanel>, std::less<>> uiInsDic_;
    std::vector<std::string> uiStack_;
    std::vector<engine::Ref<TopBar>> topbarStack_;
    engine::Ref<engine::Object> feature_;  ///< icon of the latest new feature while it flies, else null
};

}  // namespace Vantorel
