#include "archive/LevelNumber.h"

#include "archive/tables/Tables.h"
#include "core/Language.h"

namespace Vantorel {

LevelNumber::LevelNumber(int major, int sub, LevelType type, int64_t stamp)
    : majorLevel(major), subLevel(sub), name(GetFullName(major, sub, type)), displayName(name), recordName(name), timestamp(stamp) {
    metaData.mainLevel = major;
    metaData.subLevel = sub;
    metaData.type = type;
}

std::string LevelNumber::Title() const {
    switch (type()) {
        case LevelType::Endless: return Language::GetTextByKey("100004");
        case LevelType::Bonus: return Language::GetTextByKey("120020");
        case LevelType::Challenge: return Language::Texts().Format("challenge_name", {subLevel});
        default: return Language::Texts().Format(Language::EndlessLevel, {displayName});
    }
}

const cfg::Level::MainLine* LevelMataData::levelTb() const { return Tb::Inst().MainLineTb.GetOrDefault(mainLevel, subLevel, type); }

}  // namespace Vantorel
