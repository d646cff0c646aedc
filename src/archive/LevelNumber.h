// The name of one level: chapter, number, type; and what the level map needs to know of it.
#pragma once

#include <string>
#include <vector>

#include "core/GameTypes.h"
#include "core/data/BuffData.h"

namespace cfg::Level {
struct MainLine;
}

namespace Vantorel {

struct LevelMataData {
    int mainLevel = 0, subLevel = 0;
    int templateIndex = 0, backGroundIndex = 0;  ///< chapter and background
    LevelType type = LevelType::MainLine;
    LevelState state = LevelState::normal;
    std::vector<BrickType> bricks;     ///< every kind that may appear, each once
    std::vector<BuffData> levelEntry;  ///< held from the start

    /// The level's rewards and tuning; null when it has none of its own.
    const cfg::Level::MainLine* levelTb() const;

    FIELDS(mainLevel, subLevel, templateIndex, backGroundIndex, type, state, bricks, levelEntry)
};

struct LevelNumber {
    int majorLevel = 0, subLevel = 0;  ///< from 1
    std::string name;        ///< also of the layout's file
    std::string displayName;
    std::string recordName;  ///< under which its events are counted
    int64_t timestamp = 0;   ///< version of the layout
    LevelMataData metaData;

    LevelNumber() = default;
    LevelNumber(int major, int sub, LevelType type, int64_t stamp = 0);
    static std::string GetFullName(int major, int sub, LevelType type) {
        return engine::NameOf(type) + "_" + std::to_string(major) + "_" + std::to_string(sub);
    }
    /// As the player calls it: "Level 1-2", "Challenge 3", "Endless".
    std::string Title() const;
    LevelType type() const { return metaData.type; }
    LevelState state() const { return metaData.state; }
    int GetKey() const { return static_cast<int>(type()) * 10000 + majorLevel * 100 + subLevel; }

    /// The same level. The operators below compare progress alone, whatever the types.
    bool Equals(const LevelNumber& other) const { return *this == other && type() == other.type(); }
    bool operator==(const LevelNumber& other) const { return (*this <=> other) == 0; }
    std::strong_ordering operator<=>(const LevelNumber& other) const {
        return majorLevel != other.majorLevel ? majorLevel <=> other.majorLevel : subLevel <=> other.subLevel;
    }

    FIELDS(majorLevel, subLevel, name, displayName, recordName, timestamp, metaData)
};

}  // namespace Vantorel
