#include "archive/LevelNumber.h"

#include "archive/tables/Tables.h"

namespace Vantorel {

LevelNumber::LevelNumber(int major, int sub, LevelType type, int64_t stamp)
    : majorLevel(major), subLevel(sub), name(GetFullName(major, sub, type)), displayName(name), recordName(name), timestamp(stamp) {
    metaData.mainLevel = major;
    metaData.subLevel = sub;
    metaData.type = type;
}

const cfg::Level::MainLine* LevelMataData::levelTb() const { return Tb::Inst().MainLineTb.GetOrDefault(mainLevel, subLevel, type); }

}  // namespace Vantorel
