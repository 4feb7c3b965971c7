/*
 * Leads an arena battle from the choice of the team to the way back to the tournament.
 * StartMatchSetup fills a context for the team selection, whose completion asks the server for a
 * battle; the answer starts the fight, and the tournament's OnBattleFinished then reports the
 * result. These steps share _tournamentInfo, which has to be set before a battle begins or ends,
 * and it outlasts the battle so that leaving can return to the right lobby.
 */
#include "source/Features/Arena/ArenaBattleModeFacade.h"

#include "framework/UI/UIManager.h"
#include "protocol/battle_parameters.h"
#include "source/Features/Arena/ArenaStates.h"
#include "source/Features/Arena/ArenaTeamSelection.h"
#include "source/Features/Arena/ArenaTournamentContexts.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Arena/ArenaTournamentService.h"
#include "source/Features/BattleModes/EndMatchFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;

static const InitializeInventoryFacade::Entry<ArenaBattleModeFacade> _entry(47);

ArenaBattleModeFacade::ArenaBattleModeFacade(Engine::Ref<TeamSelectionFacade> teamSelectionFacade,
                                             Engine::Ref<BattleFacade> battleFacade,
                                             Engine::Ref<ArenaTournamentService> arenaService,
                                             Engine::Ref<CharacterHighlightedTagManager> characterHighlightedTagManager)
    : _teamSelectionFacade(std::move(teamSelectionFacade)),
      _battleFacade(std::move(battleFacade)),
      _arenaService(std::move(arenaService)),
      _characterHighlightedTagManager(std::move(characterHighlightedTagManager)) {}

// ---- Choosing the team, and the start with the teams that the server sets

static void ShowEventEnded(const std::shared_ptr<ArenaTournamentInfo>& tournament) {
  // The copy of the pointer keeps this tournament for the button, even if the facade has moved on
  // to another one before the player confirms.
  const auto leave = [tournament] {
    UIManager::Instance().ChangeState(ArenaStates::ARENA_TOURNAMENT_LOBBY, tournament);
  };
  ActionDialogHelper::ShowDialog(leave, EActionDialogueType::Confirm, "arena_timeout_popup_title",
                                 "arena_timeout_popup_desc", "bt_ok", "", false, {}, 1);
}

void ArenaBattleModeFacade::StartMatchSetup(const TournamentMatchmakingItemContext& opponent) {
  _tournamentInfo = opponent.TournamentInfo;
  auto context = std::make_shared<SetAttackerArenaTeamSelectionContext>();
  DescribeTournament(_tournamentInfo, *context);
  // A copy of its own, so the selection doesn't share the tournament's object.
  context->Restrictions = std::make_shared<StageRestrictions>(_tournamentInfo->AttackersRestrictions);
  context->Defenders = opponent.Characters;
  context->TournamentInfo = _tournamentInfo;
  context->OpponentId = opponent.Competitor->Id;
  context->OpponentName = opponent.Competitor->Name;
  context->OpponentTitle = opponent.Competitor->Title;
  context->OpponentLevel = std::to_string(opponent.Competitor->Level);
  context->OpponentProfile = std::pair(opponent.Competitor->Id, _tournamentInfo->Id);
  context->ExhaustAttackers = _tournamentInfo->ExhaustAttackers;
  // The key contains the tournament's id, so each tournament has a separate one: id "t1" gives
  // "arena_attack_t1".
  context->TeamKey = "arena_attack_" + _tournamentInfo->Id;
  // A function rather than a fixed time, so each question reads the tournament's present state. It
  // holds the tournament itself because _tournamentInfo can change while the selection is open.
  context->EndsAt = [tournament = _tournamentInfo] { return tournament->GetNextStateTime(); };
  context->OnTimeOut = [tournament = _tournamentInfo] { ShowEventEnded(tournament); };
  context->OnTeamSelectionCompleted = Engine::Bind<&ArenaBattleModeFacade::HandleTeamSelectionCompleted>(this);
  _teamSelectionFacade->OpenAttackScreen(std::move(context));
}

// Hands the chosen team to the server. The returned true doesn't mean that a battle has begun:
// that depends on the two callbacks, of which one starts the battle and the other abandons it.
bool ArenaBattleModeFacade::HandleTeamSelectionCompleted(const std::shared_ptr<Team>& team,
                                                         TeamSelectionContext& context) {
  // The cast throws for another kind of context; StartMatchSetup, which sets this callback,
  // creates the matching one.
  const auto& opponent = dynamic_cast<SetAttackerArenaTeamSelectionContext&>(context);
  _tournamentInfo = opponent.TournamentInfo;  // the player may have opened other tournaments meanwhile
  _currentOrLastOpponentId = opponent.OpponentId;
  _arenaService->RequestStartBattle(team->GetCharacterIds(false, true), _tournamentInfo->Id, _currentOrLastOpponentId,
                                    Engine::Bind<&ArenaBattleModeFacade::OnStartMatchSuccess>(this),
                                    Engine::Bind<&BattleFacade::AbandonBattle>(&*_battleFacade));
  return true;
}

// Relies on _tournamentInfo for all its steps. A new battle gets it from
// HandleTeamSelectionCompleted; other callers can set it with SetCurrentTournamentInfo first.
void ArenaBattleModeFacade::OnStartMatchSuccess(const Client::TBattleParameters& parameters) {
  _arenaService->SetBattleInProgress(_tournamentInfo->Id);
  // Has to be in place before StartBattle, as the end of the battle reaches RequestEndMatch
  // through it.
  _tournamentInfo->OnBattleFinished = Engine::Bind<&ArenaBattleModeFacade::RequestEndMatch>(this);
  // Collects both sides, defenders first. Clearing drops the fighters of an earlier battle; a
  // character that fights on both sides is listed twice.
  _taggedCharacterIds.clear();
  for (const auto* team : {&parameters.Defenders, &parameters.Attackers}) {
    for (const Client::TBattleCharacter& fighter : *team) _taggedCharacterIds.push_back(fighter.Identifier);
  }
  // Comes after the ids are filled, because the manager receives this object as the tagger and can
  // ask it for TaggedCharacterIds.
  _characterHighlightedTagManager->SetHighlightedTags(*this, _tournamentInfo->HighlightedTags);
  _arenaService->StoreBattle("Arena", parameters);
  _battleFacade->StartBattle(parameters, _tournamentInfo, Battle::EVadovGameMode::Arena);
}

// Asks by the type of the stage, so battles of other modes don't count.
bool ArenaBattleModeFacade::IsArenaBattleInProgress() const {
  return _battleFacade->IsInBattleFor<ArenaTournamentInfo>();
}

// ---- The end

void ArenaBattleModeFacade::RequestEndMatch(const std::shared_ptr<Battle::BattleInstance>& battle, int32_t stars,
                                            bool hasWon, bool isSurrender, RewardsListener finished) {
  // Reads the same tournament that OnStartMatchSuccess used, so _tournamentInfo must not be
  // switched during a battle.
  AnalyticsManager::Instance().TrackArenaBattleEnd(_tournamentInfo->Id, hasWon);
  _taggedCharacterIds.clear();
  _characterHighlightedTagManager->ClearHighlightedTags(*this);
  // The battle itself has no rewards: the tournament gives them for its milestones.
  _arenaService->RequestFinishBattle(_tournamentInfo->Id, _battleFacade->EndOf(battle, stars, isSurrender),
                                     [finished] { finished({}); });
}

// Opens the lobby only while the tournament is started or can be claimed. In another state, or
// with no tournament set, the player lands in the hub.
void ArenaBattleModeFacade::LeaveBattleToArena() {
  using enum ELiveOpsEventState;
  const auto end = The<EndMatchFacade>();
  if (_tournamentInfo && (_tournamentInfo->EventState == Started || _tournamentInfo->EventState == Claim)) {
    end->LeaveBattleToUIState(ArenaStates::ARENA_TOURNAMENT_LOBBY, _tournamentInfo);
  } else {
    end->LeaveBattleToUIState(ArenaStates::ARENA_TOURNAMENT_HUB);
  }
}

void ArenaBattleModeFacade::ReturnToLobby() {
  // The layer closes first, then the change of screen follows.
  UIManager::Instance().DisableLayer(1);
  LeaveBattleToArena();
}

// ---- Timeout of the battle

void ArenaBattleModeFacade::StoreScoreLocally() {
  const std::string player = AccountSystem::Instance().Owner();
  if (!_tournamentInfo->BattleInfo) return;  // the tournament has ended, too
  // Each call adds one more entry under the player's own id, so two calls for one battle would
  // count it twice.
  _tournamentInfo->BattleInfo->LocalStoredDetailsDictionary[player].push_back(
      {.AttackerId = player, .DefenderId = _currentOrLastOpponentId, .HasValidScore = true});
}

// Asks for the state of the timeout and for fresh leaderboards of this one tournament; the list
// has a single id.
void ArenaBattleModeFacade::TimeoutRequest() {
  _arenaService->RequestTimeoutStatus(_tournamentInfo->Id);
  _arenaService->RequestLeaderboards({_tournamentInfo->Id});
}

}  // namespace Quib
