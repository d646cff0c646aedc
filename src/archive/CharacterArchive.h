// The character's long-term progress: skills, chips, circuit board, skins.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "archive/ChipArchive.h"

namespace Vantorel {

struct BuffDict;
struct GlobalGroup;

struct SkillArchive {
    engine::OrderedSet<CharacterSkill> currentAllSkill;  ///< unlocked; fire always is
    CharacterSkill currentSelect = CharacterSkill::None;

    SkillArchive() { LoadComplemented(); }
    void LoadComplemented();

    FinalDesc GetCurSkillDesc() const;
    std::vector<std::pair<CharacterSkill, FinalDesc>> AllSkills() const;
    engine::AssetRef<engine::Sprite> CurrentSkillFullIcon() const;
    bool CheckSkill(CharacterSkill skill) const { return currentAllSkill.Contains(skill); }
    bool HasCanUseSkill() const;
    void SelectSkill(CharacterSkill skill);
    void UnlockSkill(CharacterSkill skill);

    std::string ToString() const;  ///< "1;2|2"
    static SkillArchive LoadFromString(std::string_view content);
    FIELDS(currentAllSkill, currentSelect)
};

struct SkinData {
    engine::OrderedSet<CharacterSkin> unlockedSkins, viewedSkins;
    CharacterSkin selectedSkin = CharacterSkin::MaleDeath;

    SkinData() { Complemented(); }
    void Complemented();

    std::string ToString() const;  ///< "2:1;1;2:1": unlocked, selected, viewed
    static SkinData LoadFromString(std::string_view content);
    FIELDS(unlockedSkins, viewedSkins, selectedSkin)
};

struct CharacterArchive {
    SkillArchive skill;
    ChipArchive chip;
    CircuitBoardArchive circuitBoard;
    SkinData skin;

    void LoadComplemented();
    /// Everything that chips and board grant.
    void AddAbility(BuffDict& buffs, GlobalGroup& group) const;

    std::string ToString() const;  ///< the four, joined by "&"
    static CharacterArchive LoadFromString(std::string_view content);
    FIELDS(skill, chip, circuitBoard, skin)
};

}  // namespace Vantorel
