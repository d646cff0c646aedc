#include "core/data/DataManager.h"

#include "core/data/BallTable.h"
#include "core/data/BrickConfig.h"
#include "core/data/BuffData.h"
#include "core/data/ElementTable.h"
#include "core/data/GlobalConfig.h"
#include "core/data/GlobalGroup.h"
#include "core/data/HeldAsset.h"
#include "core/data/ResourceConfig.h"
#include "engine/base/Statics.h"

namespace Vantorel {

REGISTER_DATA_ASSET(BrickTable)
REGISTER_DATA_ASSET(BallTable)
REGISTER_DATA_ASSET(ElementTable)
REGISTER_DATA_ASSET(GlobalConfig)
REGISTER_DATA_ASSET(PropsConfig)
REGISTER_DATA_ASSET(ResourceConfig)
REGISTER_DATA_ASSET(GuideConfig)
REGISTER_DATA_ASSET(PriceConfig)

namespace {

AT_START = engine::RegisterReset([] { DataManager::buffRT = nullptr; });

}  // namespace

const BrickTable& DataManager::brickTable() { return HeldAsset<BrickTable>("Data/BrickTable"); }
const BallTable& DataManager::ballTable() { return HeldAsset<BallTable>("Data/BallTable"); }
const ElementTable& DataManager::elementTable() { return HeldAsset<ElementTable>("Data/ElementTable"); }
const GlobalConfig& DataManager::global() { return HeldAsset<GlobalConfig>("Data/GlobalConfig"); }
const PropsConfig& DataManager::props() { return HeldAsset<PropsConfig>("Data/PropsConfig"); }
const ResourceConfig& DataManager::resource() { return HeldAsset<ResourceConfig>("Data/ResourceConfig"); }
const GuideConfig& DataManager::guide() { return HeldAsset<GuideConfig>("Data/GuideConfig"); }
const PriceConfig& DataManager::price() { return HeldAsset<PriceConfig>("Data/PriceConfig"); }

void DataManager::LoadAll() { brickTable(), ballTable(), elementTable(), global(), props(), resource(), guide(), price(); }

const ItemConfig* SkinConfig::config() const { return DataManager::resource().GetConfig(itemType); }
std::string SkinConfig::Description() const { return skillBuff.description().RichDetail(); }

const BrickData* BrickTable::GetData(BrickType type) const {
    size_t place = static_cast<size_t>(type);
    return place > 0 && place < bricks.size() ? &bricks[place] : nullptr;
}

const BrickConfig* BrickTable::GetConfig(BrickType type) const {
    switch (type) {
        case BrickType::SimpleBrick: return &simple;
        case BrickType::AddBallBrick: return &addBall;
        case BrickType::SurpriseBrick: return &surprise;
        case BrickType::SlimeBrick: return &slime;
        case BrickType::ClockBrick: return &clock;
        case BrickType::AroundBreakBrick: return &around;
        case BrickType::StarBrick: return &star;
        case BrickType::DialBrick: return &dial;
        case BrickType::DialDoubleBrick: return &dialDouble;
        case BrickType::ClockBossBrick: return &clockBossBrick;
        case BrickType::VirusBrick: return &virusBrickConfig;
        case BrickType::PowerBrick: return &powerBrickConfig;
        case BrickType::CircuitBoardBossBrick: return &circuitBoardBossConfig;
        case BrickType::ValveBrick: return &valveBrickConfig;
        case BrickType::AddAbilityBrick: return &addAbilityBrickConfig;
        case BrickType::VictoryBrick: return &victoryBrickConfig;
        case BrickType::WallBrick: return &wallBrickConfig;
        case BrickType::AddBombBrick: return &addBomb;
        case BrickType::AddLaserBrick: return &addLaser;
        case BrickType::AddSplitBrick: return &addSplit;
        case BrickType::HighHpBrick: return &highHp;
        case BrickType::BonusBrick: return &bonus;
        case BrickType::EliteBrick: return &elite;
        case BrickType::BonusSlimeBrick: return &bonusSlime;
        case BrickType::TreeBossBrick: return &treeBoss;
        case BrickType::DishuBossBrick: return &dishuBoss;
        case BrickType::DishuBrick: return &dishu;
        case BrickType::CactusBossBrick: return &cactusBoss;
        case BrickType::PumpkinBossBrick: return &pumpkinBoss;
        case BrickType::CactusBrick: return &cactus;
        case BrickType::NinjaBrick: return &ninja;
        case BrickType::PotionBrick: return &potion;
        case BrickType::LaserBrick: return &laser;
        case BrickType::JumpBrick: return &jump;
        case BrickType::BatBrick: return &bat;
        case BrickType::UndeadBrick: return &undead;
        case BrickType::TombBrick: return &tomb;
        case BrickType::VexarBossBrick: return &vexarBoss;
        case BrickType::LaserBossBrick: return &laserBoss;
        case BrickType::SpiderBossBrick: return &spiderBoss;
        case BrickType::BrainBossBrick: return &brainBoss;
        case BrickType::None:
        case BrickType::End: return nullptr;
    }
    return nullptr;
}

}  // namespace Vantorel
