#include "tests/support/OneAgainstOne.h"

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "source/Battle/DataImport/AIBehavior.h"
#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/Skills/EffectHandler.h"
#include "source/Battle/Skills/PassiveHandler.h"
#include "source/Battle/Skills/SkillHandler.h"
#include "source/Battle/Skills/TriggerHandler.h"

namespace Quib::Battle::Support {

static const std::string _version = "test";

struct TestBattleData::Globals : IGlobalVadovDataProvider {
  std::map<EGlobalVadovVariable, CustomFloat> Values = {
      {EGlobalVadovVariable::SpeedMultiplier, {1, -2}},
      {EGlobalVadovVariable::DefenseMultiplier, {5, -1}},
      {EGlobalVadovVariable::CriticalMultiplier, {15, -1}},
      {EGlobalVadovVariable::MaxSpeedBarFillTime, {1, 0}},
      {EGlobalVadovVariable::RandomTargetChance, {3, -1}},
      {EGlobalVadovVariable::StatusEffectDamageOverTimePower, {5, -2}},
      {EGlobalVadovVariable::StatusEffectHealOverTimePower, {5, -2}},
      {EGlobalVadovVariable::ChillyStacksToApplyFrozen, {3, 0}},
      {EGlobalVadovVariable::FrozenFromChillyDuration, {1, 0}},
      {EGlobalVadovVariable::BaseDodgeChance, {5, -2}},
      {EGlobalVadovVariable::BaseCounterChance, {5, -2}},
      {EGlobalVadovVariable::BaseLifestealPercentage, {0, 0}},
      {EGlobalVadovVariable::BaseIgnoreDefense, {0, 0}},
      {EGlobalVadovVariable::BaseIgnoreDodge, {0, 0}},
      {EGlobalVadovVariable::BaseIgnoreCounter, {0, 0}},
      {EGlobalVadovVariable::StatusEffectHealingBase, {1, 0}},
      {EGlobalVadovVariable::StatusEffectRecoveryBase, {1, 0}},
      {EGlobalVadovVariable::StatusEffectDamageBase, {1, 0}},
      {EGlobalVadovVariable::StatusEffectDamageResistanceBase, {1, 0}},
      {EGlobalVadovVariable::StatusEffectAttackUpBonus, {3, -1}},
      {EGlobalVadovVariable::StatusEffectDefenseUpBonus, {3, -1}},
      {EGlobalVadovVariable::StatusEffectSpeedUpBonus, {3, -1}},
      {EGlobalVadovVariable::StatusEffectDebuffResistanceUpBonus, {3, -1}},
      {EGlobalVadovVariable::StatusEffectDebuffAccuracyUpBonus, {3, -1}},
      {EGlobalVadovVariable::StatusEffectHealingUpBonus, {3, -1}},
      {EGlobalVadovVariable::StatusEffectRecoveryUpBonus, {3, -1}},
      {EGlobalVadovVariable::StatusEffectAttackDownPenalty, {-3, -1}},
      {EGlobalVadovVariable::StatusEffectDefenseDownPenalty, {-3, -1}},
      {EGlobalVadovVariable::StatusEffectSpeedDownPenalty, {-3, -1}},
      {EGlobalVadovVariable::StatusEffectDebuffResistanceDownPenalty, {-3, -1}},
      {EGlobalVadovVariable::StatusEffectDebuffAccuracyDownPenalty, {-3, -1}},
      {EGlobalVadovVariable::StatusEffectHealingDownPenalty, {-3, -1}},
      {EGlobalVadovVariable::StatusEffectRecoveryDownPenalty, {-3, -1}},
      {EGlobalVadovVariable::StatusEffectCriticalChanceUpBonus, {25, -2}},
      {EGlobalVadovVariable::StatusEffectDodgeChanceUpBonus, {25, -2}},
      {EGlobalVadovVariable::StatusEffectCounterChanceUpBonus, {25, -2}},
      {EGlobalVadovVariable::StatusEffectDamageUpBonus, {25, -2}},
      {EGlobalVadovVariable::StatusEffectCriticalChanceDownPenalty, {-25, -2}},
      {EGlobalVadovVariable::StatusEffectDodgeChanceDownPenalty, {-25, -2}},
      {EGlobalVadovVariable::StatusEffectCounterChanceDownPenalty, {-25, -2}},
      {EGlobalVadovVariable::StatusEffectDamageDownPenalty, {-25, -2}},
      {EGlobalVadovVariable::StatusEffectPiercingUpBonus, {5, -1}},
      {EGlobalVadovVariable::StatusEffectCriticalDamageUpBonus, {5, -1}},
      {EGlobalVadovVariable::StatusEffectCriticalDefenseUpBonus, {5, -1}},
      {EGlobalVadovVariable::StatusEffectPiercingDownPenalty, {-5, -1}},
      {EGlobalVadovVariable::StatusEffectCriticalDamageDownPenalty, {-5, -1}},
      {EGlobalVadovVariable::StatusEffectCriticalDefenseDownPenalty, {-5, -1}},
      {EGlobalVadovVariable::StatusEffectDamageResistanceUpBonus, {-25, -2}},
      {EGlobalVadovVariable::StatusEffectDamageResistanceDownPenalty, {25, -2}},
      {EGlobalVadovVariable::MaxHealthMinPercentage, {1, -1}},
      {EGlobalVadovVariable::AttackMinPercentage, {1, -1}},
      {EGlobalVadovVariable::DefenseMinPercentage, {1, -1}},
      {EGlobalVadovVariable::SpeedMinPercentage, {1, -1}},
      {EGlobalVadovVariable::BossMaxHealthMinPercentage, {1, -1}},
      {EGlobalVadovVariable::BossAttackMinPercentage, {1, -1}},
      {EGlobalVadovVariable::BossDefenseMinPercentage, {1, -1}},
      {EGlobalVadovVariable::BossSpeedMinPercentage, {1, -1}},
      {EGlobalVadovVariable::MaxHealthMaxPercentage, {5, 0}},
      {EGlobalVadovVariable::AttackMaxPercentage, {5, 0}},
      {EGlobalVadovVariable::DefenseMaxPercentage, {5, 0}},
      {EGlobalVadovVariable::SpeedMaxPercentage, {5, 0}},
      {EGlobalVadovVariable::BossMaxHealthMaxPercentage, {5, 0}},
      {EGlobalVadovVariable::BossAttackMaxPercentage, {5, 0}},
      {EGlobalVadovVariable::BossDefenseMaxPercentage, {5, 0}},
      {EGlobalVadovVariable::BossSpeedMaxPercentage, {5, 0}},
      {EGlobalVadovVariable::CriticalChanceMinPercentage, {0, 0}},
      {EGlobalVadovVariable::PiercingMinPercentage, {0, 0}},
      {EGlobalVadovVariable::CriticalDamageMinPercentage, {0, 0}},
      {EGlobalVadovVariable::CriticalDefenseMinPercentage, {0, 0}},
      {EGlobalVadovVariable::DebuffResistanceMinPercentage, {0, 0}},
      {EGlobalVadovVariable::DebuffAccuracyMinPercentage, {0, 0}},
      {EGlobalVadovVariable::BossCriticalChanceMinPercentage, {0, 0}},
      {EGlobalVadovVariable::BossPiercingMinPercentage, {0, 0}},
      {EGlobalVadovVariable::BossCriticalDamageMinPercentage, {0, 0}},
      {EGlobalVadovVariable::BossCriticalDefenseMinPercentage, {0, 0}},
      {EGlobalVadovVariable::BossDebuffResistanceMinPercentage, {0, 0}},
      {EGlobalVadovVariable::BossDebuffAccuracyMinPercentage, {0, 0}},
      {EGlobalVadovVariable::CriticalChanceMaxPercentage, {1, 0}},
      {EGlobalVadovVariable::BossCriticalChanceMaxPercentage, {1, 0}},
      {EGlobalVadovVariable::PiercingMaxPercentage, {5, 0}},
      {EGlobalVadovVariable::CriticalDamageMaxPercentage, {5, 0}},
      {EGlobalVadovVariable::CriticalDefenseMaxPercentage, {5, 0}},
      {EGlobalVadovVariable::DebuffResistanceMaxPercentage, {5, 0}},
      {EGlobalVadovVariable::DebuffAccuracyMaxPercentage, {5, 0}},
      {EGlobalVadovVariable::BossPiercingMaxPercentage, {5, 0}},
      {EGlobalVadovVariable::BossCriticalDamageMaxPercentage, {5, 0}},
      {EGlobalVadovVariable::BossCriticalDefenseMaxPercentage, {5, 0}},
      {EGlobalVadovVariable::BossDebuffResistanceMaxPercentage, {5, 0}},
      {EGlobalVadovVariable::BossDebuffAccuracyMaxPercentage, {5, 0}},
      {EGlobalVadovVariable::StatusEffectHealingMinPercentage, {1, -1}},
      {EGlobalVadovVariable::StatusEffectRecoveryMinPercentage, {1, -1}},
      {EGlobalVadovVariable::BossStatusEffectHealingMinPercentage, {1, -1}},
      {EGlobalVadovVariable::BossStatusEffectRecoveryMinPercentage, {1, -1}},
      {EGlobalVadovVariable::StatusEffectHealingMaxPercentage, {3, 0}},
      {EGlobalVadovVariable::StatusEffectRecoveryMaxPercentage, {3, 0}},
      {EGlobalVadovVariable::BossStatusEffectHealingMaxPercentage, {3, 0}},
      {EGlobalVadovVariable::BossStatusEffectRecoveryMaxPercentage, {3, 0}},
      {EGlobalVadovVariable::StatusEffectDamageMinPercentage, {1, -1}},
      {EGlobalVadovVariable::StatusEffectDamageResistanceMinPercentage, {1, -1}},
      {EGlobalVadovVariable::StatusEffectDamageMaxPercentage, {3, 0}},
      {EGlobalVadovVariable::StatusEffectDamageResistanceMaxPercentage, {3, 0}}};
  const std::string& Version() const override { return _version; }
  CustomFloat operator[](EGlobalVadovVariable variable) const override {
    auto found = Values.find(variable);
    return found == Values.end() ? CustomFloat::Zero : found->second;
  }
};

struct TestBattleData::Characters : IVadovCharacterDataProvider {
  std::map<std::string, std::shared_ptr<const CharacterData>, std::less<>> Known;
  const std::string& Version() const override { return _version; }
  const std::shared_ptr<const CharacterData>& GetCharacterData(std::string_view characterId) override {
    auto found = Known.find(characterId);
    if (found == Known.end()) throw Engine::KeyNotFoundError("No such character.", std::string(characterId));
    return found->second;
  }
  void Preload(std::string_view) override {}
};

struct TestBattleData::Skills : IVadovSkillDataProvider {
  std::map<std::string, std::shared_ptr<const ISkill>> Known;
  Engine::Event<const std::string&> Missing;
  const std::string& Version() const override { return _version; }
  const std::shared_ptr<const ISkill>& GetSkill(std::string_view skillId) override {
    auto found = Known.find(Engine::ToLower(skillId));
    return found == Known.end() ? _noSkill : found->second;
  }
  void GetSkills(const std::vector<std::string>& skillIds,
                 std::vector<std::shared_ptr<const ISkill>>& skills) override {
    for (const std::string& id : skillIds) skills.push_back(GetSkill(id));
  }
  void ClearCache() override {}
  Engine::Event<const std::string&>& OnErrorSkillFileNotFound() override { return Missing; }
};

struct TestBattleData::Behaviors : IVadovAIBehaviorDataProvider {
  std::map<std::string, std::shared_ptr<const VadovAIBehavior>> Known;
  const std::string& Version() const override { return _version; }
  const std::shared_ptr<const VadovAIBehavior>& GetBehaviorData(std::string_view behaviorId) override {
    return Known[std::string(behaviorId)];
  }
};

TestBattleData::TestBattleData()
    : _globals(std::make_shared<Globals>()),
      _characters(std::make_shared<Characters>()),
      _skills(std::make_shared<Skills>()),
      _behaviors(std::make_shared<Behaviors>()) {}

void TestBattleData::SetGlobal(EGlobalVadovVariable variable, CustomFloat value) {
  static_cast<Globals&>(*_globals).Values[variable] = value;
}
void TestBattleData::AddSkill(std::shared_ptr<const ISkill> skill) {
  static_cast<Skills&>(*_skills).Known[Engine::ToLower(skill->Id)] = skill;
}
void TestBattleData::AddCharacter(const std::string& characterId, std::shared_ptr<const CharacterData> character) {
  static_cast<Characters&>(*_characters).Known[characterId] = std::move(character);
}
void TestBattleData::AddBehavior(const std::string& behaviorId, std::shared_ptr<const VadovAIBehavior> behavior) {
  static_cast<Behaviors&>(*_behaviors).Known[behaviorId] = std::move(behavior);
}
const std::shared_ptr<IGlobalVadovDataProvider>& TestBattleData::GetGlobalDataProvider() const { return _globals; }
const std::shared_ptr<IVadovCharacterDataProvider>& TestBattleData::GetCharacterDataProvider() const {
  return _characters;
}
const std::shared_ptr<IVadovSkillDataProvider>& TestBattleData::GetSkillDataProvider() const { return _skills; }
const std::shared_ptr<IVadovAIBehaviorDataProvider>& TestBattleData::GetAIBehaviorDataProvider() const {
  return _behaviors;
}

std::shared_ptr<const ISkill> MakeSkill(std::string id, ESkillType skillType, Effects effects, MomentValidator moment,
                                        Condition condition) {
  std::vector<Trigger> triggers;
  triggers.emplace_back(std::move(moment), std::move(condition), std::move(effects));
  return std::make_shared<ISkill>(id, id, "", "", "", "", 0, 0, "1", skillType, std::move(triggers));
}

static VadovCharacter& MakeFighter(const Fighter& fighter, EVadovTeam team, BattleArena& arena) {
  // Kept until the program ends, because the fighters' skills refer to it.
  static std::vector<std::shared_ptr<const ISkill>> dataOfAll;
  dataOfAll.insert(dataOfAll.end(), fighter.Skills.begin(), fighter.Skills.end());
  VadovCharacterStats stats(fighter.Health, fighter.Attack, fighter.Defense, fighter.Speed, fighter.Piercing,
                            fighter.Critical, fighter.Counter, fighter.Dodge, fighter.Lifesteal, fighter.IgnoreDefense,
                            fighter.IgnoreDodge, fighter.CriticalDefense, fighter.CriticalDamage,
                            fighter.DebuffResistance, fighter.DebuffAccuracy, fighter.OutgoingHealEfficiency,
                            fighter.IncomingHealEfficiency, fighter.OutgoingDamageMultiplier,
                            fighter.IncomingDamageMultiplier, fighter.IgnoreCounter);
  VadovCharacterTags tags;
  for (const std::string& tag : fighter.Tags) tags.AddOrIncreaseTag(Tag(tag));
  ActiveSkillList activeSkills;
  PassiveSkillList passiveSkills;
  for (const auto& skill : fighter.Skills) {
    if (skill->SkillType == ESkillType::Active) {
      activeSkills.push_back(&arena.Make<VadovActiveSkill>(*skill));
    } else {
      passiveSkills.push_back(&VadovPassiveSkill::Create(*skill, arena));
    }
  }
  return arena.Make<VadovCharacter>(fighter.Id, fighter.Id, "region", 1, 1, 0, 0, 0, team, stats, tags,
                                    std::move(activeSkills), std::move(passiveSkills), std::vector<Tag>());
}

std::shared_ptr<VadovModel> MakeModel(const std::vector<Fighter>& team1, const std::vector<Fighter>& team2,
                                      int32_t seed, std::shared_ptr<TestBattleData> data,
                                      std::vector<std::string> behaviors) {
  auto arena = std::make_unique<BattleArena>();
  std::vector<VadovCharacter*> left, right;
  for (const Fighter& fighter : team1) left.push_back(&MakeFighter(fighter, EVadovTeam::Team1, *arena));
  for (const Fighter& fighter : team2) right.push_back(&MakeFighter(fighter, EVadovTeam::Team2, *arena));
  return std::make_shared<VadovModel>(std::move(arena), std::move(left), std::move(right), std::move(behaviors), seed,
                                      "region", std::vector<std::shared_ptr<IScoringRule>>(),
                                      data->GetGlobalDataProvider(), data->GetSkillDataProvider(),
                                      data->GetAIBehaviorDataProvider(), std::vector<std::string>(),
                                      std::vector<std::string>(), std::vector<std::shared_ptr<IBattleAchievement>>());
}

int32_t CountSteps(VadovModel& model) {
  int32_t next = model.Validator().GetRandomInt(0, 1000000), steps = 0;
  for (Xorshift32Random fresh(model.Seed()); fresh.Next(0, 1000000) != next;) ++steps;
  return steps;
}

OneAgainstOne::OneAgainstOne(Fighter attacker, Fighter defender, int32_t seed)
    : Model(MakeModel({std::move(attacker)}, {std::move(defender)}, seed, Data)),
      Attacker(*Model->Team1[0]),
      Defender(*Model->Team2[0]),
      Context(nullptr, nullptr, *Model) {
  Model->TurnOwner = &Attacker;
  Model->SelectedTarget = &Defender;
}

void OneAgainstOne::Hit(const BaseEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target) {
  const EffectOperations& operations = EffectHandler::Operations(effect.Kind);
  if (operations.Handle) {
    operations.Handle(Context, effect, perpetrator);
  } else {
    operations.Hit(Context, effect, perpetrator, target);
  }
}

}  // namespace Quib::Battle::Support
