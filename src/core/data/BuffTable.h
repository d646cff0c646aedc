// The table of all buffs: their levels, tags, rarity and texts. Loaded once, constant from then on.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/data/BuffData.h"
#include "core/data/DisplayTexts.h"
#include "core/data/GlobalGroup.h"

namespace Vantorel {

/// What a buff does at one level. The derived types are in combat/BuffKinds.h.
struct BuffTemplateInst : engine::PolymorphicRecord {
    std::string comment;
    TriggerType triggerType = TriggerType::None;
    FIELDS(comment, triggerType)
};

/// The tags of a buff, and the conditions under which the player may be offered it.
struct TagInfo {
    Classify self = Classify::None;
    Classify required = Classify::None;     ///< the player must hold a buff with each of these tags
    Classify requiredMax = Classify::None;  ///< for each of these tags, the player's line of buffs must be complete but for its epic buff
    Classify exclude = Classify::None;      ///< the player must not hold a buff with any of these tags

    Classify mainTag() const;
    bool CanUse(Classify current, Classify max) const { return Any(current & required) && !Any(requiredMax & ~max) && !Any(current & exclude); }
    FIELDS(self, required, requiredMax, exclude)
};

struct BuffEntity {
    int ID = 0;
    std::string comments;
    int maxLevel = 0;
    std::vector<std::shared_ptr<BuffTemplateInst>> buff;  ///< what the buff does at each level
    TagInfo tag;
    OwnerGroup owner = OwnerGroup::None;
    Vantorel::Rarity rarity = Vantorel::Rarity::Normal;
    IconTextKey descriptionKey;
    std::vector<std::vector<FormatInfo>> formatInfo;  ///< the numbers in the detail text, for each level

    IconText Description(int level) const;

    /// Returns the detail text with the numbers of all levels, as in "5/10/15".
    std::string GetAllLevelHighLightDetail() const { return GetAllLevelHighLightSelfDetail(-1, "lime", "lime"); }
    /// Returns the detail text with the numbers of all levels, those of `level` in the colour `highlight`.
    std::string GetAllLevelHighLightSelfDetail(int level, std::string_view highlight, std::string_view other) const;
    /// Returns the detail text with the numbers of `level` and of the next level.
    std::string GetCurToNextDetail(int level, std::string_view oldColor, std::string_view newColor) const;

    FIELDS(ID, comments, maxLevel, buff, tag, owner, rarity, descriptionKey, formatInfo)
};

struct BuffTb {
    GlobalGroup global;  ///< base values of the modifiers with which a battle begins, such as attack and health
    engine::OrderedMap<int, BuffEntity> buffs;

    const engine::OrderedMap<int, BuffEntity>& Buffs() const { return buffs; }
    const BuffEntity* GetBuff(int id) const;
    const BuffTemplateInst* GetBuffInst(const BuffData& buff) const;
    IconText GetBuffDescription(const BuffData& buff) const;
    /// Returns the buffs whose `owner` is exactly this group, in the order of the table.
    std::vector<const BuffEntity*> GetBuffs(OwnerGroup group) const;

    /// Starts to decode the table on a worker thread. The first call of `Inst` waits until it is ready.
    static void Load();
    static const BuffTb& Inst();
    FIELDS(global, buffs)
};

struct BuffUtils {
    static constexpr Classify mainTag{1023};  ///< mask of the main tags
    /// Returns all tags, sorted by value.
    static const std::vector<Classify>& AllTags();
    /// Returns the tags of the elements and skills whose names occur in a text.
    static Classify TagByString(std::string_view input);
    /// Draws the buffs and debuffs that a level begins with. No two of them share a tag. The same seed gives the same ones.
    static std::vector<BuffData> SelectLevelEntry(int seed, int buffCnt, int debuffCnt);
};

}  // namespace Vantorel
