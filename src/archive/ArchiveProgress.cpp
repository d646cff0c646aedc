// The functions of `ArchiveUtil` that change the player record: levels, items, stamina, calendars, activities, the money box, the character.

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "archive/CharacterManager.h"
#include "archive/EventRecord.h"
#include "archive/GameUtil.h"
#include "archive/ItemGroup.h"
#include "archive/SceneController.h"
#include "archive/tables/Tables.h"
#include "core/Durations.h"
#include "core/PlatformPort.h"
#include "engine/base/Expression.h"
#include "engine/base/Text.h"
#include "engine/system/Probe.h"

namespace Vantorel {

AT_START = engine::RegisterProbe("furthest", [] {
    return std::to_string(ArchiveUtil::PlayerData().MaxMajorLevel) + "-" + std::to_string(ArchiveUtil::PlayerData().MaxSubLevel);
});

void ArchiveUtil::SetFlag(bool Vantorel::PlayerData::* flag, bool value) {
    if (PlayerData().*flag == value) return;
    PlayerData().*flag = value;
    SaveLocally(true);
}

// --- Coins, levels, items, stamina ---

void ArchiveUtil::SetCoinNumber(int number) {
    if (PlayerData().CoinNumber == number) return;
    PlayerData().CoinNumber = number;
    SaveLocally(true);
    onCoinChanged();
}

void ArchiveUtil::SetMaxLevel(int major, int sub) {
    Vantorel::PlayerData& record = PlayerData();
    if (record.MaxMajorLevel == major && record.MaxSubLevel == sub) return;
    record.MaxMajorLevel = major;
    record.MaxSubLevel = sub;
    SaveLocally(true);
    onMaxLevelChanged();
}

int ArchiveUtil::GetMaxMainlineIndex() {
    LevelNumber furthest(PlayerData().MaxMajorLevel, PlayerData().MaxSubLevel, LevelType::MainLine);
    const auto& levels = SceneController::GetLevels(LevelType::MainLine);
    auto found = std::ranges::find_if(levels, [&](const LevelNumber& level) { return level.Equals(furthest); });
    return found == levels.end() ? -1 : static_cast<int>(found - levels.begin());
}

int ArchiveUtil::GetReachedMainlineIndex() {
    LevelNumber furthest(PlayerData().MaxMajorLevel, PlayerData().MaxSubLevel, LevelType::MainLine);
    const auto& levels = SceneController::GetLevels(LevelType::MainLine);
    int reached = 0;
    for (size_t i = 0; i < levels.size(); ++i)
        if (levels[i] <= furthest) reached = static_cast<int>(i);
    return reached;
}

int ArchiveUtil::GetNextMainlineIndex() {
    const auto& levels = SceneController::GetLevels(LevelType::MainLine);
    if (levels.empty()) return -1;
    int furthest = GetMaxMainlineIndex();
    if (furthest >= 0 && LevelVictoryCount(levels[static_cast<size_t>(furthest)].name) == 0) return furthest;
    auto pays = [](const LevelNumber& level) {
        const auto* row = level.metaData.levelTb();
        return row && !row->Victory.IsEmpty();
    };
    int last = GetReachedMainlineIndex();
    while (last > 0 && !pays(levels[static_cast<size_t>(last)])) --last;
    return last;
}

void ArchiveUtil::AddItem(ItemType type, int count) {
    PlayerData().items.Add(type, count);
    SaveLocally(true);
    onItemsChanged();
}

void ArchiveUtil::RemoveItem(ItemType type, int count) {
    PlayerData().items.Remove(type, count);
    SaveLocally(true);
    onItemsChanged();
}

void ArchiveUtil::SetVitality(int vit, int timestamp, bool sync) {
    VitalityData& vitality = PlayerData().vitality;
    int change = vit - vitality.vit;
    vitality = {vit, timestamp};
    PlatformPort::Get().LogStaminaChanged(change, "Recover");
    SaveLocally(sync);
    onVitalityChanged();
}

void ArchiveUtil::AddVitality(int num) {
    VitalityData& vitality = PlayerData().vitality;
    vitality.vit = engine::AddInt(vitality.vit, num);
    PlatformPort::Get().LogStaminaChanged(num, "Get");
    SaveLocally(true);
    onVitalityChanged();
}

void ArchiveUtil::SubstractVitality(int num) {
    VitalityData& vitality = PlayerData().vitality;
    if (vitality.vit <= 0) return;
    int full = Tb::Inst().Global.MaxVitality;
    if (vitality.vit >= full && vitality.vit - num < full) vitality.timestamp = GameUtil::GetUtcSecondTimestamp();  // regeneration begins
    vitality.vit -= num;
    PlatformPort::Get().LogStaminaChanged(-num, "Use");
    SaveLocally(true);
    onVitalityChanged();
}

// --- Guides, counters, results of levels ---

bool ArchiveUtil::HasGuideFinished(const std::string& key) { return PlayerData().metaData.finishedGuide.Contains(key); }
void ArchiveUtil::FinishGuide(const std::string& key) {
    if (PlayerData().metaData.finishedGuide.Add(key)) SaveLocally(true);
}

void ArchiveUtil::InsertRecord(const std::string& key, float data, bool save) {
    Record().Insert(key, data);
    if (save) SaveLocally(true);
}

int ArchiveUtil::LevelVictoryCount(const std::string& name) { return PlayerData().metaData.levelVictory.Get(name); }
void ArchiveUtil::LevelVictory(const std::string& name) {
    ++PlayerData().metaData.levelVictory[name];
    SaveLocally(true);
}

int ArchiveUtil::LevelStarsCount(const std::string& name) { return PlayerData().metaData.levelStars.Get(name); }
void ArchiveUtil::LevelStars(LevelType type, const std::string& name, int count) {
    if (LevelStarsCount(name) >= count) return;
    PlayerData().metaData.levelStars.Set(name, count);
    SaveLocally(true);
    if (type == LevelType::Challenge) EventRecord::UpdateTotalChallengeStar(TotalLevelStar(type));
}

int ArchiveUtil::TotalLevelStar(LevelType type) {
    int stars = 0;
    for (const LevelNumber& level : SceneController::GetLevels(type)) stars += LevelStarsCount(level.name);
    return stars;
}

std::string ArchiveUtil::Eval(std::string_view expression) {
    auto result = engine::Evaluate(expression, [](const std::string& name) -> std::optional<double> {
        if (name == "RareEgg") return static_cast<double>(ItemType::RareEgg);
        if (name == "NormalEgg") return static_cast<double>(ItemType::NormalEgg);
        std::string_view path = name;
        if (path.starts_with("this.")) path.remove_prefix(5);
        constexpr std::string_view ITEMS = "items[";
        if (path.starts_with(ITEMS) && path.ends_with(']'))
            if (auto item = engine::ParseEnum<ItemType>(path.substr(ITEMS.size(), path.size() - ITEMS.size() - 1))) return ItemUtil::Count(*item);
        return engine::NumberOf(engine::FieldsOf<Vantorel::PlayerData>(), &PlayerData(), path);
    });
    return result.value ? engine::ToText(*result.value) : result.problem;
}

// --- Shop ---

ShopData::Data ArchiveUtil::TryGetShopItem(int id) { return PlayerData().shop.ItemInfo[id]; }

void ArchiveUtil::UpdateShopItem(int id, const ShopData::Data& data, bool save) {
    PlayerData().shop.ItemInfo.Set(id, data);
    if (save) SaveLocally(true);
    onShopChanged();
}

// --- Calendars ---

ArchiveUtil::SigninState ArchiveUtil::CanSignin() {
    const SigninData& signin = PlayerData().signin;
    if (signin.days > 6) return {};
    bool isNewDay = GameUtil::BetweenDays(signin.timestamp, GameUtil::GetUtcSecondTimestamp()) > 0;
    return {isNewDay || !signin.isDouble, isNewDay};
}

void ArchiveUtil::Signin(int day, bool isDouble) {
    SigninData& signin = PlayerData().signin;
    signin.days = day;
    signin.isDouble = isDouble;
    signin.timestamp = GameUtil::GetUtcSecondTimestamp();
    SaveLocally(true);
    onSigninChanged();
}

bool ArchiveUtil::CanActivitySignin() { return GameUtil::CheckNewDay(PlayerData().signin.activitySigninTimestamp); }

void ArchiveUtil::ActivitySignin() {
    SigninData& signin = PlayerData().signin;
    ++signin.activitySigninDays;
    signin.activitySigninTimestamp = GameUtil::GetUtcSecondTimestamp();
    SaveLocally(true);
    onSigninChanged();
}

// --- Activities ---

namespace {
std::string FirstUnlockKey(const std::string& activity) { return "_FirstUnlock_" + activity; }
}  // namespace

int ArchiveUtil::GetActivityUnlockTime(const std::string& name) {
    const int* time = PlayerData().metaData.ActivityUnlockTime.Find(name);
    return time ? *time : GameUtil::GetUtcSecondTimestamp() + DAY;
}

bool ArchiveUtil::CheckActivityUnlock(const std::string& name) { return GameUtil::GetUtcSecondTimestamp() >= GetActivityUnlockTime(name); }

void ArchiveUtil::UpdateActivityUnlock(const std::string& name, int time) {
    auto& times = PlayerData().metaData.ActivityUnlockTime;
    if (!times.Contains(name)) times.Set(FirstUnlockKey(name), NOW);
    times.Set(name, time == NOW ? GameUtil::GetUtcSecondTimestamp() : time);
    SaveLocally(true);
}

bool ArchiveUtil::CheckFirstUnlockActivity(const std::string& name) {
    if (!PlayerData().metaData.ActivityUnlockTime.Remove(FirstUnlockKey(name))) return false;
    SaveLocally(false);  // not uploaded: it only means that a panel has opened by itself, which each device does on its own
    return true;
}

std::vector<ExternalSystem> ArchiveUtil::RefreshActivityUnlock(std::string_view panel) {
    std::vector<ExternalSystem> opened;
    for (const UnlockUtil::Activity& activity : UnlockUtil::AllActivitys()) {
        const auto* entry = UnlockUtil::GetEntry(activity.system);
        if (!entry || entry->Location != panel || !entry->NeedUnlock() || !UnlockUtil::HasScreen(activity.system)) continue;
        opened.push_back(activity.system);
        entry->CheckAndUnlock();
        UpdateActivityUnlock(activity.name, NOW);
    }
    return opened;
}

int ArchiveUtil::RookieTaskLastTime() { return SevenDayUtils::FinalDisplayTime() - GameUtil::GetUtcSecondTimestamp(); }
int ArchiveUtil::RookieTaskUnlockDay() { return (GameUtil::GetUtcSecondTimestamp() - GetActivityUnlockTime("RookieTask")) / DAY + 1; }

void ArchiveUtil::SetBActivityData(const std::string& name, bool value) {
    if (HasBActivityData(name) == value) return;
    PlayerData().metaData.bActivityData.Set(name, value);
    bool opensByItself = name.starts_with("Open");
    SaveLocally(!opensByItself);
}
bool ArchiveUtil::HasBActivityData(const std::string& name) { return PlayerData().metaData.bActivityData.Get(name); }

// --- Money box ---

namespace {
/// Returns the table row of the money box's current level; null after the last level.
const cfg::Item::PiggyBank* MoneyBoxRow() {
    const auto& rows = Tb::Inst().PiggyBankTb.DataList();
    int level = ArchiveUtil::PlayerData().metaData.moneyBox.level;
    return level >= 0 && level < static_cast<int>(rows.size()) ? &rows[static_cast<size_t>(level)] : nullptr;
}
}  // namespace

bool ArchiveUtil::MoneyBoxIsOpen() { return CheckActivityUnlock("MoneyBox") && MoneyBoxRow(); }

void ArchiveUtil::MoneyBoxAddDiamond(int count) {
    if (!MoneyBoxIsOpen()) return;
    MoneyBoxData& box = PlayerData().metaData.moneyBox;
    int full = MoneyBoxRow()->MaxDiamond, content = engine::AddInt(box.diamondCnt, count);
    if (box.diamondCnt < full && count > 0 && content >= full) SetBActivityData("OpenMoneyBox", true);
    box.diamondCnt = std::min(content, full);
    if (content >= full && box.successTimestamp == 0) box.successTimestamp = GameUtil::GetUtcSecondTimestamp();
    SaveLocally(true);
}

ArchiveUtil::MoneyBoxProgress ArchiveUtil::MoneyBoxGetProgress() {
    if (!MoneyBoxIsOpen()) return {};
    const cfg::Item::PiggyBank& row = *MoneyBoxRow();
    MoneyBoxData& box = PlayerData().metaData.moneyBox;
    if (box.diamondCnt == 0) {
        box.diamondCnt = row.MinDiamond;
        SaveLocally(true);
    }
    return {row.MinDiamond, row.MaxDiamond, box.diamondCnt};
}

int ArchiveUtil::MoneyBoxLastTime() {
    return PlayerData().metaData.moneyBox.successTimestamp + Tb::Inst().Global.PiggyBankLast * DAY - GameUtil::GetUtcSecondTimestamp();
}

void ArchiveUtil::MoneyBoxLevelUp() {
    MoneyBoxData& box = PlayerData().metaData.moneyBox;
    ++box.level;
    box.successTimestamp = 0;
    if (const auto* row = MoneyBoxRow()) box.diamondCnt = row->MinDiamond;
    SaveLocally(true);
}

// --- The character ---

void ArchiveUtil::UpgradeCharaacterBuff(const BuffData& buff) {
    PlayerData().CharacterBuffs.AddBuffOrUpgradeTo(buff);
    CharacterChanged();
}

bool ArchiveUtil::HasPropUnlocked(PropsType type) { return PlayerData().UnlockSkills.Contains(type); }
void ArchiveUtil::UnlockProp(PropsType type) {
    if (PlayerData().UnlockSkills.Add(type)) SaveLocally(true);
}

bool ArchiveUtil::HasBuffUnlocked(int id) {
    // Battles don't offer what the character already has, such as the powers of the circuit board.
    return PlayerData().UnlockBuffs.Contains(id) || CharacterManager::currentCharacterBuffs().Find(id);
}
void ArchiveUtil::UnlockBuff(int id) {
    if (!PlayerData().UnlockBuffs.Add(id)) return;
    SaveLocally(true);
    onUnlockBuffsChanged();
}

bool ArchiveUtil::HasBuffViewed(int id) { return PlayerData().ViewedBuffs.Contains(id); }
void ArchiveUtil::ViewBuff(int id) {
    if (!PlayerData().ViewedBuffs.Add(id)) return;
    SaveLocally(true);
    onViewedBuffsChanged();
}

int ArchiveUtil::AbilityLevel(UpgrageType type) { return PlayerData().abilities.Dict.Get(type); }
void ArchiveUtil::UpgradeAbility(UpgrageType type) {
    ++PlayerData().abilities.Dict[type];
    SaveLocally(true);
    onAbilityChanged();
}

bool ArchiveUtil::HasSkinUnlocked(CharacterSkin type) { return PlayerData().character.skin.unlockedSkins.Contains(type); }
bool ArchiveUtil::HasSkinViewed(CharacterSkin type) { return PlayerData().character.skin.viewedSkins.Contains(type); }

void ArchiveUtil::SwitchSkin(CharacterSkin type) {
    SkinData& skin = PlayerData().character.skin;
    if (!HasSkinUnlocked(type) || skin.selectedSkin == type) return;
    skin.selectedSkin = type;
    skin.viewedSkins.Add(type);
    CharacterChanged();
}

void ArchiveUtil::UnlockSkin(CharacterSkin type) {
    if (!PlayerData().character.skin.unlockedSkins.Add(type)) return;
    EventRecord::OnGetSkin(type);
    CharacterChanged();
}

}  // namespace Vantorel
