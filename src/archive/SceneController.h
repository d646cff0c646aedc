// Starts the game and holds what outlives every scene: the level plan, the selected level, stamina, the way from scene to scene.
//
// The intro scene holds it as its first object, so that every table is loaded before anything reads the player's record.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "archive/LevelCatalogue.h"
#include "core/Singleton.h"
#include "engine/scene/Routine.h"

namespace Vantorel {

class SceneController : public PersistentSingleton<SceneController> {
public:
    // --- Levels; a plan is chosen at the first use ---
    /// The folder of the current plan.
    static const std::string& LoadPath();
    static const std::vector<LevelNumber>& GetLevels(LevelType type);
    static LevelType CurrentLevelType();
    static int CurrentLevelIndex();
    /// An empty level, with an error, when the index is none of the list.
    static const LevelNumber& CurrentLevel();
    static const LevelNumber& LastLevel();
    static int LastLevelIndex();
    /// After the last level comes the first.
    static void NextLevel();
    static void SelectLevel(int index);
    static void SelectLevel(LevelType type, int index);
    /// Its type and its place in the list.
    static std::optional<std::pair<LevelType, int>> FindLevel(std::string_view name);
    /// Another plan, by its path, or the catalogue of the current one once more.
    static void ReloadLevels();
    static void SwitchPlan(const std::string& path);
    /// The same until the next start: the player keeps his own.
    static void TryPlan(const std::string& path);
    static const SubLevel::PlanSelectConfig& Plans();

    // --- Numbers on screens ---
    static std::string FixNumberToInt(float number);
    static float FixedHpNum(float hitPoints);
    static std::string FixedHp(float hitPoints) { return FixNumberToInt(FixedHpNum(hitPoints)); }

    // --- Scenes ---
    /// Fades to white, loads, fades back. Ignored while an earlier call still fades out or loads.
    static void LoadSceneForName(std::string_view scene, float fadeSeconds);
    static bool IsChangingScene() { return Instance() && Instance()->isChangingScene_; }
    /// What the battle does when its scene has appeared, before the white goes.
    inline static std::function<void()> onBattleScene;
    /// Reads a scene and holds it back until it is released.
    void PreloadScene(std::string_view scene);
    void ActivePreloadedScene();

    /// For developers: everything as on the first day; everything unlocked.
    static void ResetSave();
    static void UnlockSave();

    bool agree = false;              ///< the privacy terms were agreed to before the login had ended
    TabType launchTab = TabType::Home;
    SkinTabType skinTab = SkinTabType::Skin;
    bool revertVit = true;           ///< stamina regenerates

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnAppPaused(bool isPaused) override;
    void OnAppQuits() override;

protected:
    void OnFirstAwake() override;

private:
    void InitSave();
    void RegenerateStamina();
    engine::Routine LoadScene(std::string scene, float fadeSeconds);
    engine::Routine OnlineTimer();

    bool isChangingScene_ = false;
    std::shared_ptr<engine::SceneLoad> preloaded_;
};

}  // namespace Vantorel
