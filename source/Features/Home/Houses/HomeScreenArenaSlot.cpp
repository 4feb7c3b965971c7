#include "source/Features/Home/Houses/HomeScreenArenaSlot.h"

#include <algorithm>

#include "framework/UI/UIManager.h"
#include "source/Features/Arena/ArenaStates.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/Items/PlayerItem.h"

namespace Quib {

DESCRIBE(HomeScreenArenaSlot, BaseHomeScreenUnlockableSlot, PvpEventCategory, ArenaSubscriptionCosts);

EPlayerItemType HomeScreenArenaSlot::GetUnlockerType() const { return EPlayerItemType::ArenaUnlocker; }
PlayerFeatureType HomeScreenArenaSlot::GetFeatureType() const { return PlayerFeatureType::ArenaTournaments; }

void HomeScreenArenaSlot::OnSceneStart() {
  BaseHomeScreenUnlockableSlot::OnSceneStart();
  _arenaFacade = The<ArenaTournamentFacade>();
  const auto update = Engine::Bind<&HomeScreenArenaSlot::UpdateTournaments>(this);
  _arenaFacade->OnTournamentListChanged().Add(update);
  _arenaFacade->OnTournamentMarkAsSeen.Add(update);
  _arenaFacade->OnTournamentUpdated().Add(Engine::Bind<&HomeScreenArenaSlot::HandleTournament>(this));
  UpdateTournaments();
}

void HomeScreenArenaSlot::OnEnterHomeScreen() {
  BaseHomeScreenUnlockableSlot::OnEnterHomeScreen();
  UpdateTournaments();  // the player may be able to pay another price now
}

// ---- Its tournaments

EHomeScreenArenaEventState HomeScreenArenaSlot::GetEventState(const Tournaments& tournaments) {
  using enum EHomeScreenArenaEventState;
  if (tournaments.empty()) return NoEvent;
  const auto isSpecial = [](const auto& one) {
    return one->IsSpecial && one->EventState == ELiveOpsEventState::Started;
  };
  return std::ranges::any_of(tournaments, isSpecial) ? SpecialEvent : HasEvent;
}

void HomeScreenArenaSlot::UpdateTournaments() {
  const Tournaments tournaments = _arenaFacade->GetArenaTournamentListOrderedByPriority();
  PvpEventCategory = GetEventState(tournaments);
  UpdateNotificationBadge();

  static constexpr size_t MAX_SUBSCRIPTION_COST_ITEMS = 3;
  std::vector<std::string> costs;
  for (const auto& tournament : tournaments) {
    const SubscriptionCost* cost = IsUnlocked() ? _arenaFacade->GetSubscriptionCost(*tournament) : nullptr;
    if (cost) costs.push_back(cost->ItemId);
  }
  ArenaSubscriptionCosts = GameItemIconCount::FindDistinct(costs, MAX_SUBSCRIPTION_COST_ITEMS);
}

void HomeScreenArenaSlot::UpdateNotificationBadge() {
  SetSingleNotificationBadgeValue(IsUnlocked() && !_arenaFacade->AreAllEventsSeen(), true);
}

void HomeScreenArenaSlot::Open() {
  Morvent::UIManager::Instance().ChangeState(ArenaStates::ARENA_TOURNAMENT_HUB);
  _arenaFacade->MarkEventsAsSeen();
}

}  // namespace Quib
