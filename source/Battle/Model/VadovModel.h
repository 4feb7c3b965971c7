#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "source/Battle/Common/BattleArena.h"
#include "source/Battle/Common/BattleLoggerMessageRouter.h"
#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Flow/FlowEvents.h"
#include "source/Battle/Model/CharacterList.h"
#include "source/Battle/Model/CharacterSet.h"
#include "source/Battle/Model/VadovCharacter.h"

namespace Quib::Battle {

class BattleAchievementModule;
class PassiveHandler;
class ScoringModule;
class SkillHandler;
class TriggerHandler;
class VadovValidator;
struct BattleInstanceData;
struct IBattleAchievement;
struct IScoringRule;
struct VadovAIBehaviorProxy;

// The state of one battle, through which all rules reach each other. Events that are stored elsewhere keep it alive.
class VadovModel {
  const std::unique_ptr<BattleArena> _arena;  // first, because the other members refer to its objects

 public:
  inline static const CustomFloat MaxActionTimer{100};

  BattleArena& Arena;
  FlowEventKinds WantedEvents = AllFlowEvents;
  BattleLoggerMessageRouter MessageRouter;
  const std::vector<std::string> AttackerInjectedSkillsIds, DefenderInjectedSkillsIds;
  PassiveSkillList AttackerInjectedSkills, DefenderInjectedSkills;
  const std::string RegionId;
  const std::vector<std::string> DefenderTeamBehaviors;  // by slot, "" for none
  std::vector<VadovCharacter*> Team1, Team2;             // in slot order
  std::vector<VadovCharacter*> AllCharacters;            // Team1, then Team2
  VadovCharacter* TurnOwner = nullptr;
  VadovCharacter* SelectedTarget = nullptr;
  VadovActiveSkill* SelectedSkill = nullptr;  // null if the input didn't name one of the turn owner's skills
  int32_t TurnCount = 0;
  const std::unique_ptr<Battle::SkillHandler> SkillHandler;
  const std::unique_ptr<Battle::TriggerHandler> TriggerHandler;
  const std::unique_ptr<Battle::PassiveHandler> PassiveHandler;
  const std::unique_ptr<Battle::ScoringModule> ScoringModule;
  const std::unique_ptr<Battle::BattleAchievementModule> BattleAchievementModule;

  // The fighters must be in the arena.
  VadovModel(std::unique_ptr<BattleArena> arena, std::vector<VadovCharacter*> team1, std::vector<VadovCharacter*> team2,
             std::vector<std::string> behaviors, int32_t seed, std::string regionId,
             const std::vector<std::shared_ptr<IScoringRule>>& scoringRules,
             std::shared_ptr<IGlobalVadovDataProvider> globalDataProvider,
             std::shared_ptr<IVadovSkillDataProvider> skillDataProvider,
             std::shared_ptr<IVadovAIBehaviorDataProvider> aiBehaviorDataProvider,
             std::vector<std::string> attackerInjectedSkills, std::vector<std::string> defenderInjectedSkills,
             const std::vector<std::shared_ptr<IBattleAchievement>>& achievements);
  ~VadovModel();
  VadovModel(const VadovModel&) = delete;

  VadovValidator& Validator() { return *_vadovValidator; }
  const VadovValidator& Validator() const { return *_vadovValidator; }
  const IGlobalVadovDataProvider& GlobalDataProvider() const { return *_globalDataProvider; }
  // Returns a preloaded skill, or loads the skill. Null if it is unknown. Valid as long as the battle.
  const ISkill* GetSkill(std::string_view skillId);

  int32_t Seed() const { return _seed; }
  void UpdateSeed(int32_t seed);  // restarts the random numbers of the battle
  void SetInput(VadovCharacter& vadovCharacter, std::string_view skillId);
  CharacterSet AllFighters() const { return _allFighters; }
  const std::vector<VadovCharacter*>& GetTeam(EVadovTeam vadovTeam) const;  // throws OutOfRangeError
  const std::vector<VadovCharacter*>& GetOpposingTeam(EVadovTeam vadovTeam) const;
  void GetPossibleTargets(int32_t team, CharacterList& possibleTargets) const;
  // How often the timers must tick until a fighter is ready. Empty if that would never happen.
  std::optional<int32_t> GetTicksUntilReady() const;
  void TickActionTimers(int32_t ticks = 1);
  VadovCharacter* GetFirstReadyCharacter() const;  // the fullest bar, the earlier fighter on a tie
  int32_t GetNumberOfStars() const;
  bool HasAIBehaviour(const std::string& characterId) const;
  VadovAIBehaviorProxy& GetAIBehavior(const std::string& characterId);  // throws KeyNotFoundError

 private:
  void PreloadSkills();

  CharacterSet _allFighters;
  int32_t _seed;
  std::unique_ptr<VadovValidator> _vadovValidator;
  std::shared_ptr<IGlobalVadovDataProvider> _globalDataProvider;
  std::shared_ptr<IVadovSkillDataProvider> _skillDataProvider;
  std::shared_ptr<IVadovAIBehaviorDataProvider> _aiBehaviorDataProvider;
  CustomFloat _speedMultiplier;
  std::unordered_map<std::string, const ISkill*> _skills;  // by lower-case id
  std::unordered_map<std::string, std::unique_ptr<VadovAIBehaviorProxy>> _behaviorPerCharacterId;
};

struct VadovModelFactory {
  static std::shared_ptr<VadovModel> CreateVadovModel(const BattleInstanceData& battleData);
};

}  // namespace Quib::Battle
