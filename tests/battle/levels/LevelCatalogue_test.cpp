// The rewards of levels, which level a victory opens, and which files a layout may name.

#include "archive/LevelCatalogue.h"
#include "archive/SceneController.h"
#include "engine/base/PackedText.h"
#include "engine/system/Files.h"
#include "support/battle/BattleTest.h"

using namespace Vantorel;
using SubLevel::SubLevelUtil;

namespace {
struct Catalogue : test::BattleTest {
    static std::string Text(const ItemBuffGroup& rewards) {
        std::string text;
        for (const auto& [item, count] : rewards.Items) text += (text.empty() ? "" : ", ") + engine::NameOf(item) + " " + std::to_string(count);
        return text;
    }
};
}  // namespace

TEST_F(Catalogue, VictoriesPayTheirFirstTimeExtra) {
    auto pay = [](LevelType type) {
        SceneController::SelectLevel(type, 0);
        return Text(SubLevelUtil::GetVictoryRewards(0, SceneController::CurrentLevel()));
    };
    EXPECT_EQ(pay(LevelType::MainLine), "Coin 100, Diamond 10");
    ArchiveUtil::LevelVictory("MainLine_1_1");
    EXPECT_EQ(pay(LevelType::MainLine), "Coin 100");
    EXPECT_EQ(pay(LevelType::Challenge), "Diamond 30, NormalEgg 1");
    ArchiveUtil::LevelStars(LevelType::Challenge, "Challenge_1_1", 2);
    EXPECT_EQ(pay(LevelType::Challenge), "Diamond 15, NormalEgg 1") << "the third star alone";
    ArchiveUtil::LevelStars(LevelType::Challenge, "Challenge_1_1", 3);
    EXPECT_EQ(pay(LevelType::Challenge), "");
    EXPECT_EQ(pay(LevelType::Bonus), "");
}

TEST_F(Catalogue, TheClosingPromisesNothing) {
    const auto& levels = SceneController::GetLevels(LevelType::MainLine);
    EXPECT_EQ(Text(SubLevelUtil::GetVictoryRewards(static_cast<int>(levels.size()) - 1, levels.back())), "");
}

TEST_F(Catalogue, SkillsComeWithTheFirstBossOfEachChapter) {
    const std::pair<const char*, CharacterSkill> gifts[] = {{"MainLine_1_3", CharacterSkill::ElementIce},
                                                            {"MainLine_2_3", CharacterSkill::ElementWind},
                                                            {"MainLine_3_3", CharacterSkill::ElementThunder}};
    const SkillArchive& owned = ArchiveUtil::PlayerData().character.skill;
    for (const auto& [name, skill] : gifts) {
        auto place = SceneController::FindLevel(name);
        const LevelNumber& level = SceneController::GetLevels(place->first)[static_cast<size_t>(place->second)];
        EXPECT_FALSE(owned.CheckSkill(skill)) << name;
        SubLevelUtil::GetVictoryRewards(place->second, level).Get("Get");
        EXPECT_TRUE(owned.CheckSkill(skill)) << name;
    }
}

TEST_F(Catalogue, OneToyThatGetsThroughEndsNoBattle) {
    for (const LevelNumber& level : SceneController::GetLevels(LevelType::MainLine)) {
        if (level == SceneController::GetLevels(LevelType::MainLine).back()) continue;  // nothing hurts the character in the closing
        SceneController::SelectLevel(LevelType::MainLine, static_cast<int>(&level - SceneController::GetLevels(LevelType::MainLine).data()));
        Game().InitAllInstance();
        Until(StateName::Idle);
        int health = Character::Instance()->PlayerHealth();
        Put(BrickType::SimpleBrick, BrickManager::ROWS, 2);
        SettleOnce();
        EXPECT_LT(Character::Instance()->PlayerHealth(), health) << level.name;
        EXPECT_GT(Character::Instance()->PlayerHealth(), health / 4) << level.name;
    }
}

TEST_F(Catalogue, DefeatsPayForTheWayThatWasMade) {
    LevelNumber first(1, 1, LevelType::MainLine), unknown(77, 1, LevelType::MainLine), endless(1, 1, LevelType::Endless);
    struct {
        const LevelNumber& level;
        float factor;
        int group;
        const char* expected;
    } cases[] = {
        {first, 0.333f, 0, "Coin 34"},  // rounded up
        {first, 3, 0, "Coin 100"},      // losing late pays no more than winning
        {unknown, 1, 0, ""},
        {endless, 1, 1, ""},
        {endless, 1, 3, "Coin 20"},  // for two of the first five groups
        {endless, 1, 6, "Diamond 5, Coin 50"},  // for all five groups, with the bundle that they pay together
        {endless, 1, 8, "Diamond 5, Coin 90"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(Text(SubLevelUtil::GetFailRewards(c.level, c.factor, c.group)), c.expected) << c.level.name << ", group " << c.group;
}

TEST_F(Catalogue, OnlyTheFurthestLevelOpensTheNext) {
    auto win = [](int index) {
        SceneController::SelectLevel(LevelType::MainLine, index);
        LevelManager::Instance()->UpdateMaxLevel();
        return std::pair(ArchiveUtil::PlayerData().MaxMajorLevel, ArchiveUtil::PlayerData().MaxSubLevel);
    };
    int last = static_cast<int>(SceneController::GetLevels(LevelType::MainLine).size()) - 1;
    EXPECT_EQ(win(2), std::pair(1, 1)) << "not reached yet";
    for (int index = 0; index < 3; ++index) win(index);
    EXPECT_EQ(win(1), std::pair(1, 4)) << "played again";
    for (int index = 3; index < last; ++index) win(index);
    const LevelNumber& closing = SceneController::GetLevels(LevelType::MainLine).back();
    EXPECT_EQ(win(last), std::pair(closing.majorLevel, closing.subLevel + 1)) << "beyond the list";
    ArchiveUtil::SetMaxLevel(99, 3);
    EXPECT_EQ(win(last), std::pair(99, 3)) << "an update has taken chapter 99 out, and another one may bring it back";
    ArchiveUtil::SetMaxLevel(1, 13);  // the main line once ended with level 1-12
    EXPECT_EQ(win(11), std::pair(2, 1)) << "an update has brought chapter 2";
}

TEST_F(Catalogue, ALayoutNamesOnlyContent) {
    SubLevel::SubLevelLayoutConfig layout;
    layout.levelName = SceneController::CurrentLevel().name;
    layout.buffGroupsRT = {"../../secret", "Data/Random/RogueRandom2", "/etc/secret"};
    engine::SetFileText(engine::FileRoot::Content, SceneController::LoadPath() + "/" + layout.levelName, engine::Pack(engine::WriteJsonText(layout)));
    ExpectLog("refused");
    ExpectLog("refused");
    LevelManager::Instance()->LoadLayout();
    EXPECT_EQ(Layout().buffGroupsRT, std::vector<std::string>{"Data/Random/RogueRandom2"});
}
