// `SceneController` starts the game, knows the selected level, and changes scenes. It lives until the game ends, and in each frame also regenerates
// stamina and starts the uploads of the player record.
//
// It is the first object of the intro scene, so that settings, language and the publisher's services are ready before other objects need them.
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
    // --- The set of levels that this player plays; other players can get other sets, see LevelCatalogue.h ---
    /// Returns the path of the folder with the player's levels. Players can get different sets of levels: at the first start, the player's set
    /// is picked at random and saved.
    static const std::string& LoadPath();
    static const std::vector<LevelNumber>& GetLevels(LevelType type);
    static LevelType CurrentLevelType();
    static int CurrentLevelIndex();
    /// Returns the level that the player has selected; an empty one, with an error in the log, if the index is out of range.
    static const LevelNumber& CurrentLevel();
    /// Returns the level that was selected before the last call of `NextLevel`. Only valid until another type of levels is selected.
    static const LevelNumber& LastLevel();
    static int LastLevelIndex();
    /// Selects the next level of the same type; after the last level, the first.
    static void NextLevel();
    static void SelectLevel(int index);
    static void SelectLevel(LevelType type, int index);
    /// Returns type and index of the level with this `LevelNumber::name`; nothing if the player's set of levels has no such level.
    static std::optional<std::pair<LevelType, int>> FindLevel(std::string_view name);
    /// Loads the player's set of levels again, for example after a download.
    static void ReloadLevels();
    /// Gives the player another set of levels, and saves this choice for later starts of the game. `path`: the folder with the set.
    static void SwitchPlan(const std::string& path);
    /// Gives the player another set of levels until the game ends. At the next start he has his own set again. `path`: the folder with the set.
    static void TryPlan(const std::string& path);
    /// Returns the list of all sets of levels. Each player gets one of the sets.
    static const SubLevel::PlanSelectConfig& Plans();

    // --- Numbers on screens, see core/data/DisplayTexts.h ---
    /// Returns a number as text in its short form: "9999", "12.3K", "1.2M".
    static std::string FixNumberToInt(float number);
    /// Returns the number that screens show for hit points or damage: the value in the rules, multiplied by a constant factor.
    static float FixedHpNum(float hitPoints);
    static std::string FixedHp(float hitPoints) { return FixNumberToInt(FixedHpNum(hitPoints)); }

    // --- Scenes ---
    /// Fades the screen to white, loads the scene, and shows it. Ignored while an earlier call is still fading out or loading.
    static void LoadSceneForName(std::string_view scene, float fadeSeconds);
    static bool IsChangingScene() { return Instance() && Instance()->isChangingScene_; }
    /// Callback that starts the opening animation of a battle. The battle's camera sets it. Called while the screen is still white.
    inline static std::function<void()> onBattleScene;
    /// Loads a scene without showing it yet. `ActivePreloadedScene` then changes to it.
    void PreloadScene(std::string_view scene);
    void ActivePreloadedScene();

    // --- For developers ---
    /// Not used. Resets the player record to that of a new player, and some settings of this device, such as sound and aiming line.
    static void ResetSave();
    /// Unlocks levels and skins and gives the player many items (`PlayerData::UnlockAll`).
    static void UnlockSave();

    bool agree = false;                       ///< the player has agreed to the privacy terms, and the next login has to save that
    TabType launchTab = TabType::Home;        ///< tab that is open when the home appears
    SkinTabType skinTab = SkinTabType::Skin;  ///< requested tab for the next opening of the character's panel, which then resets this to `Skin`
    bool revertVit = true;                    ///< whether stamina regenerates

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
