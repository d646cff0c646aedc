#include "battle/bricks/BrickManager.h"

#include <algorithm>
#include <cmath>

#include "archive/EventRecord.h"
#include "archive/SceneController.h"
#include "archive/SoundManager.h"
#include "archive/tables/Tables.h"
#include "battle/BallManager.h"
#include "battle/Character.h"
#include "battle/CoinManager.h"
#include "battle/GameData.h"
#include "battle/GameManager.h"
#include "battle/PoolManager.h"
#include "battle/StateMachine.h"
#include "battle/bricks/LevelBrick.h"
#include "battle/bricks/TrickBricks.h"
#include "battle/bricks/WeakestColumn.h"
#include "battle/levels/AutoPlay.h"
#include "battle/levels/Level4.h"
#include "battle/levels/LevelManager.h"
#include "core/EventConst.h"
#include "core/PanelPort.h"
#include "core/data/DataManager.h"
#include "engine/base/Random.h"
#include "engine/scene/Tween.h"
#include "engine/system/Probe.h"

namespace Vantorel {

REGISTER_COMPONENT(BrickManager)

using engine::Vector2, engine::Vector2Int;

AT_START = engine::RegisterProbe("bosses",
                                 [] { return BrickManager::Instance() ? std::to_string(BrickManager::Instance()->bossDeadCount) : std::string(); });

namespace {
constexpr float STAR_CHANCE = 0.1f;
constexpr int OUTER_COLUMNS_FIRST[] = {1, 7, 2, 6, 3, 5, 4};
}  // namespace

void BrickManager::OnCreated() {
    Singleton::OnCreated();
    starRandom_.Init(STAR_CHANCE);
    EventCenter::AddEventListener(DESTROY_BRICK, this, &BrickManager::DestroyBrick);
}

void BrickManager::Restore(const GameData& saved) {
    for (int row = 0; row < static_cast<int>(saved.canBrickGenerate.size()); ++row)
        for (int col = 0; col < static_cast<int>(saved.canBrickGenerate[static_cast<size_t>(row)].size()); ++col)
            SetForbidden(row, col, {{0, 0}}, !saved.canBrickGenerate[static_cast<size_t>(row)][static_cast<size_t>(col)]);
    std::vector<BaseBrick*> dying;
    for (size_t i = 0; i < saved.brickInfos.size(); ++i) {
        BrickInfo info = saved.brickInfos[i];
        info.isFinalHpExact = true;
        BaseBrick* brick = GenerateBrick(info, false);
        if (!brick) continue;
        if (i < saved.brickProgress.size()) brick->Restore(saved.brickProgress[i]);
        if (i < saved.brickHp.size()) brick->SetHp(saved.brickHp[i]);
        if (i >= saved.brickProgress.size() || !saved.brickProgress[i].isDying) continue;
        brick->isDestroyed = true;  // `DestroyBrick` would count its death a second time
        dying.push_back(brick);
    }
    for (BaseBrick* brick : dying) brick->GoOnDying();  // when all bricks are there: a boss wins the battle only if no other one stands
    bossDeadCount = saved.bossDeadCount;
    fakeDamage = saved.fakeDamage;
    CheckShowWarning();
}

std::vector<std::vector<uint8_t>> BrickManager::GenerationGrid() const {
    std::vector<std::vector<uint8_t>> grid(ROWS + 2, std::vector<uint8_t>(COLUMNS + 2, 1));
    for (int row = 1; row <= ROWS; ++row)
        for (int col = 1; col <= COLUMNS; ++col) grid[static_cast<size_t>(row)][static_cast<size_t>(col)] = !At(row, col).isForbidden;
    return grid;
}

// --- Geometry ---

Vector2Int BrickManager::GetCoordinateByPosition(Vector2 position) {
    return {static_cast<int>(std::floor(7.5f - position.y)), static_cast<int>(std::floor(position.x + 4.5f))};
}

Vector2 BrickManager::GetGridByPosition(Vector2 center, Vector2 hitPoint) {
    // A centre on the border of two cells moves towards the hit.
    auto nearest = [](float middle, float hit) {
        bool isOnBorder = engine::RoundToInt(2 * middle) % 2 != 0;
        return std::nearbyint(isOnBorder ? middle + (middle > hit ? -0.5f : 0.5f) : middle);
    };
    return {nearest(center.x, hitPoint.x), -nearest(-center.y, -hitPoint.y)};  // y is negated, as rows count downwards
}

// --- Cells ---

BaseBrick* BrickManager::WhoStandsOn(int row, int col) const { return At(row, col).brick ? At(row, col).brick : At(row, col).coveredBy; }

bool BrickManager::HasSolidBrick(int row, int col) const {
    const BaseBrick* brick = GetBrickByCoordinate(row, col);
    return brick && !brick->isProp();
}

bool BrickManager::IsEmptyExceptSelf(int row, int col, const BaseBrick* self) const {
    if (!IsInBoard(row, col)) return false;
    const Cell& cell = At(row, col);
    return (!cell.brick || cell.brick == self) && (!cell.coveredBy || cell.coveredBy == self) && !IsClosed(row, col);
}

bool BrickManager::CanEnter(int row, int col) const { return IsInBoard(row, col) && !At(row, col).coveredBy && !IsClosed(row, col); }

std::vector<Vector2Int> BrickManager::GetEmptyCoordinates(int maxRow) const {
    std::vector<Vector2Int> cells;
    for (int row = BrickInfo::ENTRY_ROW; row <= maxRow; ++row)
        for (int col = 1; col <= COLUMNS; ++col)
            if (IsEmpty(row, col)) cells.push_back({row, col});
    return cells;
}

std::optional<Vector2Int> BrickManager::GetSummonCoordinate() const {
    std::vector<Vector2Int> free = GetEmptyCoordinates(7);
    if (free.empty()) return std::nullopt;
    return Utils::RandomSelect(free);
}

Vector2Int BrickManager::FindProperGenerateCoordinate(int row, int col, bool destroyOtherBrick) const {
    while (IsInBoard(row, col) && !(destroyOtherBrick ? CanEnter(row, col) : IsEmpty(row, col))) ++row;
    return {row, col};
}

int BrickManager::NearestOpenColumn(int row, int col) const {
    for (int away = 0; away < COLUMNS; ++away)
        for (int beside : {col - away, col + away})
            if (IsInBoard(row, beside) && !IsClosed(row, beside)) return beside;
    return col;
}

void BrickManager::AddObstacle(int row, int col, BaseBrick* brick, const Offsets& offsets) {
    for (Vector2Int offset : offsets)
        if (IsInBoard(row + offset.x, col + offset.y)) {
            Cell& cell = At(row + offset.x, col + offset.y);
            if (brick) cell.coveredBy = brick;
            else cell.isKept = true;
        }
}

void BrickManager::RemoveObstacle(int row, int col, const BaseBrick* brick, const Offsets& offsets) {
    for (Vector2Int offset : offsets)
        if (IsInBoard(row + offset.x, col + offset.y)) {
            Cell& cell = At(row + offset.x, col + offset.y);
            if (!brick) cell.isKept = false;
            else if (cell.coveredBy == brick) cell.coveredBy = nullptr;
        }
}

void BrickManager::SetForbidden(int row, int col, const Offsets& offsets, bool value) {
    for (Vector2Int offset : offsets)
        if (IsInBoard(row + offset.x, col + offset.y)) At(row + offset.x, col + offset.y).isForbidden = value;
}

void BrickManager::MoveBigBricksAside() {
    for (BaseBrick* brick : Alive()) brick->GiveWay();
}

void BrickManager::AddBrick(BaseBrick& brick, int row, int col) {
    if (!IsInBoard(row, col)) return;
    if (BaseBrick* other = At(row, col).brick; other && other != &brick) DestroyBrick(other);
    At(row, col).brick = &brick;
    AddObstacle(row, col, &brick);
}

void BrickManager::RemoveBrick(const BaseBrick& brick, int row, int col) {
    if (!IsInBoard(row, col)) return;
    if (At(row, col).brick == &brick) At(row, col).brick = nullptr;
    RemoveObstacle(row, col, &brick);
}

// --- Questions about the bricks ---

int BrickManager::NotPropsBrickCount() const {
    return static_cast<int>(std::ranges::count_if(bricks_, [](const BaseBrick* brick) { return !brick->isProp(); }));
}

BaseBrick* BrickManager::RandomBrick() const {
    std::vector<BaseBrick*> candidates;
    std::ranges::copy_if(bricks_, std::back_inserter(candidates), [](const BaseBrick* brick) { return !brick->isProp(); });
    return candidates.empty() ? nullptr : Utils::RandomSelect(candidates);
}

std::vector<BaseBrick*> BrickManager::BricksInCells() const {
    std::vector<BaseBrick*> found;
    for (const Cell& cell : cells_)
        if (cell.brick && std::ranges::find(found, cell.brick) == found.end()) found.push_back(cell.brick);
    return found;
}

std::vector<BaseBrick*> BrickManager::SelectFiringBrick() const {
    std::vector<BaseBrick*> found = BricksInCells();
    std::erase_if(found, [](const BaseBrick* brick) { return brick->AttachedDebuff() != DebuffType::Firing; });
    return found;
}

std::vector<BaseBrick*> BrickManager::SelectSurroundBrick(const BaseBrick& brick) const {
    std::vector<BaseBrick*> found;
    for (const auto& step : Surround)
        if (BaseBrick* other = GetBrickByCoordinate(brick.currRow() + step[0], brick.currCol() + step[1]); other && other != &brick)
            found.push_back(other);
    return found;
}

int BrickManager::CalcAroundBricks(int row, int col) const {
    return static_cast<int>(std::ranges::count_if(Surround, [&](const auto& step) { return HasBrick(row + step[0], col + step[1]); }));
}

int BrickManager::DebuffBrickCnt(DebuffType type) const {
    return static_cast<int>(std::ranges::count_if(bricks_, [type](const BaseBrick* brick) { return brick->AttachedDebuff() == type; }));
}

bool BrickManager::HasUnhealthyBrick() const {
    return std::ranges::any_of(bricks_, [](const BaseBrick* brick) { return brick->Hp() < brick->InitialHp(); });
}

void BrickManager::HealingAllBricks(float num, float rate) {
    for (BaseBrick* brick : Alive()) brick->Heal(num, rate);
}

void BrickManager::CountElementBricks() const {
    for (auto [debuff, element] : {std::pair(DebuffType::Firing, ElementType::Fire), {DebuffType::Freezing, ElementType::Ice}}) {
        auto isCounted = [debuff](const BaseBrick* brick) { return brick->Info().inGrid && brick->AttachedDebuff() == debuff; };
        if (auto count = std::ranges::count_if(bricks_, isCounted)) EventRecord::UpdateTotalElementBrick(element, static_cast<int>(count));
    }
}

int BrickManager::GetNearestDistance() const {
    int lowest = 0;
    for (const BaseBrick* brick : bricks_) lowest = std::max(lowest, brick->currRow());
    return ROWS - lowest;
}

int BrickManager::GetNearestMonsterRow() const {
    int lowest = 0;
    for (const BaseBrick* brick : bricks_)
        if (brick->IsHarmful() && !brick->isBoss() && brick->Info().inGrid) lowest = std::max(lowest, brick->currRow());
    return lowest;
}

bool BrickManager::HasEndLineBrick(int lines) const {
    return std::ranges::any_of(bricks_, [lines](const BaseBrick* brick) { return brick->currRow() > ROWS - lines && brick->IsHarmful(); });
}

int BrickManager::CurrentDangerLevel() const {
    int distance = GetNearestDistance(), count = NotPropsBrickCount() + (GameManager::Instance()->CurBossEnter() ? 8 : 0);
    if (distance < 1 || (count >= 20 && distance <= 1)) return 4;
    if (count >= 20 || distance < 2 || count > 14) return 3;
    if (count > 11) return 2;
    return distance < 3 || count > 7 ? 1 : 0;
}

std::vector<BaseBrick*> BrickManager::Alive() const {
    std::vector<BaseBrick*> alive;
    std::ranges::copy_if(bricks_, std::back_inserter(alive), [](const BaseBrick* brick) { return !brick->isDestroyed; });
    return alive;
}

void BrickManager::ChangePowerBrickPic() {
    for (BaseBrick* brick : bricks_)
        if (auto* power = dynamic_cast<PowerBrick*>(brick)) power->ChangePicture();
}

// --- Making and taking away ---

BaseBrick* BrickManager::GenerateBrick(const BrickInfo& info, bool isAnimated) {
    const BrickData* data = DataManager::brickTable().GetData(info.brickType);
    if (!IsInBoard(info.row, info.col) || !data || !data->Prefab) return nullptr;
    if (info.inGrid)
        if (BaseBrick* occupant = At(info.row, info.col).brick) {
            if (!info.destroyOtherBrick) return nullptr;
            DestroyBrick(occupant);  // it may still be dying there when the new one takes the cell
        }
    auto* brick = PoolManager::Instance()->GetPool(*data->Prefab).Pop().Get<BaseBrick>();
    bricks_.push_back(brick);
    if (info.inGrid) At(info.row, info.col).brick = brick;
    brick->Init(info);
    brick->Enter(isAnimated);
    return brick;
}

bool BrickManager::MoveBrick(BaseBrick& brick, int row, int col) {
    if (!IsInBoard(row, col)) return false;
    const Cell& goal = At(row, col);
    bool isTaken = goal.brick && (goal.brick == &brick || !goal.brick->isDestroyed);  // a brick that is still dying doesn't block the cell
    if (isTaken || goal.isKept || (goal.coveredBy && goal.coveredBy != &brick)) return false;
    if (IsInBoard(brick.currRow(), brick.currCol()) && At(brick.currRow(), brick.currCol()).brick == &brick)
        At(brick.currRow(), brick.currCol()).brick = nullptr;
    At(row, col).brick = &brick;
    return true;
}

/// Removes the brick from the list, the grid and all marks of cells.
void BrickManager::Forget(BaseBrick& brick) {
    std::erase(bricks_, &brick);
    for (Cell& cell : cells_) {
        if (cell.brick == &brick) cell.brick = nullptr;
        if (cell.coveredBy == &brick) cell.coveredBy = nullptr;
    }
}

void BrickManager::PushBrickInPool(BaseBrick& brick) {
    const BrickData* data = DataManager::brickTable().GetData(brick.brickType());
    shrinking_.erase(&brick);
    std::erase(actionQueue, engine::Ref<BaseBrick>(&brick));  // else the object would act in its next life, in the same round
    brick.Release();
    PoolManager::Instance()->GetPool(*data->Prefab).Push(brick.GetObject());
}

void BrickManager::DestroyBrick(BaseBrick* brick) {
    if (!brick || brick->isDestroyed) return;
    EventRecord::OnBrickDie(brick->Counted(), false);
    if (brick->isBoss()) ++bossDeadCount;
    brick->isDestroyed = true;
    ++destroyCount;
    if (engine::GameRandom().Value() < brick->coinDrop)
        CoinManager::Instance()->CreateCoinOnPresent(static_cast<int>(std::ceil(brick->coinOffset)), 1, brick->Center());
    brick->OnDie();
    CheckShowWarning();
}

void BrickManager::TakeBrickInPool(BaseBrick& brick, bool hasEffect) {
    if (hasEffect) {
        brick.FallAsleep();
        brick.Config().dieEffect.Value().Play(brick.Center());
    }
    const bool wasStar = brick.brickType() == BrickType::StarBrick;
    Forget(brick);
    PushBrickInPool(brick);
    if (!HasAllClear()) return;
    EventRecord::OnClearScreen();
    const BaseLevel* chapter = LevelManager::Instance()->CurBaseLevel();
    if (wasStar && chapter && chapter->HasStageSwitched()) return;  // its ball, and all others, may still hit the chapter's boss
    BallManager::Instance()->DelayCollectAllBalls(0.6f);
}

bool BrickManager::HasAllClear() const {
    return pieces_.empty() &&
           std::ranges::none_of(bricks_, [](const BaseBrick* brick) { return brick->Info().inGrid && brick->canMove && !brick->isProp(); });
}

void BrickManager::FlyIntoCharacter(BaseBrick& brick, float seconds, std::function<void()> onArrival) {
    brick.SetAllColliderEnabled(false);
    Forget(brick);
    flying_.push_back(&brick);
    engine::MoveTo(brick.GetTransform(), Character::Instance()->GetTransform().Position(), seconds)
        .SetEase(engine::Ease::InQuad)
        .OnComplete([this, &brick, onArrival = std::move(onArrival), hold = remainEvent.Take()] {
            std::erase(flying_, engine::Ref<BaseBrick>(&brick));
            onArrival();
        });
}

engine::Object& BrickManager::FlyPiece(const engine::Template* looks, Vector2 from, Vector2 to, float seconds, std::function<void()> onArrival) {
    engine::Object& piece = looks ? engine::Copy(*looks, &GetObject()) : engine::MakeObject("Piece", &GetObject());
    piece.GetTransform().SetPosition(from);
    pieces_.push_back(&piece);
    engine::MoveTo(piece.GetTransform(), to, seconds)
        .OnComplete([this, piece = engine::Ref<engine::Object>(&piece), onArrival = std::move(onArrival), hold = remainEvent.Take()] {
            std::erase(pieces_, piece);
            engine::Destroy(piece.Get());
            onArrival();
        });
    return piece;
}

void BrickManager::LiftVictoryBricks() {
    for (int col = 1; col <= COLUMNS; ++col) {
        BaseBrick* thief = At(ROWS, col).brick;
        if (!thief || thief->brickType() != BrickType::VictoryBrick) continue;
        std::vector<Vector2Int> free = GetEmptyCoordinates(ROWS - 1);
        auto isBetter = [col](Vector2Int a, Vector2Int b) { return std::pair(a.x, -std::abs(a.y - col)) < std::pair(b.x, -std::abs(b.y - col)); };
        auto own = std::ranges::find_if(free, [col](Vector2Int cell) { return cell.y == col; });
        if (own != free.end()) std::erase_if(free, [col](Vector2Int cell) { return cell.y != col; });
        if (free.empty()) return;
        Vector2Int cell = *std::ranges::max_element(free, isBetter);
        if (MoveBrick(*thief, cell.x, cell.y)) thief->MoveTo(cell.x, cell.y);
    }
    CheckShowWarning();
}

void BrickManager::ClearBricksAni() {
    if (LevelManager::Instance()->SubLevelConfig().levelState == LevelState::bonus) SoundManager::Play(DataManager::global().bonusClear);
    for (BaseBrick* brick : std::vector(bricks_)) TakeBrickInPool(*brick, true);
    CheckShowWarning();
}

void BrickManager::ClearLastLineBricks(int lines) {
    int bottom = GetNearestMonsterRow(), top = std::max(bottom - lines + 1, BrickInfo::ENTRY_ROW);
    for (int row = bottom; row >= top; --row)
        for (int col = 1; col <= COLUMNS; ++col) {
            BaseBrick* brick = GetBrickByCoordinate(row, col);
            if (!brick || brick->isProp() || brick->isBoss() || !brick->canMove) continue;
            DataManager::global().killEffect.Play(brick->Center());
            DestroyBrick(brick);
        }
    starBricks.clear();  // a star that was swept away doesn't fall again
}

engine::Routine BrickManager::ClearScreen(HitContext hit) {
    constexpr float STEP = 0.25f, END = 1.5f;
    constexpr Vector2Int SIDES[] = {{-1, 0}, {0, 1}, {1, 0}, {0, -1}};
    auto hold = remainEvent.Take();
    std::vector<engine::Ref<BaseBrick>> wave{hit.brick};
    while (!wave.empty()) {
        std::vector<engine::Ref<BaseBrick>> next;
        for (const auto& brick : wave) {
            if (!brick || brick->isDestroyed) continue;  // the wave of another ball has destroyed it already
            for (Vector2Int side : SIDES)
                if (engine::Ref<BaseBrick> other = GetBrickByCoordinate(brick->currRow() + side.x, brick->currCol() + side.y);
                    other && std::ranges::find(next, other) == next.end())
                    next.push_back(other);
            hit.brick = brick;
            hit.hitPoint = brick->Center();
            DamageCalculator::DoHitDamage(hit);
        }
        wave = std::move(next);
        co_await engine::Seconds(STEP);
    }
    co_await engine::Seconds(END);
}

void BrickManager::ShrinkBrick(int row, int col) {
    BaseBrick* brick = GetBrickByCoordinate(row, col);
    if (!brick) return;
    shrinking_[brick].Stop();
    shrinking_[brick] = Start(Shrink(brick, brick->LifeNumber()));
}

engine::Routine BrickManager::Shrink(engine::Ref<BaseBrick> brick, int life) {
    brick->SetBoxColliderSize({0.3f, 0.3f});
    co_await engine::Seconds(1);
    if (brick && brick->LifeNumber() == life) brick->SetBoxColliderSize({1, 1});
}

void BrickManager::Init() {
    StopRoutines();
    for (auto& piece : std::exchange(pieces_, {})) engine::Destroy(piece.Get());
    for (auto& brick : std::exchange(flying_, {}))
        if (brick) PushBrickInPool(*brick);
    surpriseBricks.clear();  // but not `starBricks`: stars that hadn't fallen yet when a battle was lost fall in the next one
    actionQueue.clear();
    shrinking_.clear();
    fakeDamage = 1;
    bossDeadCount = 0;
    remainEvent.Clear();
    EmptyField();
}

void BrickManager::EmptyField() {
    for (BaseBrick* brick : std::exchange(bricks_, {})) PushBrickInPool(*brick);
    cells_.fill({});
}

// --- The move of the field ---

void BrickManager::MoveSettlement() {
    if (StateMachine::Instance()->isFirstAfterRevive) lastRow_.FreezeThieves();  // the shot may have melted the ice
    bool endByClock = !StateMachine::Instance()->firstSettlement;
    for (BaseBrick* brick : Alive())
        if (!brick->isDestroyed) brick->DoBeforeMove(endByClock);
    for (BaseBrick* brick : BricksInCells())
        if (dynamic_cast<LevelBrick*>(brick)) brick->DoBeforeMove(endByClock);  // the chapter's own bosses, which are not in `bricks_`
    BrickNextLine();
    for (BaseBrick* brick : Alive())
        if (!brick->isDestroyed) brick->AfterMove(endByClock);
    FreezingSettlement();
    CheckShowWarning();  // a brick in the last row that has just thawed can hurt the player again
}

void BrickManager::BrickNextLine() {
    if (!StateMachine::Instance()->isFirstAfterRevive) lastRow_.Strike();
    ClearBottomProp();
    SoundManager::Play(DataManager::global().brickDown);
    for (int row = ROWS - 1; row >= 1; --row)
        for (int col : OUTER_COLUMNS_FIRST) {
            BaseBrick* brick = At(row, col).brick;
            if (!brick || !brick->canMove || brick->hasMove) continue;
            brick->Move();
            brick->hasMove = true;
        }
    for (BaseBrick* brick : bricks_) brick->hasMove = false;
    AutoTestGame::OnFieldMoved();
    AutoPlayGame::OnFieldMoved();
    CheckShowWarning();
    GenerateBricks();
}

void BrickManager::ClearBottomProp() {
    for (int col = 1; col <= COLUMNS; ++col)
        if (BaseBrick* brick = At(ROWS, col).brick; brick && brick->isProp()) {
            Forget(*brick);
            PushBrickInPool(*brick);
        }
}

/// Fills the upper rows with simple bricks that have 1 hit point and show no number.
void BrickManager::FillField() {
    constexpr int LAST_ROW = 7;
    for (int col = 1; col <= COLUMNS; ++col)
        for (int row = 1; row <= LAST_ROW; ++row)
            if (BaseBrick* brick = GenerateBrick({BrickType::SimpleBrick, row, col, 1.0f}, true)) brick->SetHpTextActive(false);
}

void BrickManager::GenerateBricks() {
    auto* levels = LevelManager::Instance();
    if (levels->GetLevel<Level4>()) {
        if (levels->BonusNextLayer()) FillField();
        return;
    }
    std::vector<BrickInfo> layer = levels->GetNextLayer();
    auto pays = [](const BrickInfo& brick) { return !DataManager::brickTable().GetConfig(brick.brickType)->isProp; };
    const int chests = SceneController::CurrentLevelType() == LevelType::Bonus ? static_cast<int>(std::ranges::count_if(layer, pays)) : 0;
    if (chests > 0) CoinManager::Instance()->perCoinCount = Tb::Inst().AfkGainTb.CurrentAfkGain().CoinModeTotal / 3 / chests;
    if (levels->IsInSubLevel())
        ProtectWeakestColumn(layer, levels->GetAdjustCnt(levels->curLayerCount), [this](int row, int col) { return HasSolidBrick(row, col); });
    Start(DoGenerateBricks(std::move(layer)));
}

engine::Routine BrickManager::DoGenerateBricks(std::vector<BrickInfo> layer) {
    auto hold = remainEvent.Take();
    while (PanelPort::Get().IsActive(PanelIds::GAME_TISHI_PANEL)) co_await engine::NextFrame();
    co_await engine::NextFrame();  // `FreezingSettlement` runs first: else new frozen bricks would lose a round immediately
    for (BrickInfo info : layer) {
        if (info.inGrid && info.destroyOtherBrick) info.col = NearestOpenColumn(info.row, info.col);
        if (info.inGrid) info.row = FindProperGenerateCoordinate(info.row, info.col, info.destroyOtherBrick).x;
        if (info.brickType == BrickType::SurpriseBrick) surpriseBricks.push_back(info);
        else if (info.brickType == BrickType::StarBrick) starBricks.push_back(info);
        else GenerateBrick(info, true);
    }
}

void BrickManager::FreezingSettlement() {
    for (BaseBrick* brick : BricksInCells())
        if (!brick->isDestroyed && brick->AttachedDebuff() == DebuffType::Freezing) brick->SetElementRemainRound(brick->ElementRemainRound() - 1);
}

// --- Splits ---

void BrickManager::SplitBrick(BaseBrick& brick, int copies, float hp, const std::vector<std::vector<Vector2Int>>& bands, const SplitPiece& piece,
                              std::function<void(BaseBrick&)> setUp) {
    BrickInfo copy(brick.brickType(), 0, 0, hp);
    copy.scale = brick.Info().scale;
    copy.canMove = brick.canMove;
    copy.isFinalHpExact = true;
    DebuffState debuff = brick.GetDebuffState();
    Vector2 start = brick.Center();
    for (const auto& band : bands) {
        std::vector<Vector2Int> free;
        std::ranges::copy_if(band, std::back_inserter(free), [this](Vector2Int cell) { return IsEmpty(cell.x, cell.y); });
        Utils::RandomList(free);
        for (size_t i = 0; i < free.size() && copies > 0; ++i, --copies) {
            copy.row = free[i].x;
            copy.col = free[i].y;
            AddObstacle(copy.row, copy.col, nullptr);  // kept free until the copy has landed
            Vector2 goal = GetPositionByCoordinates(copy.col, copy.row);
            auto land = [this, copy, debuff, setUp] {
                RemoveObstacle(copy.row, copy.col, nullptr);
                BaseBrick* made = GenerateBrick(copy, false);
                if (!made) return;
                setUp(*made);
                if (debuff.type == DebuffType::None) return;
                made->AttachDebuff(debuff.type, 1);
                made->SetElementRemainRound(debuff.remainRounds);
                if (debuff.type == DebuffType::Firing) made->fireLayer = debuff.fireLayer;
            };
            engine::Object& flying = FlyPiece(piece.looks, start + Vector2(i == 0 ? -0.5f : 0.5f, 0), goal, BaseBrick::MOVE_TIME, land);
            if (auto* shown = flying.Get<engine::SpriteRenderer>(); shown && piece.picture) shown->sprite = piece.picture;
            if (const engine::Template* burning = brick.DebuffLooks()) engine::Copy(*burning, &flying);
        }
    }
}

}  // namespace Vantorel
