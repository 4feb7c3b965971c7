/*
 * Carries a battle without a view from its input to its outcome. BattleData holds what both kinds
 * of battle share: teams, region, seed, skills and rules. The validation form adds the recorded
 * decisions, while the generation result returns the decisions that were made. Both results extend
 * BattleResult, which holds the outcome and the finished battle.
 */
#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "source/Battle/BattleInstanceData.h"
#include "source/Battle/Model/BattleGadget.h"

// The records for battles without a view: replays that check a finished battle, and battles that computers play alone.
// The functions are in BattleUtils.

namespace Quib::Battle {

// A forward declaration is enough here, because a shared_ptr member can be declared on an
// incomplete type.
class BattleInstance;

struct BattleValidationCharacter {
  std::string Identifier, RegionIdentifier;
  int32_t Level = 0, Quality = 0, Evolution = 0, PromotionLevel = 0;
  // Kept apart from the boosts of the gadgets, which BattleUtils sums into a separate map.
  StatBoosts BoostMap;
  std::string Behavior;
  int32_t LostHp = 0;
  bool IsAlive = true;
  std::vector<BattleGadget> Gadgets;
  std::vector<BattleGadgetSetBonus> GadgetSetBonuses;
  int32_t Power = 0;
};

struct BattleValidationInput {
  int32_t Team = 0;  // the target's EVadovTeam
  std::string CharacterId;
  std::string SkillId;
};

struct BattleData {
  std::vector<BattleValidationCharacter> AttackerTeam, DefenderTeam;
  std::string BattleRegion;
  int32_t Seed = 0;
  std::string ClientVersion;
  std::vector<std::string> AttackerInjectedSkills, DefenderInjectedSkills;
  EVadovGameMode GameMode = EVadovGameMode::None;
  std::vector<std::shared_ptr<IScoringRule>> ScoringRules;
  std::vector<std::shared_ptr<IBattleAchievement>> BattleAchievements;
  std::shared_ptr<IVadovDataProvider> VadovDataProvider;
};
struct BattleGenerationData : BattleData {};
struct BattleValidationData : BattleData {
  std::vector<BattleValidationInput> BattleInputs;  // in the order of the decisions
};

struct ScoringRuleResult {
  std::string Id;
  int32_t LeftTeamScore = 0, RightTeamScore = 0;
  int32_t TotalScore() const { return LeftTeamScore + RightTeamScore; }
  std::string ToString() const;
};
struct ScoringRulesResult {
  int32_t TotalScore = 0, AttackerScore = 0, DefenderScore = 0;
  std::vector<ScoringRuleResult> ScoringRules;
  std::string ToString() const;
};

struct BattleResult {
  // Starts as true, so whoever fills the result must clear it on failure.
  bool Success = true;
  std::string ErrorMessage;
  // Needs the Battle:: prefix because the member has the same name as its type. Empty when there
  // are no scores.
  std::optional<Battle::ScoringRulesResult> ScoringRulesResult;
  std::vector<std::string> AchievementsResult;
  EVadovTeam Winner = EVadovTeam::Undefined;
  // Starts at -1, which keeps an unset count apart from zero stars.
  int32_t Stars = -1;
  bool PassiveLoopErrorDetected = false;  // of a generated battle
  bool ValidationTimeout = false;
  std::shared_ptr<BattleInstance> finalBattleInstance;
  std::string ToString() const;
};

ENUM(EBattleCheatType, None, BattleInputsMismatch, SelectedTargetNotFound, InvalidTarget, InvalidSkill)

struct BattleValidationResult : BattleResult {
  EBattleCheatType BattleCheatType = EBattleCheatType::None;
  bool IsCheating() const { return BattleCheatType != EBattleCheatType::None; }
  // Hides the base ToString and is not virtual, so a call through a BattleResult reference gives
  // the base text.
  std::string ToString() const;
};
struct BattleGenerationResult : BattleResult {
  std::vector<BattleInput> AttackerInputsGenerated;
  std::string ToString() const;
};

}  // namespace Quib::Battle
