#include "battle/PropsManager.h"

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "archive/EventRecord.h"
#include "archive/SoundManager.h"
#include "archive/UnlockArchive.h"
#include "archive/tables/Tables.h"
#include "battle/Character.h"
#include "battle/GameData.h"
#include "battle/GameManager.h"
#include "battle/StatisticsManager.h"
#include "battle/bricks/BrickManager.h"
#include "battle/levels/BaseLevel.h"
#include "battle/levels/LevelManager.h"
#include "core/EventConst.h"
#include "core/Language.h"
#include "core/PanelPort.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalGroup.h"

namespace Vantorel {

REGISTER_COMPONENT(PropsManager)

namespace {

void Hint(const char* key) { PanelPort::Get().OpenFlyHint(key, true, 2); }

/// Pays, or returns false and shows the hint `refusal` if the player has too little.
bool Pay(ItemType item, int count, const char* refusal) {
    ItemGroup price;
    price.Add(item, count);
    if (!price.IsEnough()) {
        Hint(refusal);
        return false;
    }
    price.Use("Use");
    return true;
}

}  // namespace

// --- Slots ---

int PropsManager::PropCost(PropTypeNew type) {
    const auto& prices = Tb::Inst().Global;
    switch (type) {
        case PropTypeNew::SightingLine: return prices.PropPriceSightingline;
        case PropTypeNew::LegendBuffs: return prices.PropPriceLegendbuffs;
        case PropTypeNew::ClearBricks: return prices.PropPriceClearbricks;
        case PropTypeNew::GetProp: return prices.PropPriceGetprop;
        default: return 0;
    }
}

void PropRT::Init(PropTypeNew kind) {
    *this = {};
    type = kind;
    cost = PropsManager::PropCost(kind);
    CheckUnlock();
}

void PropRT::CheckUnlock() {
    ExternalSystem system = UnlockUtil::ToSystem(type);
    if (const auto* entry = UnlockUtil::GetEntry(system); entry && entry->NeedUnlock()) {
        entry->CheckAndUnlock();
        entry->StartGuide();
    }
    isLock = !UnlockUtil::IsUnlock(system);
}

/// Returns whether the field has bricks that the sweeper clears. Bosses stay.
static bool IsAnythingToSweep() { return BrickManager::Instance()->GetNearestMonsterRow() >= BrickInfo::ENTRY_ROW; }

bool PropRT::NeedGuide() {
    if (!UnlockUtil::IsGuiding(UnlockUtil::ToSystem(type))) return false;
    int danger = BrickManager::Instance()->CurrentDangerLevel();
    if ((type == PropTypeNew::GetProp && danger <= 2) || (type == PropTypeNew::ClearBricks && (danger <= 3 || !IsAnythingToSweep()))) return false;
    if (freeCnt == 0) {
        ++totalCnt;
        freeCnt = 1;
    }
    return true;
}

/// Returns false if the player has already picked all buffs that the level can offer.
static bool IsAnyBuffLeft() {
    auto* levels = LevelManager::Instance();
    return !levels->IsInSubLevel() || levels->SubLevelConfig().HasRogueBuff();
}

PropState PropRT::CheckState() const {
    if (isLock) return PropState::locked;
    if (totalCnt <= 0 || (type == PropTypeNew::LegendBuffs && !IsAnyBuffLeft())) return PropState::used;
    if (freeCnt > 0) return PropState::free;
    if (adCnt > 0) return PropState::ad;
    return ItemUtil::Count(itemType()) > 0 ? PropState::prop : PropState::coin;
}

void PropRT::TryUse() {
    PropState state = CheckState();
    bool isOffered = state != PropState::locked && state != PropState::used;
    if (isOffered && type == PropTypeNew::ClearBricks && !IsAnythingToSweep()) return Hint(Language::NothingToSweep);
    switch (state) {
        case PropState::locked: PanelPort::Get().OpenFlyHint(UnlockUtil::UnlockHint(UnlockUtil::ToSystem(type)), false, 2); break;
        case PropState::used: Hint(Language::LimitPropUseTimeHint); break;
        case PropState::free:
            --freeCnt;
            UnlockUtil::EndGuide(UnlockUtil::ToSystem(type));  // else the tutorial would give another free use
            Use();
            break;
        case PropState::ad:
            --adCnt;
            Use();
            break;
        case PropState::prop:
            if (Pay(itemType(), 1, Language::PropNotEnoughHint)) Use();
            break;
        case PropState::coin:
            if (Pay(costItem, cost, Language::DiamondNotEnoughHint)) Use();
            break;
    }
    PanelPort::Get().Tell(PanelIds::GAME_PANEL, PanelRequest::Refresh);
}

void PropRT::Use() {
    EventRecord::OnPropUse(type, 1);
    StatisticsManager::Instance()->TriggerUseProps(type);
    --totalCnt;
    ++usedCnt;
    auto* field = BrickManager::Instance();
    switch (type) {
        case PropTypeNew::SightingLine:
            Hint(Language::SightingLineOpenHint);
            ++DataManager::buffRT->reflactCnt;
            break;
        case PropTypeNew::LegendBuffs: GameManager::Instance()->OfferBuff(); break;
        case PropTypeNew::ClearBricks: field->ClearLastLineBricks(3); break;
        case PropTypeNew::GetProp:
            field->GenerateStarCoordinates(1);
            field->CreateStarBrick();
            break;
        default: break;
    }
}

void PropRT::Restore(const PropRT& saved) {
    totalCnt = saved.totalCnt;
    usedCnt = saved.usedCnt;
    freeCnt = saved.freeCnt;
    adCnt = saved.adCnt;
    if (type == PropTypeNew::SightingLine) DataManager::buffRT->reflactCnt += usedCnt;
}

// --- The older family ---

namespace {

/// What a power-up that costs coins needs and does.
struct PropsRules {
    PropsType type;
    bool PlayerData::* hasUsed;  ///< whether the player has ever used the power-up
    void (*setUsed)(bool);
    bool (*canUse)();  ///< its own condition; `CanUse` also checks what all of them need: a chapter, enough coins, and no use in this round
    void (*use)();
};
const PropsRules RULES[] = {
    {PropsType::Star, &PlayerData::HasUseStar, ArchiveUtil::SetStarGuide, [] { return true; },
     [] {
         auto event = DataManager::props().starEvent;
         for (const BrickInfo& star : event.GetInfoList(0, 0)) BrickManager::Instance()->starBricks.push_back(star);
         BrickManager::Instance()->CreateStarBrick();
     }},
    {PropsType::Evolution, &PlayerData::HasUseSkill, ArchiveUtil::SetSkillGuide,
     [] { return !Character::Instance()->IsEvolutionState() && !Character::Instance()->IsEnergyFull(); },
     [] { Character::Instance()->Evolution(ElementType::Thunder); }},
    {PropsType::FinalSkill, &PlayerData::HasUsePipe, ArchiveUtil::SetPipeGuide,
     [] { return LevelManager::Instance()->CurBaseLevel()->CanInteractiveUse(); },
     [] { LevelManager::Instance()->CurBaseLevel()->InteractiveSwitch(); }},
};
const PropsRules* RulesOf(PropsType type) {
    auto rules = std::ranges::find(RULES, type, &PropsRules::type);
    return rules == std::end(RULES) ? nullptr : rules;
}

}  // namespace

void PropsManager::OnFirstFrame() { StatisticsManager::Instance()->OnRoundEnd.Add(this, &PropsManager::OnRoundEnd); }

void PropsManager::Init(const GameData* saved) {
    currentLevelPropsCnt = 0;
    now_.older = saved ? saved->props.older : decltype(now_.older)();
    for (size_t i = 1; i < now_.slots.size(); ++i) {
        now_.slots[i].Init(static_cast<PropTypeNew>(i));
        if (saved) now_.slots[i].Restore(saved->props.slots[i]);
    }
}

int PropsManager::UsesInBattle() const {
    int uses = 0;
    for (const PropRT& prop : now_.slots) uses += prop.usedCnt;
    for (const CoinPropRT& prop : now_.older) uses += prop.useCnt;
    return uses;
}

void PropsManager::OnRoundEnd() {
    for (CoinPropRT& prop : now_.older) prop.used = false;
}

bool PropsManager::GetUsed(PropsType type) {
    const PropsRules* rules = RulesOf(type);
    return rules && ArchiveUtil::PlayerData().*rules->hasUsed;
}

void PropsManager::SetUsed(PropsType type, bool used) {
    if (const PropsRules* rules = RulesOf(type)) rules->setUsed(used);
}

int PropsManager::GetCost(PropsType type) const {
    const std::vector<int>& prices = DataManager::props().CoinCost(type);
    if (prices.empty()) return 0;
    size_t use = static_cast<size_t>(now_.older[static_cast<size_t>(type)].useCnt);
    return prices[std::min(use, prices.size() - 1)];
}

bool PropsManager::IsOffered(PropsType type) {
    const BaseLevel* chapter = BaseLevel::Instance();
    return type != PropsType::FinalSkill || (chapter && chapter->HasInteractive());
}

bool PropsManager::CanUse(PropsType type) const {
    const PropsRules* rules = RulesOf(type);
    if (!rules || now_.older[static_cast<size_t>(type)].used || !LevelManager::Instance() || !LevelManager::Instance()->CurBaseLevel()) return false;
    if (!IsCoinProp(type) && !GetUsed(type)) return false;
    return rules->canUse() && ItemUtil::IsEnough(ItemType::Coin, GetCost(type));
}

void PropsManager::Use(PropsType type) {
    if (!CanUse(type)) return;
    SoundManager::Play(DataManager::global().useSkill);
    SetUsed(type, true);
    ItemGroup price;
    price.Add(ItemType::Coin, GetCost(type));
    price.Use("Use");
    ++currentLevelPropsCnt;
    now_.older[static_cast<size_t>(type)].used = true;
    ++now_.older[static_cast<size_t>(type)].useCnt;
    RulesOf(type)->use();
    CheckPropsHighlight();
}

// --- Buttons ---

void PropsManager::CheckAllButtonShow() {
    for (int type = 0; type <= static_cast<int>(PropsType::End); ++type)
        EventCenter::EventTrigger(CHECK_PROPS_BUTTON_SHOW, static_cast<PropsType>(type));
}

void PropsManager::TryShowGuide(PropsType type) {
    if (GetUsed(type)) return;
    EventCenter::EventTrigger(SHOW_GUIDE, type);
    EventCenter::EventTrigger(CHECK_PROPS_BUTTON_SHOW, type);
}

void PropsManager::CheckPropsHighlight() {
    bool isInNeed = BrickManager::Instance()->HasEndLineBrick(2);
    for (const PropsRules& rules : RULES) SetHighlight(rules.type, isInNeed);
}
void PropsManager::ClosePropsHighlight() {
    for (const PropsRules& rules : RULES) SetHighlight(rules.type, false);
}

void PropsManager::SetHighlight(PropsType type, bool active) {
    bool isReady = CanUse(type) || (type == PropsType::Evolution && Character::Instance()->IsEnergyFull());
    EventCenter::EventTrigger(HIGHLIGHT_PROPS_BUTTON, type, active && isReady);
}

}  // namespace Vantorel
