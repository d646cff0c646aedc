// Every buff that exists: its levels, tags, rarity and texts. Loaded once, constant from then on.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/data/BuffData.h"
#include "core/data/DisplayTexts.h"
#include "core/data/GlobalGroup.h"

namespace Vantorel {

/// What a buff does at one level; the kinds are in BuffKinds.h.
struct BuffTemplateInst : engine::PolymorphicRecord {
    std::string comment;
    TriggerType triggerType = TriggerType::None;
    FIELDS(comment, triggerType)
};

struct TagInfo {
    Classify self = Classify::None;
    Classify required = Classify::None;     ///< one of these lines must be held
    Classify requiredMax = Classify::None;  ///< each of these must be held at its top
    Classify exclude = Classify::None;

    Classify mainTag() const;
    bool CanUse(Classify current, Classify max) const { return Any(current & required) && !Any(requiredMax & ~max) && !Any(current & exclude); }
    FIELDS(self, required, requiredMax, exclude)
};

struct BuffEntity {
    int ID = 0;
    std::string comments;
    int maxLevel = 0;
    std::vector<std::shared_ptr<BuffTemplateInst>> buff;  ///< by level
    TagInfo tag;
    OwnerGroup owner = OwnerGroup::None;
    Vantorel::Rarity rarity = Vantorel::Rarity::Normal;
    IconTextKey descriptionKey;
    std::vector<std::vector<FormatInfo>> formatInfo;  ///< by level: the numbers of the detail text

    IconText Description(int level) const;

    // The detail text with numbers of several levels.
    std::string GetAllLevelHighLightDetail() const { return GetAllLevelHighLightSelfDetail(-1, "lime", "lime"); }
    std::string GetAllLevelHighLightSelfDetail(int level, std::string_view highlight, std::string_view other) const;
    std::string GetCurToNextDetail(int level, std::string_view oldColor, std::string_view newColor) const;

    FIELDS(ID, comments, maxLevel, buff, tag, owner, rarity, descriptionKey, formatInfo)
};

struct BuffTb {
    GlobalGroup global;
    engine::OrderedMap<int, BuffEntity> buffs;

    const engine::OrderedMap<int, BuffEntity>& Buffs() const { return buffs; }
    const BuffEntity* GetBuff(int id) const;
    const BuffTemplateInst* GetBuffInst(const BuffData& buff) const;
    IconText GetBuffDescription(const BuffData& buff) const;
    /// Those of exactly this owner, in the order of the table.
    std::vector<const BuffEntity*> GetBuffs(OwnerGroup group) const;

    /// Begins to decode the table; the first reader waits for it.
    static void Load();
    static const BuffTb& Inst();
    FIELDS(global, buffs)
};

struct BuffUtils {
    static constexpr Classify mainTag{1023};
    /// Every tag, by value.
    static const std::vector<Classify>& AllTags();
    /// The elements and skills that a text names.
    static Classify TagByString(std::string_view input);
    /// Buffs and debuffs for a level's entry that share no tag, the same for the same seed.
    static std::vector<BuffData> SelectLevelEntry(int seed, int buffCnt, int debuffCnt);
};

}  // namespace Vantorel
