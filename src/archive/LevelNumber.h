// `LevelNumber` identifies a level by chapter, number and type, and holds what screens show of it before its layout is loaded.
#pragma once

#include <string>
#include <vector>

#include "core/GameTypes.h"
#include "core/data/BuffData.h"

namespace cfg::Level {
struct MainLine;
}

namespace Vantorel {

/// What the list of levels contains about one level, for screens that show the level before its layout is loaded.
struct LevelMataData {
    int mainLevel = 0, subLevel = 0;
    int templateIndex = 0, backGroundIndex = 0;  ///< index of the chapter whose arena the level uses, and index of the arena's background
    LevelType type = LevelType::MainLine;
    LevelState state = LevelState::normal;
    std::vector<BrickType> bricks;  ///< the types of bricks in the level, each once; without the random ones of endless and bonus levels
    std::vector<BuffData> levelEntry;  ///< buffs with which the level starts, as screens announce them; the battle has its own list

    /// Returns the level's row in the table of rewards and damage (tables/MainLine.h); null if it has none.
    const cfg::Level::MainLine* levelTb() const;

    FIELDS(mainLevel, subLevel, templateIndex, backGroundIndex, type, state, bricks, levelEntry)
};

struct LevelNumber {
    int majorLevel = 0, subLevel = 0;  ///< chapter of the level, and its number in the chapter; both from 1
    std::string name;                  ///< unique, like "MainLine_1_2"; the layout's file has the same name
    std::string displayName;
    std::string recordName;  ///< the level's name in the keys of the event counters (EventRecord.h)
    int64_t timestamp = 0;  ///< version of the level's layout file; a greater number is newer
    LevelMataData metaData;

    LevelNumber() = default;
    LevelNumber(int major, int sub, LevelType type, int64_t stamp = 0);
    static std::string GetFullName(int major, int sub, LevelType type) {
        return engine::NameOf(type) + "_" + std::to_string(major) + "_" + std::to_string(sub);
    }
    /// Returns the title that screens show, in the player's language, such as "Level 1-2", "Challenge 3", "Endless".
    std::string Title() const;
    LevelType type() const { return metaData.type; }
    LevelState state() const { return metaData.state; }
    int GetKey() const { return static_cast<int>(type()) * 10000 + majorLevel * 100 + subLevel; }

    /// Whether both levels are the same. `==` and `<=>` ignore the type: they only compare chapter and number.
    bool Equals(const LevelNumber& other) const { return *this == other && type() == other.type(); }
    bool operator==(const LevelNumber& other) const { return (*this <=> other) == 0; }
    std::strong_ordering operator<=>(const LevelNumber& other) const {
        return majorLevel != other.majorLevel ? majorLevel <=> other.majorLevel : subLevel <=> other.subLevel;
    }

    FIELDS(majorLevel, subLevel, name, displayName, recordName, timestamp, metaData)
};

}  // namespace Vantorel
