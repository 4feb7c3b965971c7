#include "source/Features/Arena/Rivals/TournamentMatchmakingViewModel.h"

#include <algorithm>
#include <set>

#include "framework/UI/UIManager.h"
#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Arena/ArenaStates.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(TournamentMatchmakingViewModel, InitializableViewModel, Competitors, BattlesFought, Timer, IsLoading,
         PointsImagePath);

void TournamentMatchmakingViewModel::OnShow() {
  ViewModelOf::OnShow();
  The<ArenaTournamentFacade>()->OnTournamentUpdated().Add(
      Engine::Bind<&TournamentMatchmakingViewModel::OnTournamentUpdated>(this));
  UpdateBindings();
}

void TournamentMatchmakingViewModel::OnHide() {
  ViewModelOf::OnHide();
  The<ArenaTournamentFacade>()->OnTournamentUpdated().Remove(
      Engine::Bind<&TournamentMatchmakingViewModel::OnTournamentUpdated>(this));
  _clock.Clear();
  Competitors.Clear();
  _taggedCharacterIds.clear();
  The<CharacterHighlightedTagManager>()->ClearHighlightedTags(*this);
  DownloadableAssetHelper::DownloadAndFillRawImage("", this, PointsImagePath);
}

void TournamentMatchmakingViewModel::OnTournamentUpdated(const std::shared_ptr<ArenaTournamentInfo>& tournament,
                                                         ETournamentUpdateType) {
  if (_data && tournament->Id == _data->Id) UpdateBindings();
}

void TournamentMatchmakingViewModel::UpdateBindings() {
  if (!_data) return QuibDebug::LogError("Error updating arena matchmaking: TournamentInfo null");
  IsLoading = !_data->IsMatchmakingReady();
  if (IsLoading) return;
  if (!_data->BattleInfo->GetBattlesOf(AccountSystem::Instance().Owner()).empty()) SetCompetitors();
}

// An opponent may be fought several times, but only the next battle is listed.
static void KeepNextBattles(std::vector<TournamentMatchmakingItemContext>& rivals) {
  std::set<std::string> waiting;
  std::erase_if(rivals, [&waiting](const TournamentMatchmakingItemContext& rival) {
    return !rival.IsBattleFinished && !waiting.insert(rival.Competitor->Id).second;
  });
}

// An update may report the end before the countdown is over. Then the next date is the end of the time to claim, which
// this countdown must not show.
static bool AreBattlesOver(const ArenaTournamentInfo& tournament) {
  const ETournamentState state = The<ArenaTournamentFacade>()->GetState(tournament);
  return state != ETournamentState::BattlesReady && state != ETournamentState::BattlesDone;
}

void TournamentMatchmakingViewModel::SetCompetitors() {
  std::vector<TournamentMatchmakingItemContext> rivals;
  The<ArenaTournamentFacade>()->SetCompetitorsNonAlloc(_data, rivals, _taggedCharacterIds);
  The<CharacterHighlightedTagManager>()->SetHighlightedTags(*this, _data->HighlightedTags);
  std::ranges::stable_sort(rivals, std::less());
  KeepNextBattles(rivals);
  Competitors = std::move(rivals);
  BattlesFought =
      std::to_string(_data->GetNumberOfAttackedBattles()) + "/" + std::to_string(_data->MaxBattlesPerPlayer());
  _clock.Set(AreBattlesOver(*_data) ? The<GlobalTimeFacade>()->ServerTime() : _data->GetNextStateTime());
  DownloadableAssetHelper::DownloadAndFillRawImage(_data->ScorePointsIconUrl, this, PointsImagePath);
}

void TournamentMatchmakingViewModel::OnTimerEnded() {
  The<ArenaTournamentFacade>()->OnTournamentUpdated().Remove(  // otherwise a later update would repeat the message
      Engine::Bind<&TournamentMatchmakingViewModel::OnTournamentUpdated>(this));
  const auto leave = [tournament = _data] {
    Morvent::UIManager::Instance().ChangeState(ArenaStates::ARENA_TOURNAMENT_LOBBY, tournament);
  };
  ActionDialogHelper::ShowDialog(leave, EActionDialogueType::Confirm, "arena_timeout_popup_title",
                                 "arena_timeout_popup_desc", "bt_ok", "", false, {}, 1);
}

}  // namespace Quib
