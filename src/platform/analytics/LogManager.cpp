#include "platform/analytics/LogManager.h"

#include <fstream>
#include <nlohmann/json.hpp>

#include "archive/ArchiveUtil.h"
#include "archive/GameUtil.h"
#include "archive/SaveUtil.h"
#include "core/BattleReport.h"
#include "core/Durations.h"
#include "core/LogAf.h"
#include "engine/base/Json.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneFile.h"
#include "engine/system/Files.h"
#include "platform/sdk/SdkMgr.h"

namespace Vantorel {

using engine::Json;

REGISTER_COMPONENT(LogManager)

static void Send(Json record, LogInfoType type) { SdkMgr::inst().gameLog(std::move(record), type); }

// --- Battle ---

void LogManager::Init() { enterTimestamp_ = GameUtil::GetUtcMilliTimestamp(); }

void LogManager::LogBattleRound() {
    if (const auto& round = BattleReport::Get().round) Send(round(), LogInfoType::BattleRound);
}

void LogManager::LogBattleFinish(GameState state) {
    const auto& finish = BattleReport::Get().finish;
    if (!finish) return;
    Json record = {{"timestamp", GameUtil::GetUtcMilliTimestamp()}, {"enterTimestamp", enterTimestamp_}};
    record.update(finish(state));
    Send(std::move(record), LogInfoType::BattleFinish);
}

void LogManager::LogGuidTaskStart(std::string_view guide) { Send({{"guild_task_id", guide}}, LogInfoType::GuidTaskStart); }
void LogManager::LogGuidTaskFinish(std::string_view guide) { Send({{"guild_task_id", guide}}, LogInfoType::GuidTaskFinish); }

// --- Login ---

void LogManager::LogLoginRole() { Send({{"timestamp", GameUtil::GetUtcMilliTimestamp()}}, LogInfoType::LoginRole); }
void LogManager::LogLoginOut() { Send({{"timestamp", GameUtil::GetUtcMilliTimestamp()}}, LogInfoType::LoginOut); }

void LogManager::LogAfLogin() {
    if (!SaveUtil::HasKey(SaveConst::keyFirstEnterTime)) return;
    int passed = GameUtil::GetUtcSecondTimestamp() - SaveUtil::GetInt(SaveConst::keyFirstEnterTime);
    if (passed <= 12 * HOUR || passed > 72 * HOUR) return;
    LogAfTest(passed <= 24 * HOUR ? "12h" : passed <= 48 * HOUR ? "2nd" : "3rd");
}

// --- Items ---

/// `Own`: the counts in the group itself. `Owned`: how many of each kind the player has.
enum class Counts { Own, Owned };
static Json ItemList(const engine::OrderedMap<ItemType, int>& items, Counts counts) {
    Json list = Json::array();
    for (const auto& [type, count] : items)
        list.push_back({{"item_id", static_cast<int>(type)}, {"cnt", counts == Counts::Own ? count : ItemUtil::Count(type)}});
    return list;
}

static Json ItemBuffList(const ItemBuffGroup& bundle) {
    Json list = ItemList(bundle.Items, Counts::Own);
    for (int buff : bundle.Buffs) list.push_back({{"buff_id", buff}});
    return list;
}

void LogManager::LogSubItemList(const ItemGroup& bag, std::string_view reason) {
    Send({{"item_list", ItemList(bag.Dict, Counts::Own)}, {"remain_list", ItemList(bag.Dict, Counts::Owned)}, {"reason", reason}},
         LogInfoType::SubItemList);
}

static void SendGain(const Json& gain, const engine::OrderedMap<ItemType, int>& items, std::string_view reason) {
    Send({{"item_list", gain}, {"real_get", gain}, {"remain_list", ItemList(items, Counts::Owned)}, {"reason", reason}}, LogInfoType::AddItemList);
}
void LogManager::LogAddItemList(const ItemGroup& bag, std::string_view reason) { SendGain(ItemList(bag.Dict, Counts::Own), bag.Dict, reason); }
void LogManager::LogAddItemList(const ItemBuffGroup& bundle, std::string_view reason) { SendGain(ItemBuffList(bundle), bundle.Items, reason); }

void LogManager::LogStaminaChanged(int change, std::string_view reason) {
    Send({{"change_count", change}, {"vitality", ArchiveUtil::PlayerData().vitality.vit}, {"reason", reason}}, LogInfoType::StaminaChanged);
}

void LogManager::LogMallBuyTokenItem(const ItemBuffGroup& goods, const ItemGroup& price) {
    Send({{"add_item_list", ItemBuffList(goods)}, {"cost_item_list", ItemList(price.Dict, Counts::Own)}}, LogInfoType::MallBuyTokenItem);
}

void LogManager::DiamondUse(int num, std::string_view reason) {
    int left = ItemUtil::Count(ItemType::Diamond);
    Send({{"use_type", 0},
          {"reason", reason},
          {"diamonds", num},
          {"left_diamonds", left},
          {"paid_diamonds", num},
          {"left_paid_diamonds", left},
          {"use_time", GameUtil::GetUtcSecondTimestamp()}},
         LogInfoType::DiamondUse);
}

// --- Crash reports ---

std::string LogManager::GetExtraInfo() {
    constexpr int BATTLE = 2;
    int index = engine::BuildIndexOf(engine::CurrentScene().Name());
    std::string text = "SceneIndex: " + std::to_string(index);
    const auto& context = BattleReport::Get().context;
    return index == BATTLE && context ? text + "\n" + context() : text;
}

void LogManager::SaveLocalLog(const std::string& content) {
    std::string path = engine::FilePath(engine::FileRoot::Data, "log.txt");
    std::ofstream file(path, std::ios::binary | std::ios::app);
    if (file.tellp() == 0) file << "\xEF\xBB\xBF";
    file << content << "\n";
}

}  // namespace Vantorel
