#include "battle/levels/LayerGenerator.h"

#include <cmath>

#include "battle/levels/LayerTables.h"
#include "core/Utils.h"

namespace Vantorel {

REGISTER_DATA_ASSET(LayerTables)
REGISTER_DATA_ASSET(RowTemplates)
REGISTER_DATA_ASSET(HitPointCurves)

static constexpr int CHAPTERS = 3;  ///< in one loop; then the first chapter comes again

static int LoopOf(int chapter) { return (chapter + CHAPTERS - 1) / CHAPTERS; }
static int ChapterOfLoop(int chapter) { return (chapter - 1) % CHAPTERS; }

// --- Tables ---

template <class T>
static const T& Last(const std::vector<T>& perLayer, int layer) {
    return perLayer[std::min(static_cast<size_t>(layer), perLayer.size()) - 1];
}

LayerRow LayerTable::At(int layer) const {
    layer = engine::Clamp(layer, 1, layers);
    LayerRow row;
    for (const auto& [from, choice] : templates)
        if (layer >= from) row.templates = choice;
    row.brickHP = Last(brickHP, layer);
    size_t digit = static_cast<size_t>(layer - 1 + (layer - 1) / 10);  // after every ten digits there is a blank
    for (const auto& [kind, digits] : tokenNum) row.tokens.push_back({kind, digit < digits.size() ? digits[digit] - '0' : 0});
    return row;
}

const LayerRow::Tokens* LayerRow::Find(BrickType kind) const {
    auto found = std::ranges::find(tokens, kind, &Tokens::brickId);
    return found == tokens.end() ? nullptr : &*found;
}

float LoopCurve::At(int loop, int chapter) const {
    constexpr int LAST_LOOP = 60;
    size_t column = static_cast<size_t>(chapter);
    loop = std::min(loop, LAST_LOOP);
    return loop == 1 ? first.at(column) : second.at(column) + step.at(column) * static_cast<float>(loop - 2);
}

static const HitPointCurves& Curves() { return *engine::Load<HitPointCurves>("Data/HitPointCurves"); }

float LayerGenerator::GetBossHp(int chapter, int chapterOnField) { return Curves().EndlessBOSSHp.At(LoopOf(chapter), ChapterOfLoop(chapterOnField)); }

// --- A layer ---

std::vector<BrickInfo> LayerGenerator::Generate(int layer, int chapter, bool isEndless) {
    const auto& tables = *engine::Load<LayerTables>("Data/LayerTables");
    const auto& templates = *engine::Load<RowTemplates>("Data/RowTemplates");
    LayerRow row = (isEndless ? tables.endless : tables.mainLine).at(static_cast<size_t>(ChapterOfLoop(chapter))).At(layer);
    brickHp_ = row.brickHP;
    if (isEndless) brickHp_ += static_cast<int>(std::ceil(Curves().EndlessHp.At(LoopOf(chapter), ChapterOfLoop(chapter))));

    for (const auto& [kind, count] : row.tokens) brickTokenNum_[kind] += count;
    rowBrickTokenUsed_.clear();
    const auto& columns = *templates.rows.Find(Utils::RandomSelect(row.templates));
    int width = static_cast<int>(columns.size()), start = engine::GameRandom().Range(0, width);

    std::vector<BrickInfo> bricks;
    for (int i = 0; i < width; ++i) {
        int column = (start + i) % width;
        const BrickSlot* slot = Draw(*templates.bricks.Find(columns[static_cast<size_t>(column)]), row);
        if (!slot || slot->brickid == BrickType::None) continue;
        ++brickTokenUsed_[slot->brickid];
        ++rowBrickTokenUsed_[slot->brickid];
        BrickInfo brick(slot->brickid, column + 1, slot->hpOffset, slot->coinDrop, slot->coinOffset);
        if (isEndless && LoopOf(chapter) > 1 && slot->brickid == BrickType::AddBallBrick)  // by then the player has enough balls
            brick = BrickInfo(Utils::RandomTrue(0.5f) ? BrickType::SimpleBrick : BrickType::SurpriseBrick, column + 1, 1, 0, 0);
        brick.CaltFinalHp(brickHp_, chapter);
        bricks.push_back(brick);
    }
    return bricks;
}

bool LayerGenerator::IsSpent(BrickType kind, const LayerRow& row) const {
    const LayerRow::Tokens* tokens = row.Find(kind);
    if (kind == BrickType::None || !tokens) return false;
    auto count = [kind](const std::map<BrickType, int>& bricks) {
        auto found = bricks.find(kind);
        return found == bricks.end() ? 0 : found->second;
    };
    return count(brickTokenUsed_) >= count(brickTokenNum_) || count(rowBrickTokenUsed_) >= tokens->tokenNum;
}

/// Draws a slot by weight; null if none has any weight left. Always takes exactly one random number.
const BrickSlot* LayerGenerator::Draw(const std::vector<BrickSlot>& slots, const LayerRow& row) const {
    int total = 0;
    for (const BrickSlot& slot : slots)
        if (!IsSpent(slot.brickid, row)) total += slot.probability;
    int drawn = engine::GameRandom().Range(0, total);
    for (const BrickSlot& slot : slots) {
        if (IsSpent(slot.brickid, row)) continue;
        drawn -= slot.probability;
        if (drawn < 0) return &slot;
    }
    return nullptr;
}

}  // namespace Vantorel
