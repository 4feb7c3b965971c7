#include "source/Battle/Model/VadovCharacter.h"

#include "engine/core/Error.h"
#include "engine/core/Text.h"

namespace Quib::Battle {

VadovActiveSkill::VadovActiveSkill(const ISkill& skill)
    : ISkill(skill),
      FamilyName(GetSkillFamilyName(skill.Name)),
      _currentCooldown(skill.Warmup + 1),
      _hasWarmedUp(skill.Warmup < 1) {}

static bool IsDigit(char letter) { return letter >= '0' && letter <= '9'; }

std::string VadovActiveSkill::GetSkillFamilyName(std::string_view name) {
  size_t length = name.size();
  if (length == 0 || !IsDigit(name[length - 1])) return std::string(name);
  if (length > 1 && name[length - 2] == '_') return std::string(name.substr(0, length - 2));
  if (length > 2 && name[length - 3] == '_') return std::string(name.substr(0, length - 3));
  return "";
}

std::shared_ptr<VadovPassiveSkill> VadovPassiveSkill::Create(const ISkill& skill) {
  if (const auto* toggle = dynamic_cast<const ToggleSkill*>(&skill)) {
    return std::make_shared<VadovPassiveToggleSkill>(*toggle);
  }
  return std::make_shared<VadovPassiveSkill>(skill);
}

static ECharacterArchetype GetArchetype(const VadovCharacterTags& tags) {
  if (tags.HasTag(TagManager::AttackerArchetype)) return ECharacterArchetype::Attacker;
  if (tags.HasTag(TagManager::DefenderArchetype)) return ECharacterArchetype::Defender;
  return tags.HasTag(TagManager::SupportArchetype) ? ECharacterArchetype::Support : ECharacterArchetype::None;
}

VadovCharacter::VadovCharacter(std::string gameItemId, std::string gameItemName, std::string regionId, int32_t level,
                               int32_t quality, int32_t evolution, int32_t promotion, int32_t power, EVadovTeam team,
                               const VadovCharacterStats& baseStats, const VadovCharacterTags& initialTags,
                               ActiveSkillList initialActiveSkills, PassiveSkillList initialPassiveSkills,
                               std::vector<Tag> nemesisTags)
    : UniqueId(Engine::ToLower(gameItemName + (team == EVadovTeam::Team1 ? "_L" : "_R"))),
      Name(std::move(gameItemName)),
      RegionId(std::move(regionId)),
      Power(power),
      Promotion(promotion),
      Team(team),
      NemesisTags(std::move(nemesisTags)),
      Stats(baseStats),
      Tags(initialTags),
      Archetype(GetArchetype(Tags)),
      _gameItemId(std::move(gameItemId)),
      _level(level),
      _quality(quality),
      _evolution(evolution) {
  _skillSetStack.push_back({std::move(initialActiveSkills), std::move(initialPassiveSkills)});
}

bool VadovActiveSkill::IsAvailable(bool isAttackerSilenced) const { Engine::NotBuilt("VadovActiveSkill::IsAvailable"); }
void VadovActiveSkill::ReduceCooldown(int32_t amount) { Engine::NotBuilt("VadovActiveSkill::ReduceCooldown"); }
int32_t VadovCharacter::PromotionBuffing() const { Engine::NotBuilt("VadovCharacter::PromotionBuffing"); }
void VadovCharacter::GetAvailableSkills(std::vector<VadovActiveSkill*>& availableSkills,
                                        bool mustIgnoreSilencedState) const {
  Engine::NotBuilt("VadovCharacter::GetAvailableSkills");
}
bool VadovCharacter::HasAvailableSkills() const { Engine::NotBuilt("VadovCharacter::HasAvailableSkills"); }
void VadovCharacter::AddSkill(std::shared_ptr<VadovActiveSkill> skill) { Engine::NotBuilt("VadovCharacter::AddSkill"); }
void VadovCharacter::AddSkill(std::shared_ptr<VadovPassiveSkill> skill) {
  Engine::NotBuilt("VadovCharacter::AddSkill");
}
VadovActiveSkill* VadovCharacter::RemoveActiveSkill(std::string_view skillId) {
  Engine::NotBuilt("VadovCharacter::RemoveActiveSkill");
}
VadovPassiveSkill* VadovCharacter::RemovePassiveSkill(std::string_view skillId) {
  Engine::NotBuilt("VadovCharacter::RemovePassiveSkill");
}
void VadovCharacter::StackSkills(ActiveSkillList activeSkills, PassiveSkillList passiveSkills) {
  Engine::NotBuilt("VadovCharacter::StackSkills");
}
bool VadovCharacter::UnstackSkills() { Engine::NotBuilt("VadovCharacter::UnstackSkills"); }
void VadovCharacter::InjectScoringRuleSkills(const ActiveSkillList& activeSkills,
                                             const PassiveSkillList& passiveSkills) {
  Engine::NotBuilt("VadovCharacter::InjectScoringRuleSkills");
}
void VadovCharacter::Damage(int32_t damageAmount) { Engine::NotBuilt("VadovCharacter::Damage"); }
void VadovCharacter::Heal(int32_t healAmount) { Engine::NotBuilt("VadovCharacter::Heal"); }
void VadovCharacter::Revive(int32_t lifeAmount) { Engine::NotBuilt("VadovCharacter::Revive"); }
void VadovCharacter::TickActionTimer(CustomFloat speedMultiplier, int32_t ticks) {
  Engine::NotBuilt("VadovCharacter::TickActionTimer");
}
CustomFloat VadovCharacter::ShiftActionTimer(CustomFloat amount, CustomFloat maxActionTimer) {
  Engine::NotBuilt("VadovCharacter::ShiftActionTimer");
}
void VadovCharacter::OnTurnStart(VadovContext& context) { Engine::NotBuilt("VadovCharacter::OnTurnStart"); }
void VadovCharacter::OnTurnEnd(VadovContext& context) { Engine::NotBuilt("VadovCharacter::OnTurnEnd"); }
FloatRangeStat* VadovCharacter::GetRangeStat(ECharacterStat stat) { Engine::NotBuilt("VadovCharacter::GetRangeStat"); }
CustomFloat VadovCharacter::GetStatValue(ECharacterStat stat) const {
  Engine::NotBuilt("VadovCharacter::GetStatValue");
}
std::string VadovCharacter::ToString() const { Engine::NotBuilt("VadovCharacter::ToString"); }

}  // namespace Quib::Battle
