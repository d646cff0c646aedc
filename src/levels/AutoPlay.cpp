#include "levels/AutoPlay.h"

#include <algorithm>

#include "battle/GameManager.h"
#include "battle/InputManager.h"
#include "battle/SightingLine.h"
#include "bricks/BrickManager.h"
#include "combat/BuffManager.h"
#include "core/Utils.h"
#include "core/data/DataManager.h"
#include "engine/base/Random.h"

namespace Vantorel {

void AutoTestGame::SimulateAim() {
    float most = InputManager::Instance()->maxShootDegreeAngle;
    float angle = aimMode == Aim::BestOfSweep ? BestAngle() : aimMode == Aim::Random ? engine::GameRandom().Range(-most, most) : 0;
    InputManager::Instance()->FakeShootRay(angle);
}

/// Straight up when nothing is worth more.
float AutoTestGame::BestAngle() {
    constexpr float STEP = 2;
    auto* input = InputManager::Instance();
    auto* line = SightingLine::Instance();
    float best = 0;
    int bestScore = 0;
    line->StartAim();
    for (float side = -input->maxShootDegreeAngle; side < input->maxShootDegreeAngle; side += STEP) {
        float angle = side + engine::GameRandom().Range(-STEP / 2, STEP / 2);
        input->FakeShootRay(angle);
        const ShootingInfo& aim = input->ShootRay();
        int score = line->TryScore(aim.position, aim.direction * DataManager::global().launchVelocity);
        if (score > bestScore) bestScore = score, best = angle;
    }
    line->EndAim();
    return best;
}

const BuffData& AutoTestGame::Choose(const std::vector<BuffData>& offer) {
    if (chooseMode == Choice::Random) return Utils::RandomSelect(offer);
    auto worth = [](const BuffData& buff) {
        return std::pair(BuffManager::Instance()->TagLevel(buff.mainTag()), buff.entity() ? buff.entity()->rarity : Rarity::Normal);
    };
    return *std::ranges::max_element(offer, {}, worth);
}

void AutoTestGame::OnFieldMoved() {
    if (!isAuto) return;
    auto isCounted = [](const BaseBrick* brick) { return brick->canMove && !brick->isProp(); };
    int toys = static_cast<int>(std::ranges::count_if(BrickManager::Instance()->Bricks(), isCounted));
    currentLog.totalBrickCnt += static_cast<float>(toys);
    currentLog.maxBrickCnt = std::max(currentLog.maxBrickCnt, toys);
}

void AutoTestGame::OnRoundEnd() {
    if (!isAuto) return;
    int combo = GameManager::Instance()->CurrentCombo();
    currentLog.totalCombo += combo;
    currentLog.maxCombo = std::max(currentLog.maxCombo, combo);
}

}  // namespace Vantorel
