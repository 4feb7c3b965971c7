#pragma once

#include "engine/core/Routine.h"
#include "source/Features/BattleModes/ClientBattleUtils.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

namespace Client {
struct TBattleParameters;
}
class BattleModeServiceOnline;
class MatchmakingServiceOnline;
class EndMatchFacade;
class EndMatchSystem;
class GadgetService;
class QuibStateManager;
class Team;
class TeamSelectionFacade;
struct IStageInfo;
struct VadovMaestroInput;

// Who fights in a battle that begins before the server has set it up.
struct PreBattleParameters {
  using Strengths = ClientBattleUtils::Strengths;
  Strengths PredefinedAttackers;  // the stage's own; they stand first
  Strengths Attackers, Defenders;
  std::vector<std::string> AttackerInjectedSkills, DefenderInjectedSkills;
  std::vector<std::shared_ptr<Battle::IScoringRule>> ScoringRules;
  std::vector<std::shared_ptr<Battle::IBattleAchievement>> Achievements;
  int32_t Seed = 0;  // the server's comes with its reply

  PreBattleParameters() = default;
  PreBattleParameters(const Team& team, Strengths defenders);  // the team's places sorted
};

// Starts every battle, whatever its mode. Some modes wait for the server's reply to their start:
//   _battleFacade->StartBattle(parameters, stage);      // refused: AbandonBattle
// Others build the battle meanwhile, and hand on what becomes of the call:
//   _battleFacade->BeginBattle(Engine::Bind(this, [this, …] { _service->RequestStart(…, TakeReply, AbandonBattle); }),
//                              Engine::Bind(this, [this, …] { _teams = _battleFacade->StartBattle(…, stage); }));
class BattleFacade : public Engine::Object {
 public:
  using Strengths = ClientBattleUtils::Strengths;
  struct Teams {  // as the teams stand in the battle
    Strengths Attackers, Defenders;
  };
  struct Rules {  // that come from elsewhere than the server's record
    std::vector<std::shared_ptr<Battle::IScoringRule>> Scoring;
    std::vector<std::shared_ptr<Battle::IBattleAchievement>> Achievements;
  };

  BattleFacade(Engine::Ref<EndMatchSystem> endMatchSystem, Engine::Ref<EndMatchFacade> endMatchFacade,
               Engine::Ref<MatchmakingServiceOnline> matchmakingService, Engine::Ref<QuibStateManager> quibStateManager,
               Engine::Ref<BattleModeServiceOnline> battleModeService, Engine::Ref<GameItemFacade> gameItemFacade,
               Engine::Ref<GadgetService> gadgetService);

  // ---- Starting; without a mode it is that of the team selection

  Teams StartBattle(const Client::TBattleParameters& parameters, std::shared_ptr<IStageInfo> stage,
                    std::optional<Battle::EVadovGameMode> gameMode = {}, const Rules& furtherRules = {});
  Teams StartBattle(const PreBattleParameters& parameters, std::shared_ptr<IStageInfo> stage,
                    std::optional<Battle::EVadovGameMode> gameMode = {});

  // ---- A battle that is built while its start request is under way. A later one makes this one's reply void

  // Asks once the server has taken what the player has paid for, and builds in the next frame; not ready.
  void BeginBattle(const Engine::Callback<void()>& ask, const Engine::Callback<void()>& build);
  void TakeReply(const Client::TBattleParameters& parameters);  // waits for the instance, gives it the seed: ready
  void AbandonBattle();                                         // refused: held errors show, back to before the team

  // ---- What the battle's scene asks

  bool ReadyForBattleStart = true;
  std::shared_ptr<Battle::BattleInstance>
      BattleInstanceToUpdateSeed;  // the battle that has been built; none: not yet, or it has ended

  void GiveUpBattle();             // it can't be fought: he is told, and led home
  void ResumeErrorNotification();  // the player sees again what has failed
  // The order of skills in lists: a gadget's first, those of one set by the number of gadgets that they take.
  static int32_t CompareSkills(const Battle::ISkill& skill1, const Battle::ISkill& skill2);

 private:
  struct LineUp;
  LineUp LineUpOf(const Client::TBattleParameters& parameters) const;
  void TakeTeams(LineUp lineUp);
  void ExecuteStartBattle(LineUp lineUp, std::shared_ptr<IStageInfo> stage,
                          std::optional<Battle::EVadovGameMode> gameMode);
  void ForgetBeginning();
  bool TakesNewestReply();
  Engine::Routine AskAndBuild(Engine::Callback<void()> ask, Engine::Callback<void()> build);
  Engine::Routine GiveSeed(Client::TBattleParameters parameters);
  bool HasTeamsOf(const Client::TBattleParameters& parameters) const;
  void BuildAnew(const Client::TBattleParameters& parameters);

  Engine::Ref<EndMatchSystem> _endMatchSystem;
  Engine::Ref<EndMatchFacade> _endMatchFacade;
  Engine::Ref<MatchmakingServiceOnline> _matchmakingService;
  Engine::Ref<QuibStateManager> _quibStateManager;
  Engine::Ref<BattleModeServiceOnline> _battleModeService;
  Engine::Ref<GameItemFacade> _gameItemFacade;
  Engine::Ref<GadgetService> _gadgetService;
  std::shared_ptr<VadovMaestroInput> _input;  // of the battle that has begun
  int32_t _awaitedReplies = 0;                // to beginnings, in their order
  bool _isBeginning = false;                  // the last of them counts
  Engine::RoutineHandle _building, _waiting;
};

}  // namespace Quib
