// The table of all buffs: what they do at each level, their tags, rarities and texts. The table is loaded once and never changes.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/data/BuffData.h"
#include "core/data/DisplayTexts.h"
#include "core/data/GlobalGroup.h"

namespace Vantorel {

/// Base of the records that describe what a buff does at one level. The derived types are in battle/combat/BuffKinds.h.
struct BuffTemplateInst : engine::PolymorphicRecord {
    std::string comment;
    TriggerType triggerType = TriggerType::None;
    FIELDS(comment, triggerType)
};

/// The tags of a buff, and the conditions on which it is offered to the player. The conditions look only at buffs that he has picked in this battle.
struct TagInfo {
    Classify self = Classify::None;
    Classify required = Classify::None;  ///< the buff is offered only if the player has a buff with each of these tags
    /// Tags that the player must have developed fully before the buff is offered. Fully means: the buffs with the tag that he has picked in this
    /// battle have at least 6 levels in total, or one of them is epic.
    Classify requiredMax = Classify::None;
    Classify exclude = Classify::None;  ///< the buff isn't offered if the player has a buff with any of these tags

    Classify mainTag() const;
    /// Not used: `RogueBuffPool` checks the conditions.
    bool CanUse(Classify current, Classify max) const { return Any(current & required) && !Any(requiredMax & ~max) && !Any(current & exclude); }
    FIELDS(self, required, requiredMax, exclude)
};

struct BuffEntity {
    int ID = 0;
    std::string comments;
    int maxLevel = 0;
    std::vector<std::shared_ptr<BuffTemplateInst>> buff;  ///< what the buff does at each level; the index is the level
    TagInfo tag;
    OwnerGroup owner = OwnerGroup::None;
    Vantorel::Rarity rarity = Vantorel::Rarity::Normal;
    IconTextKey descriptionKey;
    std::vector<std::vector<FormatInfo>> formatInfo;  ///< the numbers in the detail text; the first index is the level

    IconText Description(int level) const;

    /// Returns the detail text of the buff with the numbers of all levels, as in "5/10/15".
    std::string GetAllLevelHighLightDetail() const { return GetAllLevelHighLightSelfDetail(-1, "lime", "lime"); }
    /// Returns the detail text of the buff with the numbers of all levels, as in "5/10/15". The number of `level` has the colour `highlight`, the
    /// numbers of all other levels have the colour `other`.
    std::string GetAllLevelHighLightSelfDetail(int level, std::string_view highlight, std::string_view other) const;
    /// Returns the detail text of the buff with the numbers of `level` and of the next level, as in "5->10".
    std::string GetCurToNextDetail(int level, std::string_view oldColor, std::string_view newColor) const;

    FIELDS(ID, comments, maxLevel, buff, tag, owner, rarity, descriptionKey, formatInfo)
};

struct BuffTb {
    GlobalGroup global;  ///< attack, health and so on at the start of a battle, before the character's abilities and buffs change them
    engine::OrderedMap<int, BuffEntity> buffs;

    const engine::OrderedMap<int, BuffEntity>& Buffs() const { return buffs; }
    const BuffEntity* GetBuff(int id) const;
    const BuffTemplateInst* GetBuffInst(const BuffData& buff) const;
    IconText GetBuffDescription(const BuffData& buff) const;
    /// Returns all buffs whose `owner` is exactly `group`, in the order of the table.
    std::vector<const BuffEntity*> GetBuffs(OwnerGroup group) const;

    /// Starts to decode the table on a worker thread. `Inst` waits until the table is ready.
    static void Load();
    static const BuffTb& Inst();
    FIELDS(global, buffs)
};

struct BuffUtils {
    static constexpr Classify mainTag{1023};  ///< mask of the ten main tags, such as `Ice` and `Fire`; buffs with the same main tag form a series
    /// Returns all tags, sorted by value.
    static const std::vector<Classify>& AllTags();
    /// Returns the tags of all elements and skills whose English names occur in `input`.
    static Classify TagByString(std::string_view input);
    /// Picks at random the buffs and debuffs with which a level begins. No two of them share a tag. `buffCnt`, `debuffCnt`: how many, if there are
    /// enough. The same seed always gives the same result.
    static std::vector<BuffData> SelectLevelEntry(int seed, int buffCnt, int debuffCnt);
};

}  // namespace Vantorel
