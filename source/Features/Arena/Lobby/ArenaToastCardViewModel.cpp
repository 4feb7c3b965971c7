#include "source/Features/Arena/Lobby/ArenaToastCardViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Arena/ArenaStates.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Arena/ArenaTournamentService.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ArenaToastCardViewModel, InitializableViewModel, BattleCount, Timer, BattleToastTitle, SearchingOpponents,
         BattleReady, BattleDefended, Claimable, ShowTimer, HasUpdate, OnToastClick);

using State = ETournamentState;
using Self = ArenaToastCardViewModel;

void ArenaToastCardViewModel::OnShow() {
  ViewModelOf::OnShow();
  const auto arena = The<ArenaTournamentFacade>();
  arena->OnTournamentUpdated().Add(Engine::Bind<&Self::OnTournamentUpdated>(this));
  arena->OnBattleDefended().Add(Engine::Bind<&Self::OnBattleDefended>(this));
  BattleDefended = false;
  Update();
}

void ArenaToastCardViewModel::OnHide() {
  ViewModelOf::OnHide();
  const auto arena = The<ArenaTournamentFacade>();
  arena->OnTournamentUpdated().Remove(Engine::Bind<&Self::OnTournamentUpdated>(this));
  arena->OnBattleDefended().Remove(Engine::Bind<&Self::OnBattleDefended>(this));
  Engine::Routines::Stop(_attackRoutine);
  _clock.Clear();
  _claimEnd.Clear();
}

void ArenaToastCardViewModel::OnTournamentUpdated(const std::shared_ptr<ArenaTournamentInfo>& tournament,
                                                  ETournamentUpdateType kind) {
  if (!_data || tournament->Id != _data->Id || kind == ETournamentUpdateType::Leaderboard) return;
  _data = tournament;
  Update();
}

// ---- The player was attacked

void ArenaToastCardViewModel::OnBattleDefended(const std::shared_ptr<ArenaTournamentInfo>& tournament) {
  if (!_data || tournament->Id != _data->Id) return;
  Engine::Routines::Stop(_attackRoutine);
  BattleDefended = true;
  Update();
  _attackRoutine = StartRoutine(ShowAttack());
}

Engine::Routine ArenaToastCardViewModel::ShowAttack() {
  static constexpr float displayDefendedStateTime = 10;  // seconds
  co_await Engine::Seconds(displayDefendedStateTime);
  BattleDefended = false;
  Update();
}

// ---- The state of the player's battles

void ArenaToastCardViewModel::Update() {
  Claimable = BattleReady = SearchingOpponents = ShowTimer = false;
  if (_data && !BattleDefended) ShowState();
  HasUpdate = BattleDefended || BattleReady || Claimable;
}

void ArenaToastCardViewModel::ShowState() {
  switch (The<ArenaTournamentFacade>()->GetState(*_data)) {
    case State::BattlesReady:
      BattleToastTitle = "arena_toast_open";
      return ShowBattles();
    case State::BattlesDone:
      BattleToastTitle = "arena_toast_battles_done";
      return ShowBattles();
    case State::WaitingForBattleReady:
      SearchingOpponents = BattleReady = true;
      return;
    case State::Claimable:
      return ShowClaim();
    default:
      return;
  }
}

void ArenaToastCardViewModel::ShowBattles() {
  BattleReady = ShowTimer = true;
  _clock.Set(_data->GetNextStateTime());
  const int32_t fought = _data->GetNumberOfAttackedBattles();
  BattleCount = fought < 1 ? Localized("arena_toast_battle_ready")
                           : Localized("arena_toast_battle_count", fought, _data->MaxBattlesPerPlayer());
}

void ArenaToastCardViewModel::ShowClaim() {
  const int64_t end = _data->GetNextStateTime();
  Claimable = end > The<GlobalTimeFacade>()->ServerTime();
  if (Claimable) _claimEnd.Set(end);
}

void ArenaToastCardViewModel::OnToastClick() {
  Morvent::UIManager::Instance().ChangeState(ArenaStates::ARENA_TOURNAMENT_LOBBY, _data);
}

}  // namespace Quib
