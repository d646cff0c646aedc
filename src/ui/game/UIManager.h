// Shows and removes every screen of a scene. A panel is called by its id, a row of `GUIConst::UI_TABLE`:
//
//     if (BasePanel* panel = UIManager::Instance()->OpenUI(GUIConst::PLAY_PANEL)) panel->Init(std::make_shared<PlayInfo>(level));
//     ...
//     UIManager::Instance()->CloseUI(GUIConst::PLAY_PANEL);
//
// Each scene has one, with a camera and a root canvas of its own (templates/core/interface.json). When it is created it sets the framework up:
// loader, configuration, stage, guide, sounds and texts. The game's rules, which know no panels, reach them through `PanelPort`.
//
// Panels are closed from the top: closing one below others is an error in the log.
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

    // --- Of the scene ---
    engine::Ref<engine::Object> debugUtils;    ///< for developers; hidden
    engine::Ref<engine::Camera> mainCamera;    ///< of the game; null: the scene's main camera
    engine::Ref<engine::Camera> uiCamera;
    engine::Ref<engine::Canvas> canvas;        ///< the root canvas
    engine::Ref<engine::Canvas> effectCanvas;  ///< above the panels: icons fly on it
    engine::AssetRef<engine::Template> flyIcon;
    engine::Ref<Lumora::UWidget> coinTarget;   ///< coins of the field fly there; null: to the top bar

    // --- Panels ---
    /// One that is open is only shown again. Null when there is no such panel. The caller runs its `Init`.
    BasePanel* OpenUI(std::string_view id, engine::Object* parent = nullptr);
    /// After so many seconds of the game, and not while a guide runs; with its `Init` when there is an `info`.
    void OpenUI(std::string_view id, float delay, std::shared_ptr<BaseInfo> info);
    void CloseUI(std::string_view id);
    bool HasUIIns(std::string_view id) const { return TryGetUIIns(id) != nullptr; }
    /// Null, with an error in the log, when it is not open.
    BasePanel* GetUIIns(std::string_view id) const;
    BasePanel* TryGetUIIns(std::string_view id) const;
    /// Null when it is not open: `Get<GamePanel>(GUIConst::GAME_PANEL)`.
    template <class T>
    T* Get(std::string_view id) const {
        return dynamic_cast<T*>(TryGetUIIns(id));
    }
    /// One shows whose order in the table lies between these.
    bool ShowsBetween(int below, int above) const;
    void CheckAllButton();
    /// The player may have something new: buttons look at their locks again, and the home presents what has just opened.
    void CheckUnlocks();

    // --- In the order of opening ---
    void PushStack(std::string_view id);
    void PopStack(std::string_view id);
    /// Closes all that were opened after this one, but for those that stand inside it. Nothing when it is not open.
    void ClearHigherPanel(std::string_view id);
    /// The same; everything when it is not open.
    void CloseDownTo(std::string_view id);
    /// What was won, or has just opened, has the screen for itself: questions and toasts wait.
    bool IsRevealing() const;
    /// The icon of a feature is on its way. It asks for what is to be revealed next.
    bool IsFeatureFlying() const { return feature_ != nullptr; }
    /// Empty when none is open.
    std::string GetCurrentPanel() const { return uiStack_.empty() ? "" : uiStack_.back(); }

    // --- The bar with the player's possessions ---
    /// The latest that is still there; null when there is none.
    TopBar* GetTopBar();
    void PushTopBar(TopBar& bar);

    // --- Toasts and flying icons. Places on the screen are in pixels ---
    /// With `translate` the content is a text's key.
    void OpenFlyHint(std::string_view content, bool translate, float time);
    void OpenFlyHint(std::function<std::string()> words, float time);
    /// What the player has got flies to the top bar.
    void SpawnIcons(ItemType type, int num, engine::Vector2 screenPos);
    /// A part of the game that has opened flies to its button. Unless others wait behind it, the home then looks for what is next.
    void SpawnSystem(engine::AssetRef<engine::Sprite> icon, engine::Vector2 startScreenPos, engine::Vector2 endScreenPos, engine::Vector2 size,
                     bool isLast = true);
    engine::Vector2 GetEndPos(ItemType type);

    // --- Places: in the interface, on the screen, in the game's world ---
    engine::Vector2 UI2ScreenPosition(const engine::Vector3& pos) const;
    engine::Vector3 Screen2WorldPosition(engine::Vector2 screenPos) const;
    engine::Vector3 UI2WorldPosition(const engine::Vector3& pos) const { return Screen2WorldPosition(UI2ScreenPosition(pos)); }
    engine::Vector2 Screen2AnchoredPosition(const engine::RectTransform& rt, engine::Vector2 screenPos) const;
    engine::Vector2 World2ScreenPosition(const engine::Vector3& pos) const;
    engine::Vector3 Screen2UIPotision(const engine::RectTransform& rt, engine::Vector2 screenPos) const;
    engine::Vector3 World2UIPosition(const engine::RectTransform& rt, const engine::Vector3& pos) const {
        return Screen2UIPotision(rt, World2ScreenPosition(pos));
    }

    /// Texts, settings and where they come from: what widgets need in any scene.
    static void BeginFramework();

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    FIELDS(debugUtils, mainCamera, uiCamera, canvas, effectCanvas, flyIcon)

private:
    void SetUpFramework();
    void PlaySound(const std::string& id);
    /// A copy of a panel's template with its class, on a canvas of its own. Null when there is nothing to copy.
    engine::Component* Make(const PanelInfo& row, std::string_view id, engine::Object* parent);
    engine::Routine OpenLater(std::string id, float delay, std::shared_ptr<BaseInfo> info);
    engine::Routine TopBarGetAnim(ItemType type, float time);
    engine::Object& SpawnIcon(engine::AssetRef<engine::Sprite> icon, engine::Vector2 start, engine::Vector2 end, const engine::Vector2* size,
                              bool checkUnlock);

    std::unique_ptr<PanelPort> port_;
    std::map<std::string, engine::Ref<BasePanel>, std::less<>> uiInsDic_;
    std::vector<std::string> uiStack_;
    std::vector<engine::Ref<TopBar>> topbarStack_;
    engine::Ref<engine::Object> feature_;  ///< the icon of the latest, while it flies
};

}  // namespace Vantorel
