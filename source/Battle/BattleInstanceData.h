#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "source/Battle/Common/CustomFloat.h"
#include "source/Battle/Common/TeamsAndStats.h"

namespace Quib::Battle {

struct IBattleAchievement;
struct IScoringRule;
struct IVadovDataProvider;

using StatBoosts = std::map<EStatBoostType, CustomFloat>;  // shares: 0.1 is a tenth more

// One decision of the player, as it is sent to the server and replayed.
struct BattleInput {
  std::string CharacterId;  // the chosen target
  std::string SkillId;
  EVadovTeam Team = EVadovTeam::Undefined;  // the target's
  bool operator==(const BattleInput&) const = default;
  std::string ToString() const;
};

// The line-up of one team. Each list has one element for each fighter.
struct BattleTeam {
  std::vector<std::string> CharacterIds, CharacterNames, Regions;
  std::vector<std::string> Behaviors;  // of the computer's team; "" for none
  std::vector<int32_t> Levels, Qualities, Evolutions, PromotionsLevel, LostHps, Powers;
  std::vector<bool> AlivesList;
  std::vector<StatBoosts> BoostsMap, GadgetsTotalBoostsMap;
  std::vector<std::vector<std::string>> GadgetsInjectableSkills;

  // Describes a character's gadgets and synergies for the log, as the screens show them. Only the last callback counts.
  using UILogInfo = Engine::Callback<std::string(const std::string& characterId)>;
  struct UILogInfoEvent {
    void Add(UILogInfo handler);
    void Remove(const UILogInfo& handler);
    std::string Describe(const std::string& characterId, const std::string& otherwise) const;

   private:
    mutable std::mutex _lock;
    std::vector<UILogInfo> _handlers;
  };
  static UILogInfoEvent GadgetsUILogInfoEvent, SynergiesUILogInfoEvent;
  std::string ToString() const;
};

// Everything that is needed to start a battle. A replay also needs the player's decisions.
struct BattleInstanceData {
  BattleTeam LeftTeam, RightTeam;
  std::vector<std::shared_ptr<IScoringRule>> ScoringRules;
  std::vector<std::shared_ptr<IBattleAchievement>> Achievements;
  int32_t Seed = 0;
  std::vector<std::string> AttackerInjectedSkills, DefenderInjectedSkills;
  std::string RegionId;
  std::shared_ptr<IVadovDataProvider> DataProvider;
  EVadovGameMode GameMode = EVadovGameMode::None;

  BattleInstanceData(BattleTeam leftTeam, BattleTeam rightTeam, int32_t seed,
                     std::vector<std::string> attackerInjectedSkills, std::vector<std::string> defenderInjectedSkills,
                     std::string regionId, std::shared_ptr<IVadovDataProvider> dataProvider,
                     std::vector<std::shared_ptr<IScoringRule>> scoringRules, EVadovGameMode gameMode,
                     std::vector<std::shared_ptr<IBattleAchievement>> achievements);
  void UpdateSeed(int32_t seed) { Seed = seed; }
  std::string ToString() const;
};

}  // namespace Quib::Battle
