#include "archive/CharacterArchive.h"

#include <algorithm>

#include "archive/ArchiveUtil.h"
#include "archive/SerializeUtil.h"
#include "core/data/DataManager.h"
#include "core/data/GlobalGroup.h"
#include "core/data/ResourceConfig.h"

namespace Vantorel {

namespace {

template <class E>
std::string ValueText(E value) {
    return std::to_string(static_cast<int>(value));
}

template <class E>
void ReadInto(engine::OrderedSet<E>& set, std::string_view text, char separator) {
    SerializeUtil::Decode(text, separator, [&](const std::string& piece) { set.Add(static_cast<E>(SerializeUtil::ToNumber(piece))); });
}

}  // namespace

void SkillArchive::LoadComplemented() {
    currentAllSkill.Add(CharacterSkill::ElementFire);
    if (currentSelect == CharacterSkill::None) currentSelect = currentAllSkill[0];
}

FinalDesc SkillArchive::GetCurSkillDesc() const {
    const CharacterSkillConfig* shown = DataManager::resource().GetConfig(currentSelect);
    return shown ? shown->GetFinal() : FinalDesc();
}

std::vector<std::pair<CharacterSkill, FinalDesc>> SkillArchive::AllSkills() const {
    std::vector<std::pair<CharacterSkill, FinalDesc>> all;
    for (CharacterSkill skill : currentAllSkill) {
        const CharacterSkillConfig* shown = DataManager::resource().GetConfig(skill);
        all.emplace_back(skill, shown ? shown->GetFinal() : FinalDesc());
    }
    return all;
}

engine::AssetRef<engine::Sprite> SkillArchive::CurrentSkillFullIcon() const {
    const CharacterSkillConfig* shown = DataManager::resource().GetConfig(currentSelect);
    return shown ? shown->IconInGame : nullptr;
}

bool SkillArchive::HasCanUseSkill() const {
    return std::ranges::any_of(currentAllSkill, [](CharacterSkill skill) { return skill != CharacterSkill::None && skill != CharacterSkill::End; });
}

void SkillArchive::SelectSkill(CharacterSkill skill) {
    if (!CheckSkill(skill)) return engine::LogError("UnlockSkill{}", engine::NameOf(skill));
    currentSelect = skill;
    ArchiveUtil::CharacterChanged();
}

void SkillArchive::UnlockSkill(CharacterSkill skill) {
    if (!currentAllSkill.Add(skill)) return engine::LogError("Already Unlock{}", engine::NameOf(skill));
    ArchiveUtil::CharacterChanged();
    if (currentSelect == CharacterSkill::None) SelectSkill(skill);
}

std::string SkillArchive::ToString() const {
    return SerializeUtil::Encode(currentAllSkill, ValueText<CharacterSkill>, ';') + "|" + ValueText(currentSelect);
}

SkillArchive SkillArchive::LoadFromString(std::string_view content) {
    SkillArchive archive;
    std::vector<std::string> parts = engine::Split(content, '|');
    if (parts.size() < 2) return archive;
    ReadInto(archive.currentAllSkill, parts[0], ';');
    archive.currentSelect = static_cast<CharacterSkill>(SerializeUtil::ToNumber(parts[1]));
    archive.LoadComplemented();
    return archive;
}

void SkinData::Complemented() {
    if (unlockedSkins.empty()) {
        unlockedSkins.Add(CharacterSkin::MaleDeath);
        selectedSkin = CharacterSkin::MaleDeath;
    }
    if (viewedSkins.empty()) viewedSkins.Add(CharacterSkin::MaleDeath);
}

std::string SkinData::ToString() const {
    return SerializeUtil::Encode(unlockedSkins, ValueText<CharacterSkin>, ':') + ";" + ValueText(selectedSkin) + ";" +
           SerializeUtil::Encode(viewedSkins, ValueText<CharacterSkin>, ':');
}

SkinData SkinData::LoadFromString(std::string_view content) {
    SkinData data;
    std::vector<std::string> parts = engine::Split(content, ';');
    if (parts.size() < 3) return data;
    ReadInto(data.unlockedSkins, parts[0], ':');
    data.selectedSkin = static_cast<CharacterSkin>(SerializeUtil::ToNumber(parts[1]));
    ReadInto(data.viewedSkins, parts[2], ':');
    return data;
}

void CharacterArchive::LoadComplemented() {
    skill.LoadComplemented();
    skin.Complemented();
}

void CharacterArchive::AddAbility(BuffDict& buffs, GlobalGroup& group) const {
    chip.AddAbility(buffs, group);
    circuitBoard.AddAbility(buffs, group);
}

std::string CharacterArchive::ToString() const {
    return skill.ToString() + "&" + chip.ToString() + "&" + circuitBoard.ToString() + "&" + skin.ToString();
}

CharacterArchive CharacterArchive::LoadFromString(std::string_view content) {
    CharacterArchive archive;
    if (content.empty()) return archive;
    std::vector<std::string> parts = engine::Split(content, '&');
    if (parts.size() < 4) throw engine::DataError("character", "", "expected four values, found \"" + std::string(content) + "\"");
    archive.skill = SkillArchive::LoadFromString(parts[0]);
    archive.chip = ChipArchive::LoadFromString(parts[1]);
    archive.circuitBoard = CircuitBoardArchive::LoadFromString(parts[2]);
    archive.skin = SkinData::LoadFromString(parts[3]);
    return archive;
}

}  // namespace Vantorel
