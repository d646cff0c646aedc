// The character's lasting progress, as the player record saves it: skills, chips, the circuit board (his upgrade tree), and skins.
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
    engine::OrderedSet<CharacterSkill> currentAllSkill;  ///< the unlocked skills, which always include the fire skill
    CharacterSkill currentSelect = CharacterSkill::None;

    SkillArchive() { LoadComplemented(); }
    /// Adds the fire skill, and selects a skill if none is selected.
    void LoadComplemented();

    FinalDesc GetCurSkillDesc() const;
    std::vector<std::pair<CharacterSkill, FinalDesc>> AllSkills() const;
    engine::AssetRef<engine::Sprite> CurrentSkillFullIcon() const;
    bool CheckSkill(CharacterSkill skill) const { return currentAllSkill.Contains(skill); }
    bool HasCanUseSkill() const;
    void SelectSkill(CharacterSkill skill);
    void UnlockSkill(CharacterSkill skill);

    std::string ToString() const;  ///< returns the numbers of the unlocked skills, then that of the selected one, such as "1;2|2"
    static SkillArchive LoadFromString(std::string_view content);
    FIELDS(currentAllSkill, currentSelect)
};

struct SkinData {
    engine::OrderedSet<CharacterSkin> unlockedSkins, viewedSkins;
    CharacterSkin selectedSkin = CharacterSkin::MaleDeath;

    SkinData() { Complemented(); }
    /// Unlocks and selects the default skin if no skin is unlocked.
    void Complemented();

    std::string ToString() const;  ///< returns the unlocked skins, the selected one and the viewed ones as numbers, such as "2:3;3;2:3"
    static SkinData LoadFromString(std::string_view content);
    FIELDS(unlockedSkins, viewedSkins, selectedSkin)
};

struct CharacterArchive {
    SkillArchive skill;
    ChipArchive chip;
    CircuitBoardArchive circuitBoard;
    SkinData skin;

    /// Adds what every player has, if it is missing: the fire skill and the default skin.
    void LoadComplemented();
    /// Adds what the character's chips and his circuit board (his upgrade tree) grant: buffs to `buffs`, and modifiers such as attack and health to
    /// `group`.
    void AddAbility(BuffDict& buffs, GlobalGroup& group) const;

    std::string ToString() const;  ///< returns skills, chips, circuit board and skins as one text, which `LoadFromString` reads
    static CharacterArchive LoadFromString(std::string_view content);
    FIELDS(skill, chip, circuitBoard, skin)
};

}  // namespace Vantorel
