#include "source/Features/Arena/Lobby/ArenaTournamentItemViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Arena/ArenaInfoPopupContext.h"
#include "source/Features/Arena/ArenaStates.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Store/EnergyOffer.h"
#include "source/Features/Store/StoreMessages.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGameEnergy.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ArenaTournamentItemViewModel, BaseArenaTournamentViewModel, CardState, IsUnlocked, IsSpecialEvent, Title,
         Description, LayoutWidth, ShowTimer, Timer, TimerLabel, IsSubscriptionFree, CostIsMaterial, IsCostIconLoaded,
         InscriptionCost, SubscriptionCostColor, CostIcon, SegmentBarTitle, OnGoingDescription, IsSearchingOpponents,
         OnGoPressed, OnClaimPressed, OnStartPressed, OnEntryRequirementsPressed, OnInfoButtonPressed, _normalCardWidth,
         _specialCardWidth, _costColorRequirementMet, _costColorRequirementMetInPreview, _costColorRequirementNotMet);

using State = ETournamentState;

// ---- Showing and hiding

void ArenaTournamentItemViewModel::Initialize() { ListenWhileShown<&ArenaTournamentItemViewModel::HandleStore>(this); }

void ArenaTournamentItemViewModel::OnShow() {
  BaseArenaTournamentViewModel::OnShow();
  The<ArenaTournamentFacade>()->OnTournamentUpdated().Add(
      Engine::Bind<&ArenaTournamentItemViewModel::OnTournamentUpdated>(this));
  // The rewards depend on the player's league, which may not be known yet.
  The<LeaderboardFacade>()->LeaderboardReadyCallback.Add(Engine::Bind<&ArenaTournamentItemViewModel::UpdateView>(this));
  UpdateView();
}

void ArenaTournamentItemViewModel::OnHide() {
  BaseArenaTournamentViewModel::OnHide();
  The<ArenaTournamentFacade>()->OnTournamentUpdated().Remove(
      Engine::Bind<&ArenaTournamentItemViewModel::OnTournamentUpdated>(this));
  The<LeaderboardFacade>()->LeaderboardReadyCallback.Remove(
      Engine::Bind<&ArenaTournamentItemViewModel::UpdateView>(this));
  _clock.Clear();
  _newestCostIcon.Forget();
  AssetHandleHelper::Clear(_costIcon->AssetHandle);
}

void ArenaTournamentItemViewModel::OnTournamentUpdated(const std::shared_ptr<ArenaTournamentInfo>& tournament,
                                                       ETournamentUpdateType) {
  if (_tournament && tournament->Id == _tournament->Id) UpdateView();
}

// ---- What the card shows

void ArenaTournamentItemViewModel::UpdateView() {
  if (!_tournament) return;
  UpdateTournamentState();
  const bool isOpen = _tournamentState != State::Preview;
  CardState = _tournamentState;
  IsUnlocked = isOpen;
  Title = Localized(_tournament->TitleLocKey());
  Description = Localized(_tournament->DescriptionLocKey());
  CountBattles();
  IsSpecialEvent = _tournament->IsSpecial;
  LayoutWidth = _tournament->IsSpecial ? _specialCardWidth : _normalCardWidth;
  SetupSpecificViewState();
  LoadArt();
  SetupTimer();
  LoadLeague(Engine::Bind(this, [this, isOpen] { LoadRewards(1, isOpen); }));
}

void ArenaTournamentItemViewModel::SetupSpecificViewState() {
  switch (_tournamentState) {
    case State::BattlesReady:
    case State::WaitingForBattleReady:
    case State::Claimable:
    case State::Claimed:
    case State::BattlesDone:
      return ShowBattles();
    case State::Preview:
    case State::StartElegible:
      return ShowCost();
    default:
      return;
  }
}

void ArenaTournamentItemViewModel::ShowBattles() {
  SegmentBarTitle = Localized("arena_hub_card_segment_bar_title", BattlesDone.Value(), BattlesCount.Value());
  IsSearchingOpponents = _tournamentState == State::WaitingForBattleReady;
  if (IsSearchingOpponents) {
    OnGoingDescription = Localized("arena_hub_card_searching_opponents", _tournament->BattleInfo->PlayersParticipating,
                                   _tournament->PoolSize);
  } else {
    OnGoingDescription =
        Localized(_tournamentState == State::Claimable      ? "arena_hub_card_claimable_description"
                  : _tournamentState == State::Claimed      ? "arena_hub_card_claimed_description"
                  : _tournament->IsPlayerElegibleToBattle() ? "arena_hub_card_on_going_description"
                                                            : "arena_hub_card_battles_done_description");
  }
}

void ArenaTournamentItemViewModel::ShowCost() {
  const SubscriptionCost* cost = The<ArenaTournamentFacade>()->GetSubscriptionCost(*_tournament);
  IsSubscriptionFree = cost == nullptr;
  if (!cost) return;
  const int32_t owned = The<InventoryFacade>()->GetItemQuantity(cost->ItemId);
  InscriptionCost = StringUtils::ToUnitPresentation(std::to_string(owned), 5) + "/" + std::to_string(cost->Quantity);
  SubscriptionCostColor = owned < cost->Quantity               ? _costColorRequirementNotMet
                          : _tournamentState == State::Preview ? _costColorRequirementMetInPreview
                                                               : _costColorRequirementMet;
  const auto item = The<GameItemFacade>()->GetGameItemById<GIBaseItem>(cost->ItemId);
  CostIsMaterial = item && item->Type() == GameItemType::Material;
  IsCostIconLoaded = false;
  The<AssetFacade>()->LoadIcon(_costIcon, item, _newestCostIcon.MakeCallback([this](const AssetHandleRef& icon) {
    CostIcon = AssetFacade::GetSpriteFromAssetHandle(icon);
    IsCostIconLoaded = CostIcon.Value() != nullptr;
  }));
}

void ArenaTournamentItemViewModel::SetupTimer() {
  const float left = _tournament->GetRemainingSecondsToChangeState(The<GlobalTimeFacade>()->ServerTime());
  ShowTimer = ArenaTournamentFacade::IsInTimeLimitToShowTimer(left) &&
              _tournamentState != State::WaitingForBattleReady && _tournamentState != State::Claimable &&
              _tournamentState != State::Claimed;
  if (!ShowTimer) return _clock.Clear();
  TimerLabel = Localized(_tournamentState == State::Preview       ? "arena_hub_card_timer_starts_in"
                         : _tournamentState == State::BattlesDone ? "arena_hub_card_timer_arena_ends_in"
                                                                  : "arena_hub_card_timer_ends_in");
  _clock.Set(_tournament->GetNextStateTime());
}

// ---- Commands

void ArenaTournamentItemViewModel::OnGoPressed() {
  Morvent::UIManager::Instance().ChangeState(ArenaStates::ARENA_TOURNAMENT_LOBBY, _tournament);
}

void ArenaTournamentItemViewModel::OnStartPressed() {
  const auto arena = The<ArenaTournamentFacade>();
  const SubscriptionCost* cost = arena->GetSubscriptionCost(*_tournament);
  if (!cost || The<InventoryFacade>()->GetItemQuantity(cost->ItemId) >= cost->Quantity) {
    arena->StartDefendersSetup(_tournament);
  } else if (The<GameItemFacade>()->GetGameItemById<GIGameEnergy>(cost->ItemId)) {
    OfferEnergy(cost->ItemId);
  } else {
    OfferMissing(cost->ItemId, cost->Quantity);
  }
}

void ArenaTournamentItemViewModel::OnEntryRequirementsPressed() {
  OpenArenaInfoPopup(EArenaInfoPopupTab::Requirements);
}
void ArenaTournamentItemViewModel::OnInfoButtonPressed() {
  OpenArenaInfoPopup(The<ArenaTournamentFacade>()->GetTotemTargetTabForTournament(*_tournament));
}

}  // namespace Quib
