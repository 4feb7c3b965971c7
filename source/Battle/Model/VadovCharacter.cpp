#include "source/Battle/Model/VadovCharacter.h"

#include <algorithm>

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "source/Battle/Common/BattleArena.h"
#include "source/Battle/Common/BattleMath.h"
#include "source/Battle/Model/CharacterStarsData.h"
#include "source/Battle/Skills/Trigger.h"

namespace Quib::Battle {

VadovActiveSkill::VadovActiveSkill(const ISkill& skill)
    : ISkill(skill),
      FamilyName(GetSkillFamilyName(skill.Name)),
      _currentCooldown(skill.Warmup + 1),
      _hasWarmedUp(skill.Warmup < 1) {}

static bool IsDigit(char letter) { return letter >= '0' && letter <= '9'; }

std::string_view VadovActiveSkill::GetSkillFamilyName(std::string_view name) {
  size_t length = name.size();
  if (length == 0 || !IsDigit(name[length - 1])) return name;
  if (length > 1 && name[length - 2] == '_') return name.substr(0, length - 2);
  if (length > 2 && name[length - 3] == '_') return name.substr(0, length - 3);
  return "";
}

VadovPassiveSkill& VadovPassiveSkill::Create(const ISkill& skill, BattleArena& arena) {
  if (const auto* toggle = dynamic_cast<const ToggleSkill*>(&skill))
    return arena.Make<VadovPassiveToggleSkill>(*toggle);
  return arena.Make<VadovPassiveSkill>(skill);
}

VadovPassiveToggleSkill::VadovPassiveToggleSkill(const ToggleSkill& skill)
    : VadovPassiveSkill(skill, true), Condition(&skill.Condition) {}

static ECharacterArchetype GetArchetype(const VadovCharacterTags& tags) {
  if (tags.HasTag(TagManager::AttackerArchetype)) return ECharacterArchetype::Attacker;
  if (tags.HasTag(TagManager::DefenderArchetype)) return ECharacterArchetype::Defender;
  return tags.HasTag(TagManager::SupportArchetype) ? ECharacterArchetype::Support : ECharacterArchetype::None;
}

VadovCharacter::VadovCharacter(std::string gameItemId, std::string gameItemName, std::string regionId, int32_t level,
                               int32_t quality, int32_t evolution, int32_t promotion, int32_t power, EVadovTeam team,
                               const VadovCharacterStats& baseStats, VadovCharacterTags initialTags,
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
      Tags(std::move(initialTags)),
      Archetype(GetArchetype(Tags)),
      _gameItemId(std::move(gameItemId)),
      _level(level),
      _quality(quality),
      _evolution(evolution) {
  _skillSetStack.push_back({std::move(initialActiveSkills), std::move(initialPassiveSkills)});
}

// A silenced fighter still has its basic attack.
bool VadovActiveSkill::IsAvailable(bool isAttackerSilenced) const {
  return _currentCooldown < 1 && (!isAttackerSilenced || Cooldown < 1);
}

void VadovActiveSkill::ReduceCooldown(int32_t amount) {
  if (amount < 0) { throw Engine::ArgumentError("Cooldown reduction amount must be greater or equal to 0", "amount"); }
  _currentCooldown = std::max(0, _currentCooldown - amount);
  if (_currentCooldown < 1) _hasWarmedUp = true;
}

int32_t VadovCharacter::PromotionBuffing() const {
  return RankStarFragmentsConfig::GetStarsByRank(_quality, Promotion).BuffingStars;
}

void VadovCharacter::GetAvailableSkills(BattlePooledList<VadovActiveSkill*>& availableSkills,
                                        bool mustIgnoreSilencedState) const {
  bool isSilenced = !mustIgnoreSilencedState && IsSilenced();
  for (const auto& skill : ActiveSkills()) {
    if (skill->IsAvailable(isSilenced)) availableSkills.push_back(skill);
  }
}

bool VadovCharacter::HasAvailableSkills() const {
  return std::ranges::any_of(ActiveSkills(), [](const auto& skill) { return skill->Available; });
}

void VadovCharacter::AddSkill(VadovActiveSkill& skill) {
  _skillSetStack.back().ActiveSkills.push_back(&skill);
  ++_skillChangeCount;
}

void VadovCharacter::AddSkill(VadovPassiveSkill& skill) {
  _skillSetStack.back().PassiveSkills.push_back(&skill);
  ++_skillChangeCount;
}

template <class Skill>
static Skill* TakeSkill(std::vector<Skill*>& skills, std::string_view skillId) {
  auto isMeant = [&](const Skill* skill) { return Engine::CompareText(skill->Id, skillId, true) == 0; };
  auto found = std::ranges::find_if(skills, isMeant);
  if (found == skills.end()) return nullptr;
  Skill* skill = *found;
  skills.erase(found);
  return skill;
}

VadovActiveSkill* VadovCharacter::RemoveActiveSkill(std::string_view skillId) {
  ++_skillChangeCount;
  return TakeSkill(_skillSetStack.back().ActiveSkills, skillId);
}

VadovPassiveSkill* VadovCharacter::RemovePassiveSkill(std::string_view skillId) {
  ++_skillChangeCount;
  return TakeSkill(_skillSetStack.back().PassiveSkills, skillId);
}

void VadovCharacter::StackSkills(ActiveSkillList activeSkills, PassiveSkillList passiveSkills) {
  _skillSetStack.push_back({std::move(activeSkills), std::move(passiveSkills)});
  ++_skillChangeCount;
}

bool VadovCharacter::UnstackSkills() {
  if (_skillSetStack.size() < 2) return false;
  _skillSetStack.pop_back();
  ++_skillChangeCount;
  return true;
}

void VadovCharacter::InjectScoringRuleSkills(const ActiveSkillList& activeSkills,
                                             const PassiveSkillList& passiveSkills) {
  for (VadovActiveSkill* skill : activeSkills) AddSkill(*skill);
  for (VadovPassiveSkill* skill : passiveSkills) AddSkill(*skill);
}

void VadovCharacter::Damage(int32_t damageAmount) {
  if (damageAmount > 0 && IsAlive()) Stats.Health.ModifyCurrentHealth(-int64_t(damageAmount));
}

void VadovCharacter::Heal(int32_t healAmount) {
  if (healAmount > 0 && IsAlive()) Stats.Health.ModifyCurrentHealth(healAmount);
}

void VadovCharacter::Revive(int32_t lifeAmount) {
  if (lifeAmount > 0) Stats.Health.ModifyCurrentHealth(lifeAmount);
}

// Several ticks at once give the same digits as one after the other.
void VadovCharacter::TickActionTimer(CustomFloat speedMultiplier, int32_t ticks) {
  _actionTimer += Stats.Speed.CurrentValue() * speedMultiplier * ticks;
}

// A bar that is more than full counts as full before it is reduced. But a bar can be filled beyond full.
CustomFloat VadovCharacter::ShiftActionTimer(CustomFloat amount, CustomFloat maxActionTimer) {
  CustomFloat old = _actionTimer;
  CustomFloat start = amount.Sign() < 0 ? BattleMath::Min(old, maxActionTimer) : old;
  _actionTimer = BattleMath::Max(CustomFloat::Zero, start + maxActionTimer * amount);
  return BattleMath::Clamp(_actionTimer, CustomFloat::Zero, maxActionTimer) -
         BattleMath::Clamp(old, CustomFloat::Zero, maxActionTimer);
}

void VadovCharacter::OnTurnStart(VadovContext& context) {
  for (const auto& skill : ActiveSkills()) skill->ReduceCooldown(1);
  _actionTimer = CustomFloat::Zero;
  ActiveEffects.HandleEvent(context, EActiveEffectEvent::TurnStart);
  ActiveEffects.HandleTick(context, EDurationTickEvent::TurnStart);
}

void VadovCharacter::OnTurnEnd(VadovContext& context) {
  ActiveEffects.HandleTick(context, EDurationTickEvent::TurnEnd);
}

static bool IsHealth(ECharacterStat stat) {
  return stat == ECharacterStat::MaxHealth || stat == ECharacterStat::CurrentHealth;
}

FloatRangeStat* VadovCharacter::GetRangeStat(ECharacterStat stat) {
  FloatRangeStat* found = Stats.FindRange(stat);
  if (found || IsHealth(stat)) return found;
  throw Engine::ArgumentError("[VadovCharacter::GetStat] Invalid stat value: " + Engine::EnumName(stat));
}

CustomFloat VadovCharacter::GetStatValue(ECharacterStat stat) const {
  if (stat == ECharacterStat::MaxHealth) return CustomFloat(Stats.Health.BaseValue());
  if (stat == ECharacterStat::CurrentHealth) return CustomFloat(Stats.Health.CurrentValue());
  return const_cast<VadovCharacter*>(this)->GetRangeStat(stat)->CurrentValue();
}

static std::string Describe(const char* name, const FloatRangeStat& stat, std::string_view format = "") {
  return std::string(name) + ": " + stat.CurrentValue().ToString(format) + "/" + stat.BaseValue().ToString(format) +
         " \n";
}

std::string VadovCharacter::ToString() const {
  static constexpr std::string_view percent = "0.####%";
  std::string text = Engine::Format("<{0}> (L:{1}|Q:{2}|E:{3}) \nTeam: {4} \nHealth: {5}/{6} \n", Name, _level,
                                    _quality, _evolution, Team == EVadovTeam::Team1 ? "LEFT" : "RIGHT",
                                    Stats.Health.CurrentValue(), Stats.Health.BaseValue());
  text += Describe("Attack", Stats.Attack) + Describe("Defense", Stats.Defense) + Describe("Speed", Stats.Speed);
  text += Describe("Critical Chance", Stats.CriticalChance, percent);
  text += Describe("Dodge Chance", Stats.DodgeChance, percent);
  text += Describe("Counter Chance", Stats.CounterChance, percent);
  text += Describe("Lifesteal", Stats.LifestealPercent, percent);
  text += Describe("Piercing", Stats.Piercing, percent);
  text += Describe("Critical Damage", Stats.CriticalDamage, percent);
  text += Describe("Critical Defense", Stats.CriticalDefense, percent);
  text += Describe("Tenacity (Debuff Accuracy)", Stats.DebuffAccuracy, percent);
  text += Describe("Debuff Resistance", Stats.DebuffResistance, percent);
  text += "ActionTimer: " + _actionTimer.ToString("") + Tags.ToString() + "\n";
  if (ActiveSkills().empty() && PassiveSkills().empty()) return text;
  text += " - Skills:\n";
  auto addSkill = [&](const ISkill& skill) {
    text += "  * (" + Engine::EnumName(skill.SkillType) + ") " + skill.Id + " \n";
  };
  for (const auto& skill : ActiveSkills()) addSkill(*skill);
  for (const auto& skill : PassiveSkills()) addSkill(*skill);
  return text;
}

}  // namespace Quib::Battle
