#pragma once

#include "engine/core/Routine.h"
#include "source/Features/BattleModes/ClientBattleUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

namespace Battle {
struct ISkill;
}
namespace Client {
struct TBattleParameters;
}
class BattleServiceBase;
class EndMatchFacade;
class EndMatchSystem;
class GadgetService;
class QuibStateManager;
class Team;
class TeamSelectionFacade;
struct EndedBattle;
struct IStageInfo;
struct VadovMaestroInput;

// The teams of a battle that begins before the server has set it up.
struct PreBattleParameters {
  using Strengths = ClientBattleUtils::Strengths;
  Strengths PredefinedAttackers;  // set by the stage; they stand before the player's characters
  Strengths Attackers, Defenders;
  std::vector<std::shared_ptr<Battle::IScoringRule>> ScoringRules;
  std::vector<std::shared_ptr<Battle::IBattleAchievement>> Achievements;
  int32_t Seed = 0;  // provisional: the server's reply brings the real one

  PreBattleParameters() = default;
  PreBattleParameters(const Team& team, Strengths defenders);  // sorts the team by its places
};

// Starts every battle, whatever its mode. Some modes wait for the server's reply before they start:
//   _battleFacade->StartBattle(parameters, stage);      // refused: AbandonBattle
// Others build the battle meanwhile:
//   auto request = [this, …](const auto& started, const auto& refused) { _service->Request(…, started, refused); };
//   auto build = [this, …] { _battleFacade->StartBattle(…, stage); };
//   _battleFacade->BeginBattle(Engine::Bind(this, request), Engine::Bind(this, build));
class BattleFacade : public Engine::Object {
 public:
  using Strengths = ClientBattleUtils::Strengths;
  struct Rules {  // rules that the server's record doesn't contain
    std::vector<std::shared_ptr<Battle::IScoringRule>> Scoring;
    std::vector<std::shared_ptr<Battle::IBattleAchievement>> Achievements;
  };

  BattleFacade(Engine::Ref<EndMatchSystem> endMatchSystem, Engine::Ref<EndMatchFacade> endMatchFacade,
               Engine::Ref<ClientServices> clientServices, Engine::Ref<QuibStateManager> quibStateManager,
               Engine::Ref<GameItemFacade> gameItemFacade, Engine::Ref<GadgetService> gadgetService);

  // ---- Starting. Without `gameMode`, that of the team selection is used

  void StartBattle(const Client::TBattleParameters& parameters, std::shared_ptr<IStageInfo> stage,
                   std::optional<Battle::EVadovGameMode> gameMode = {}, const Rules& furtherRules = {});
  void StartBattle(const PreBattleParameters& parameters, std::shared_ptr<IStageInfo> stage,
                   std::optional<Battle::EVadovGameMode> gameMode = {});

  // ---- A battle that is built while its start request is pending. If another one begins, only the last reply that
  // arrives is used

  using StartRequest = Engine::Callback<void(Engine::Callback<void(const Client::TBattleParameters&)> started,
                                             Engine::Callback<void()> refused)>;
  // Calls `request` as soon as the server has responded to all payments, and `build` one frame later.
  // ReadyForBattleStart is false until the reply.
  void BeginBattle(const StartRequest& request, const Engine::Callback<void()>& build);
  void HandleReply(const Client::TBattleParameters& parameters);  // gives the built battle its seed; then it may start
  void AbandonBattle();  // after a refusal: leads back, and shows delayed errors

  // ---- The end

  // Returns what the battle's mode reports to the server, with the teams that fought.
  EndedBattle EndOf(const std::shared_ptr<Battle::BattleInstance>& battle, int32_t stars, bool isSurrender) const;

  // ---- For the battle's scene

  // True while the player is in a battle for a stage of this type, from the loading screen to the end screen.
  template <class Stage>
  bool IsInBattleFor() const {
    return dynamic_cast<const Stage*>(CurrentStage()) != nullptr;
  }

  bool ReadyForBattleStart = true;
  std::shared_ptr<Battle::BattleInstance> BattleInstanceToUpdateSeed;  // the built battle; null: not built yet, or over

  void GiveUpBattle();             // the battle can't be fought: shows an error, and leads home
  void ResumeErrorNotification();  // shows errors that were delayed during the start
  // Negative: screens list skill1 after skill2. Skills of gadgets come last; in a set, those that need more gadgets do.
  static int32_t CompareSkills(const Battle::ISkill& skill1, const Battle::ISkill& skill2);

 private:
  struct LineUp;
  LineUp LineUpOf(const Client::TBattleParameters& parameters) const;
  void ApplyTeams(LineUp lineUp);
  void ExecuteStartBattle(LineUp lineUp, std::shared_ptr<IStageInfo> stage,
                          std::optional<Battle::EVadovGameMode> gameMode);
  void ForEachBattleService(void (BattleServiceBase::*operation)()) const;  // those of all modes
  void CancelBeginning();
  bool ConsumeReply();
  const IStageInfo* CurrentStage() const;  // null: the player is in no battle
  Engine::Routine RequestAndBuild(StartRequest request, Engine::Callback<void()> build);
  Engine::Routine ApplyStartReply(Client::TBattleParameters parameters);
  bool HasTeamsOf(const Client::TBattleParameters& parameters) const;
  void RebuildBattle(const Client::TBattleParameters& parameters);

  Engine::Ref<EndMatchSystem> _endMatchSystem;
  Engine::Ref<EndMatchFacade> _endMatchFacade;
  Engine::Ref<ClientServices> _clientServices;
  Engine::Ref<QuibStateManager> _quibStateManager;
  Engine::Ref<GameItemFacade> _gameItemFacade;
  Engine::Ref<GadgetService> _gadgetService;
  std::shared_ptr<VadovMaestroInput> _input;  // of the battle that is being built
  Strengths _attackers, _defenders;           // of the current battle, in the order in which they stand
  int32_t _awaitedReplies = 0;                // replies that are still to come
  bool _isBeginning = false;                  // false: replies are ignored
  Engine::RoutineHandle _building;            // requests the battle, then builds it
  Engine::RoutineHandle _waiting;             // applies the reply once the battle is built
};

}  // namespace Quib
