#include "battle/combat/RogueBuffPool.h"

#include <algorithm>
#include <array>
#include <nlohmann/json.hpp>

#include "archive/tables/Tables.h"
#include "battle/combat/BuffManager.h"
#include "core/Utils.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"

namespace Vantorel::Buff {

REGISTER_DATA_ASSET(RogueRandomConfig)

namespace {
constexpr int LOWEST = -1000000, HIGHEST = 1000000;
constexpr int FULL_LINE = 6, HAS_EPIC = 100;  ///< the player's level in a line: all but its epic buff, and with it
}  // namespace

// --- What may be offered at all ---

RogueRandomConfig::Candidates RogueRandomConfig::AllCandidates() const {
    Candidates candidates;
    for (const auto& [id, entity] : Tb::buffTb().Buffs())
        if (!Any(entity.tag.self & Ignore) && Any(entity.owner & Owner)) candidates[entity.rarity].push_back({id, 0, 0});
    return candidates;
}

int RogueRandomConfig::GetRecommendWeight(const BuffData& buff) const {
    Classify recommended = buff.allTags() & Recommend;
    auto count = std::ranges::count_if(BuffUtils::AllTags(), [recommended](Classify tag) { return Any(recommended & tag); });
    return 10 + RecommendWeight * static_cast<int>(count);
}

void RogueRandomConfig::Log() const {
    Candidates candidates = AllCandidates();
    engine::Json log;
    for (Rarity rarity : {Rarity::Normal, Rarity::Rare, Rarity::Epic}) {
        engine::Json& list = log[std::string(engine::NameOf(rarity)) + " Canuse"] = engine::Json::array();
        for (const BuffData& buff : candidates[rarity])
            list.push_back(fmt::format("{} weight -- {}", buff.entity()->comments, GetRecommendWeight(buff)));
    }
    engine::LogInfo("{}", engine::JsonText(log, 2));
}

// --- One offer ---

const RogueBuffPool::Group RogueBuffPool::NEW_LINE{Rarity::Normal, LOWEST, 0};
const RogueBuffPool::Group RogueBuffPool::STARTED{Rarity::Normal, 1, FULL_LINE - 1};
const RogueBuffPool::Group RogueBuffPool::RARE{Rarity::Rare, LOWEST, FULL_LINE - 1, true};
const RogueBuffPool::Group RogueBuffPool::EPIC{Rarity::Epic, FULL_LINE, HAS_EPIC - 1};
const RogueBuffPool::Group RogueBuffPool::BEHIND_EPIC{Rarity::Normal, HAS_EPIC, HIGHEST};
const RogueBuffPool::Group RogueBuffPool::RARE_BEHIND_EPIC{Rarity::Rare, HAS_EPIC, HIGHEST};
const RogueBuffPool::Group RogueBuffPool::EPIC_BEHIND_EPIC{Rarity::Epic, HAS_EPIC, HIGHEST};

RogueBuffPool::RogueBuffPool(const RogueRandomConfig& config, const BuffManager& run) : config_(config), run_(run) {
    upgrade_.Init(config.UpgradeRate);
    gold_.Init(config.GoldRate);
    goldAgain_.Init(config.GoldAgainRate);
    raise_.Init(config.RarityRate);
    raiseOnMainTag_.Init(config.RarityUpgradeOnMainTag);
    raiseOnRecommend_.Init(config.RarityUpgradeOnRecommend);
}

void RogueBuffPool::Update() {
    for (RandomExecutor* rule : {&upgrade_, &gold_, &goldAgain_, &raise_, &raiseOnMainTag_, &raiseOnRecommend_}) rule->ResetWithoutPRD();
    offer_.clear();
    canUseBuffs_ = config_.AllCandidates();
}

bool RogueBuffPool::CanUseBuff(const BuffData& buff) const {
    if (run_.CurAllBuffs().Find(buff.id)) return false;
    const TagInfo& needs = buff.entity()->tag;
    return std::ranges::none_of(BuffUtils::AllTags(), [&](Classify tag) {
        int level = run_.TagLevel(tag);
        return (Any(needs.required & tag) && level == 0) || (Any(needs.requiredMax & tag) && level < FULL_LINE) ||
               (Any(needs.exclude & tag) && level != 0);
    });
}

bool RogueBuffPool::isUpgrade(const BuffData& buff) const {
    return std::ranges::any_of(BuffUtils::AllTags(), [&](Classify tag) { return Any(buff.entity()->tag.required & tag) && run_.TagLevel(tag) != 0; });
}

int RogueBuffPool::MainTagLevel(const BuffData& buff) const { return run_.TagLevel(buff.mainTag()); }

std::vector<BuffData*> RogueBuffPool::Candidates(const Group& group) {
    std::vector<BuffData*> candidates;
    for (BuffData& buff : canUseBuffs_[group.rarity]) {
        int level = MainTagLevel(buff);
        if (level >= group.lowest && level <= group.highest && CanUseBuff(buff) && (!group.mustContinueLine || isUpgrade(buff)))
            candidates.push_back(&buff);
    }
    return candidates;
}

BuffData* RogueBuffPool::Draw(const Group& group) {
    auto candidates = Candidates(group);
    auto* drawn = Utils::RandomSelect(candidates, [this](const BuffData* buff) { return config_.GetRecommendWeight(*buff); });
    return drawn ? *drawn : nullptr;
}

void RogueBuffPool::Add(BuffData* buff) {
    if (buff && std::ranges::find(offer_, buff) == offer_.end()) offer_.push_back(buff);
}

std::vector<BuffData> RogueBuffPool::Select() {
    Update();
    Add(Draw(NEW_LINE));
    for (int cycle = 0; cycle < 2; ++cycle) {
        if (upgrade_.TryTrigger() && offer_.size() < OFFER) {
            BuffData* started = Utils::RandomTrue(0.2f) ? Draw(STARTED) : nullptr;
            Add(started ? started : Draw(RARE));
        }
        if (gold_.TryTrigger() && offer_.size() < OFFER) Add(Draw(EPIC));
        if (offer_.size() < OFFER && goldAgain_.TryTrigger()) DrawBehindEpic();
    }
    for (int attempt = 0; attempt < 20 && offer_.size() < OFFER; ++attempt)
        if (auto lines = Candidates(NEW_LINE); !lines.empty()) Add(Utils::RandomSelect(lines));
    for (int attempt = 0; attempt < 10; ++attempt)
        for (const Group* group : {&STARTED, &RARE, &EPIC})
            if (offer_.size() < OFFER) Add(Draw(*group));

    Utils::RandomList(offer_);
    RaiseSome();
    Utils::RandomList(offer_);
    std::vector<BuffData> result;
    for (const BuffData* buff : offer_) result.push_back(*buff);
    return result;
}

bool RogueBuffPool::HasOffer() {
    Update();
    return std::ranges::any_of(std::array{&NEW_LINE, &STARTED, &RARE, &EPIC}, [this](const Group* group) { return !Candidates(*group).empty(); });
}

void RogueBuffPool::DrawBehindEpic() {
    if (Utils::RandomTrue(0.05f))
        if (BuffData* epic = Draw(EPIC_BEHIND_EPIC)) return Add(epic);
    BuffData* normal = Utils::RandomTrue(0.3f) ? Draw(BEHIND_EPIC) : nullptr;
    BuffData* drawn = normal ? normal : Draw(RARE_BEHIND_EPIC);
    if (!drawn) return;
    drawn->Upgrade(1);
    Add(drawn);
}

void RogueBuffPool::RaiseSome() {
    for (int pass = 0; pass < 2; ++pass)
        for (BuffData* buff : offer_) {
            if (buff->level >= buff->entity()->maxLevel - 1) continue;
            bool isNewLine = MainTagLevel(*buff) <= 0, isRecommended = Any(buff->allTags() & config_.Recommend);
            RandomExecutor& rule = !isNewLine ? raiseOnMainTag_ : isRecommended ? raiseOnRecommend_ : raise_;
            if (rule.TryTrigger()) ++buff->level;
        }
}

}  // namespace Vantorel::Buff
