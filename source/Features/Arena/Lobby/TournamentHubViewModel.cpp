#include "source/Features/Arena/Lobby/TournamentHubViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Arena/ArenaStates.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Home/UIStateResolver.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Store/EnergyOffer.h"
#include "source/Features/Store/StoreMessages.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/EStoreElement.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(TournamentHubViewModel, InitializableViewModel, IsLoading, IsEmpty, TournamentsList, OnInfoButtonPressed,
         OnArenaPassButtonPressed);

void TournamentHubViewModel::Initialize() { ListenWhileShown<&TournamentHubViewModel::HandleStore>(this); }

void TournamentHubViewModel::OnShow() {
  InitializableViewModel::OnShow();
  const auto leagues = The<LeaderboardFacade>();
  leagues->CheckEndOfSeason(leagues->GetLeaderboardId(PlayerFeatureType::ArenaTournaments));
  leagues->LeaderboardReadyCallback.Add(Engine::Bind<&TournamentHubViewModel::UpdateTopBar>(this));  // for the masks
  const auto arena = The<ArenaTournamentFacade>();
  arena->OnPollTournamentsResponse.Add(Engine::Bind<&TournamentHubViewModel::OnPollTournamentsCallback>(this));
  arena->OnTournamentListChanged().Add(Engine::Bind<&TournamentHubViewModel::UpdateTournamentsList>(this));
  IsEmpty = arena->GetAllTournaments().empty();
  if (IsEmpty && !arena->IsRequestingTournaments) arena->PollTournaments();  // the last response may have been lost
  IsLoading = arena->IsRequestingTournaments;
  if (!IsEmpty) UpdateTournamentsList();
}

void TournamentHubViewModel::OnHide() {
  InitializableViewModel::OnHide();
  The<LeaderboardFacade>()->LeaderboardReadyCallback.Remove(Engine::Bind<&TournamentHubViewModel::UpdateTopBar>(this));
  const auto arena = The<ArenaTournamentFacade>();
  arena->OnPollTournamentsResponse.Remove(Engine::Bind<&TournamentHubViewModel::OnPollTournamentsCallback>(this));
  arena->OnTournamentListChanged().Remove(Engine::Bind<&TournamentHubViewModel::UpdateTournamentsList>(this));
  TournamentsList = {};
  _bar = nullptr;
}

void TournamentHubViewModel::UpdateTournamentsList() {
  const auto arena = The<ArenaTournamentFacade>();
  auto tournaments = arena->GetAllTournaments();
  std::ranges::stable_sort(tournaments, ArenaTournamentInfoComparer(*arena));
  IsLoading = false;
  IsEmpty = tournaments.empty();
  TournamentsList = std::move(tournaments);
  arena->MarkEventsAsSeen();
  UpdateTopBar();
}

void TournamentHubViewModel::UpdateTopBar() {
  std::vector<TopBarPreviewFacade::DynamicItem> costs;
  const auto arena = The<ArenaTournamentFacade>();
  for (const auto& tournament : arena->GetArenaTournamentListOrderedByPriority()) {
    const SubscriptionCost* cost = arena->GetSubscriptionCost(*tournament);
    const auto place = cost ? EnergyCounter(cost->ItemId) : TopBarPreviewFacade::DynamicItem();
    if (place.ItemId.empty()) continue;
    if (std::ranges::count(costs, place.ItemId, &TopBarPreviewFacade::DynamicItem::ItemId) == 0) costs.push_back(place);
    if (costs.size() == TopBarPreviewFacade::MAX_DYNAMIC_ITEMS) break;
  }
  _bar = The<TopBarPreviewFacade>()->Hold({ECurrencyType::Mask}, std::move(costs));
}

// ---- Commands

void TournamentHubViewModel::OnInfoButtonPressed() {
  Morvent::UIManager::Instance().ChangeState(ArenaStates::ARENA_TOURNAMENT_GENERAL_INFO);
}
void TournamentHubViewModel::OnArenaPassButtonPressed() { UIStateResolver::GoToStore(EStoreIdentifier::GenericStore4); }

}  // namespace Quib
