#include "archive/tables/Tables.h"

#include <memory>
#include <nlohmann/json.hpp>

#include "archive/ChipArchive.h"
#include "core/data/BuffTable.h"
#include "core/data/DecodedTable.h"
#include "engine/base/Log.h"
#include "engine/base/Statics.h"
#include "engine/system/Files.h"

namespace cfg {

template <class F>
void Tables::ForEach(F&& visit) {
    visit(CircuitBoardTb, "buff_circuitboardtb");
    visit(ChipTb, "buff_chiptb");
    visit(BuffGrowthTb, "buff_buffgrowthtb");
    visit(UpgradeTb, "buff_upgradetb");
    visit(ShopItemTb, "item_shopitemtb");
    visit(RandomGroupTb, "item_randomgrouptb");
    visit(SubRandomGroupTb, "item_subrandomgrouptb");
    visit(DaliyRewardsTb, "item_daliyrewardstb");
    visit(CumulativeRewardsTb, "item_cumulativerewardstb");
    visit(BoxRewardsTb, "item_boxrewardstb");
    visit(SevenDayBoxTb, "item_sevendayboxtb");
    visit(PiggyBankTb, "item_piggybanktb");
    visit(AfkGainTb, "item_afkgaintb");
    visit(MainLineTb, "level_mainlinetb");
    visit(SystemUnlockEntryTb, "external_systemunlockentrytb");
    visit(TaskTb, "task_tasktb");
    visit(DynamicConditionTb, "task_dynamicconditiontb");
}

Tables::Tables(const Loader& loader) {
    ForEach([&](auto& table, const char* file) { table.Load(loader(file), file); });

    const char* settings = "one_global";
    engine::Json json = loader(settings);
    if (!json.is_array()) throw engine::DataError(settings, "", "expected a list");
    if (json.size() != 1) throw engine::DataError(settings, "", "table mode=one, but size != 1");
    engine::ReadJson(json[0], Global, engine::ReadRules::TABLE, settings);

    ForEach([&](auto& table, const char*) { table.Resolve(*this); });
}

}  // namespace cfg

namespace Vantorel {

namespace {

/// Returns the table's JSON. A missing file is reported, and read as a table without rows.
engine::Json LoadTableJson(const std::string& file) {
    std::string path = "ConfigDatas/GenDatas/json/" + file + ".json";
    auto text = engine::ReadFile(engine::FileRoot::Content, path);
    if (!text) {
        engine::LogError("Load Error {}", path);
        return engine::Json::array();
    }
    return engine::ParseJson(*text, path, engine::Comments::Allowed);
}

std::unique_ptr<cfg::Tables> tables;
DecodedTable<ChipTb> chips("ChipDescTable");
AT_START = engine::RegisterReset([] {
    tables.reset();
    chips.Reset();
});

}  // namespace

void Tb::LoadAll() {
    tables = std::make_unique<cfg::Tables>(&LoadTableJson);
    engine::LogInfo("{}", cfg::TextForm(engine::FieldsOf<ItemBuffGroup>(), &tables->DaliyRewardsTb.Get(1).Rewards));
    engine::LogInfo("== load succ==");
    BuffTb::Load();
    chips.Load();
}

bool Tb::IsLoaded() { return tables != nullptr; }

const cfg::Tables& Tb::Inst() {
    if (!tables) LoadAll();
    return *tables;
}
const BuffTb& Tb::buffTb() { return BuffTb::Inst(); }
const ChipTb& Tb::chipTb() { return chips.Get(); }

}  // namespace Vantorel
