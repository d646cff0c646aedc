#include "drive/GameCommands.h"

#include <fmt/core.h>

#include <algorithm>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>
#include <optional>
#include <type_traits>

#include "app/Game.h"
#include "app/publisher/Publisher.h"
#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "archive/ItemGroup.h"
#include "archive/PanelInfos.h"
#include "archive/SceneController.h"
#include "battle/GameManager.h"
#include "battle/InputManager.h"
#include "battle/StateMachine.h"
#include "battle/bricks/BrickManager.h"
#include "battle/combat/BuffManager.h"
#include "battle/combat/CameraManager.h"
#include "battle/levels/LevelManager.h"
#include "core/Durations.h"
#include "core/data/DataManager.h"
#include "engine/base/Json.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Time.h"
#include "panels/GUIConst.h"
#include "panels/UIManager.h"
#include "support/archive/Features.h"

using namespace Vantorel;

namespace {

/// Reads the next word as a `T`, which may be an enum's name. Returns nothing if it isn't one.
template <class T>
std::optional<T> Read(std::istream& words) {
    if constexpr (std::is_enum_v<T>) {
        std::string name;
        words >> name;
        return engine::ParseEnum<T>(name);
    } else {
        T value{};
        return words >> value ? std::optional(value) : std::nullopt;
    }
}

// --- The game ---

bool Open(std::istringstream& words) {
    std::string panel = Read<std::string>(words).value_or("");
    if (!OpenPanel(panel)) return false;
    if (panel == GUIConst::SIGNIN_PANEL) UIManager::Instance()->TryGetUIIns(panel)->Init(std::make_shared<SigninInfo>(SigninMode::ActivitySignin));
    return true;
}

bool Give(std::istringstream& words) {
    auto item = Read<ItemType>(words);
    auto count = Read<int>(words);
    if (item && count) ItemUtil::Get(*item, *count);
    return item && count;
}

std::map<ItemType, int> counted;

bool Count(std::istringstream&) {
    for (const engine::EnumEntry& item : engine::EnumOf<ItemType>().Entries()) {
        auto type = static_cast<ItemType>(item.value);
        counted[type] = ItemUtil::Count(type);
    }
    return true;
}

/// Whether the player has more of an item than at the last `count`, or less if `sign` is -1. Without a name in `words` any item will do.
bool HasChanged(std::istringstream& words, int sign) {
    const bool isAny = (words >> std::ws).eof();
    auto item = Read<ItemType>(words);
    if (!isAny && !item) return false;
    return std::ranges::any_of(counted, [&](const auto& before) {
        return (!item || item == before.first) && (ItemUtil::Count(before.first) - before.second) * sign > 0;
    });
}
bool HasMore(std::istringstream& words) { return HasChanged(words, 1); }
bool HasLess(std::istringstream& words) { return HasChanged(words, -1); }

bool PassTime(std::istringstream& words) {
    auto hours = Read<double>(words);
    if (!hours) return false;
    double seconds = *hours * HOUR;
    engine::Clock::SetDeviceUtc(engine::Time::DeviceUtc() + seconds);
    GameUtil::SetServerTime(GameUtil::GetUtcSecondTimestamp() + static_cast<int>(seconds));
    return true;
}

bool Unlock(std::istringstream&) {
    SceneController::UnlockSave();
    test::OpenFeatures();
    using enum ExternalSystem;
    for (ExternalSystem aid : {SightingLine, LegendBuffs, ClearBricks, GetProp, CharacterSkillUse}) ArchiveUtil::UnlockSystemData().Unlock(aid);
    for (const UnlockUtil::Activity& activity : UnlockUtil::AllActivitys())
        ArchiveUtil::CheckFirstUnlockActivity(activity.name);  // so that its panel does not open by itself
    if (UIManager* panels = UIManager::Instance()) panels->CheckAllButton();
    return true;
}

bool StartLevel(std::istringstream& words) {
    auto place = SceneController::FindLevel(Read<std::string>(words).value_or(""));
    if (!place) return false;
    SceneController::SelectLevel(place->first, place->second);
    ArchiveUtil::UnlockSystemData().Unlock(ExternalSystem::CharacterSkillUse);
    SceneController::LoadSceneForName("DemoScene", 0.5f);
    return true;
}

bool Mode(std::istringstream& words) { return SelectMode(Read<std::string>(words).value_or("")); }

bool SetMood(std::istringstream& words) {
    PublisherMoods& moods = PublisherMoods::Get();
    std::string what;
    words >> what;
    auto take = [&words](auto& target) {
        auto mood = Read<std::remove_reference_t<decltype(target)>>(words);
        target = mood.value_or(target);
        return mood.has_value();
    };
    return what == "login" ? take(moods.login) : what == "advert" ? take(moods.advert) : what == "country" && take(moods.country);
}

// --- The running battle ---

bool Win(std::istringstream&) {
    GameManager::Instance()->GameVictory();
    return true;
}

bool GoToRound(std::istringstream& words) {
    auto round = Read<int>(words);
    if (!round) return false;
    GameManager::Instance()->SetCurrentRounds(*round);
    LevelManager::Instance()->curLayerCount = *round;
    return true;
}

bool GoToGroup(std::istringstream& words) {
    auto group = Read<int>(words);
    if (!group) return false;
    LevelManager::Instance()->SubLevelConfig().run.endlessGroupCntRT = *group - 1;
    BrickManager::Instance()->ClearBricksAni();
    return true;
}

bool AddPass(std::istringstream& words) {
    std::string kind, parameters;
    words >> kind;
    std::getline(words, parameters);
    MainCameraRender& passes = CameraManager::Instance()->Passes();
    passes.ResetCameraProcess();
    if (!parameters.empty()) engine::ReadJson(engine::ParseJson(parameters, "pass"), passes, engine::ReadRules::STRICT, "pass");
    if (auto pass = engine::ParseEnum<PostProcessEnum>(kind)) passes.Add(*pass);
    return true;
}

bool ShowEffect(std::istringstream& words) {
    auto name = Read<std::string>(words);
    auto seconds = Read<float>(words);
    if (!name || !seconds) return false;
    EffectPair shown;
    shown.Effect = engine::Load<engine::Template>("effects/" + *name);
    CameraManager::Instance()->ShowEffect(shown, *seconds);
    return true;
}

bool ShowAllBricks(std::istringstream&) {
    BrickManager& field = *BrickManager::Instance();
    field.Init();
    int cell = 0;
    for (const BrickData& kind : DataManager::brickTable().bricks) {
        if (!kind.Prefab) continue;
        BrickInfo info(kind.type, 1 + cell / BrickManager::COLUMNS, 1 + cell % BrickManager::COLUMNS, 3.0f);
        info.shape = BrickShape::Square;
        info.ballChange = BallChangeType::Add;
        info.ballChangeNum = 3;
        if (field.GenerateBrick(info, false)) ++cell;
    }
    return true;
}

bool GiveBuff(std::istringstream& words) {
    auto id = Read<int>(words), level = Read<int>(words);
    if (id && level) BuffManager::Instance()->AddBuff({*id, *level, 1});
    return id && level;
}

struct Upwards final : engine::Component {
    void OnFrame() override {
        auto* turn = StateMachine::Instance();
        if (!turn || turn->CurrentState() != StateName::Idle || !GameManager::Instance()->allSettlementComplete()) return;
        InputManager::Instance()->FakeShootRay(0);
        turn->ChangeState(StateName::Aiming);  // shoots immediately, because no finger is down
    }
};
bool ShootUpwards(std::istringstream&) {
    engine::Object& shooter = engine::MakeObject("Upwards");
    shooter.KeepThroughSceneChanges();
    shooter.Add<Upwards>();
    return true;
}

struct Command {
    bool (*run)(std::istringstream& words);
    bool needsBattle = false;
};
const std::map<std::string, Command> COMMANDS = {
    {"open", {Open}},
    {"give", {Give}},
    {"count", {Count}},
    {"more", {HasMore}},
    {"less", {HasLess}},
    {"later", {PassTime}},
    {"unlock", {Unlock}},
    {"level", {StartLevel}},
    {"mode", {Mode}},
    {"publisher", {SetMood}},
    {"upwards", {ShootUpwards}},
    {"win", {Win, true}},
    {"round", {GoToRound, true}},
    {"group", {GoToGroup, true}},
    {"pass", {AddPass, true}},
    {"effect", {ShowEffect, true}},
    {"bricks", {ShowAllBricks, true}},
    {"buff", {GiveBuff, true}},
};

}  // namespace

bool ChangeGame(const std::string& command, std::istringstream& words) {
    auto found = COMMANDS.find(command);
    const char* problem = found == COMMANDS.end()                                 ? "unknown command"
                          : found->second.needsBattle && !GameManager::Instance() ? "no battle is running"
                          : !found->second.run(words)                             ? "the command failed, or what it checks is not true"
                                                                                  : nullptr;
    if (problem) fmt::print("{}: {}\n", problem, words.str());
    return !problem;
}
