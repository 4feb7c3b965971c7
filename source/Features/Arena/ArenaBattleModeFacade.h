#pragma once

#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/BattleModes/IStageInfo.h"
#include "source/Features/Characters/CharacterHighlightedTagManager.h"

namespace Quib {

class ArenaTournamentInfo;
class ArenaTournamentService;
struct TeamSelectionContext;
struct TournamentMatchmakingItemContext;

// The battles of a tournament, from the choice of the rival to the score.
class ArenaBattleModeFacade : public Engine::Object, public ICharacterTagger {
 public:
  using Tournament = std::shared_ptr<ArenaTournamentInfo>;

  ArenaBattleModeFacade(Engine::Ref<TeamSelectionFacade> teamSelectionFacade, Engine::Ref<BattleFacade> battleFacade,
                        Engine::Ref<ArenaTournamentService> arenaService,
                        Engine::Ref<CharacterHighlightedTagManager> characterHighlightedTagManager);

  void StartMatchSetup(const TournamentMatchmakingItemContext& opponent);  // opens the team selection
  // Begins a new or a resumed battle.
  void OnStartMatchSuccess(const Client::TBattleParameters& parameters);
  void LeaveBattleToArena();  // opens the tournament, or the list of all once it is over
  void ReturnToLobby();
  bool IsArenaBattleInProgress() const;

  // ---- Timeout of the battle

  void StoreScoreLocally();  // counts the battle as fought until the server reports it
  void TimeoutRequest();

  // The tournament of the battle that the player prepares or fights, or of the last one.
  const Tournament& GetCurrentTournamentInfo() const { return _tournamentInfo; }
  void SetCurrentTournamentInfo(Tournament tournament) { _tournamentInfo = std::move(tournament); }
  const std::vector<std::string>& TaggedCharacterIds() const override { return _taggedCharacterIds; }

 private:
  bool HandleTeamSelectionCompleted(const std::shared_ptr<Team>& team, TeamSelectionContext& context);
  void RequestEndMatch(const std::shared_ptr<Battle::BattleInstance>& battle, int32_t stars, bool hasWon,
                       bool isSurrender, RewardsListener finished);

  Engine::Ref<TeamSelectionFacade> _teamSelectionFacade;
  Engine::Ref<BattleFacade> _battleFacade;
  Engine::Ref<ArenaTournamentService> _arenaService;
  Engine::Ref<CharacterHighlightedTagManager> _characterHighlightedTagManager;
  Tournament _tournamentInfo;
  std::string _currentOrLastOpponentId;
  std::vector<std::string> _taggedCharacterIds;  // characters of the running battle
};

}  // namespace Quib
