#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/Trigger.h"
#include "source/Battle/Skills/VadovContext.h"

// Battles with numbers and skills that are set in the test, without any files.
namespace Quib::Battle::Support {

// All battle data: default global variables, and whatever the test adds.
class TestBattleData : public IVadovDataProvider {
 public:
  TestBattleData();
  void SetGlobal(EGlobalVadovVariable variable, CustomFloat value);
  void AddSkill(std::shared_ptr<const ISkill> skill);
  void AddCharacter(const std::string& characterId, std::shared_ptr<const CharacterData> character);
  void AddBehavior(const std::string& behaviorId, std::shared_ptr<const VadovAIBehavior> behavior);

  const std::shared_ptr<IGlobalVadovDataProvider>& GetGlobalDataProvider() const override;
  const std::shared_ptr<IVadovCharacterDataProvider>& GetCharacterDataProvider() const override;
  const std::shared_ptr<IVadovSkillDataProvider>& GetSkillDataProvider() const override;
  const std::shared_ptr<IVadovAIBehaviorDataProvider>& GetAIBehaviorDataProvider() const override;

 private:
  struct Globals;
  struct Characters;
  struct Skills;
  struct Behaviors;
  std::shared_ptr<IGlobalVadovDataProvider> _globals;
  std::shared_ptr<IVadovCharacterDataProvider> _characters;
  std::shared_ptr<IVadovSkillDataProvider> _skills;
  std::shared_ptr<IVadovAIBehaviorDataProvider> _behaviors;
};

using Effects = std::vector<std::unique_ptr<const BaseEffect>>;
struct AsItIs {
  void operator()(const BaseEffect&) const {}
};
template <class T, class Set = AsItIs>
void Add(Effects& effects, Set set = {}) {  // Add<DamageEffect>(effects, [](auto& hit) { hit.Power = … })
  auto effect = std::make_unique<T>();
  set(*effect);
  effects.push_back(std::move(effect));
}
template <class T, class Set = AsItIs>
Effects One(Set set = {}) {
  Effects effects;
  Add<T>(effects, std::move(set));
  return effects;
}
// Returns a skill with one trigger, which always fires unless a moment or condition is given.
std::shared_ptr<const ISkill> MakeSkill(std::string id, ESkillType skillType, Effects effects,
                                        MomentValidator moment = {}, Condition condition = {});

// Whole numbers, so chances and shares can only be 0 or 1. For values in between, add bonuses to the stats.
struct Fighter {
  std::string Id = "fighter";
  int32_t Health = 1000, Attack = 100, Defense = 100, Speed = 100;
  int32_t Piercing = 0, Critical = 0, Counter = 0, Dodge = 0, Lifesteal = 0;
  int32_t IgnoreDefense = 0, IgnoreDodge = 0, IgnoreCounter = 0;
  int32_t CriticalDefense = 0, CriticalDamage = 0, DebuffResistance = 0, DebuffAccuracy = 0;
  int32_t OutgoingHealEfficiency = 1, IncomingHealEfficiency = 1;
  int32_t OutgoingDamageMultiplier = 1, IncomingDamageMultiplier = 1;
  std::vector<std::string> Tags = {};
  std::vector<std::shared_ptr<const ISkill>> Skills = {};
};

// Returns a model of a battle with these fighters that hasn't started yet.
std::shared_ptr<VadovModel> MakeModel(const std::vector<Fighter>& team1, const std::vector<Fighter>& team2,
                                      int32_t seed = 1,
                                      std::shared_ptr<TestBattleData> data = std::make_shared<TestBattleData>(),
                                      std::vector<std::string> behaviors = {});  // for team2, by slot

// Returns how many random numbers the battle has drawn. Draws one itself.
int32_t CountSteps(VadovModel& model);

// One fighter on each side. It is the attacker's turn, and the defender has been chosen.
struct OneAgainstOne {
  std::shared_ptr<TestBattleData> Data = std::make_shared<TestBattleData>();
  std::shared_ptr<VadovModel> Model;
  VadovCharacter& Attacker;
  VadovCharacter& Defender;
  VadovTriggerContext Context;  // without a skill

  explicit OneAgainstOne(Fighter attacker = {.Id = "attacker"}, Fighter defender = {.Id = "defender"},
                         int32_t seed = 1);
  // Applies an effect to one target, or to the targets that the effect finds itself. The outcomes are in Context.
  void Hit(const BaseEffect& effect) { Hit(effect, Attacker, Defender); }
  void Hit(const BaseEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target);
};

}  // namespace Quib::Battle::Support
