#include "source/Features/AllianceWars/Overview/AllianceWarsOverviewMembersItemViewModel.h"

#include "framework/UI/StateEntry.h"
#include "framework/UI/UIManager.h"
#include "source/Features/AllianceWars/AllianceWarsStates.h"
#include "source/Features/AllianceWars/Overview/EAllianceOverviewTabs.h"
#include "source/Features/Profile/ProfileStates.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using Morvent::UIManager;
using Row = AllianceWarsOverviewMembersItemViewModel;

DESCRIBE(AllianceWarsOverviewMembersItemViewModel, WarPlayerRankingItemViewModel, SuccessfulDefenses, TotalAttempts,
         Rank, WarCoins, IsCurrentPlayer);
DESCRIBE(AllianceWarsMembersScrollableBinding, PooledScrollableBindingBase);

void Row::SetData(const Engine::Any& data) {
  const auto* player = data.As<WarPlayerRankingItemInfo>();
  if (!player) return;
  WarPlayerRankingItemViewModel::SetData(data);
  _playerId = player->Id;
  SuccessfulDefenses = player->SuccessfulDefenses;
  TotalAttempts = player->TotalAttempts;
  Rank = player->Position;
  WarCoins = player->WarCoins;
  IsCurrentPlayer = player->IsCurrentPlayer;
}

// ---- Closing the profile of a player or an alliance leads back to this page

static void OpenMembersPage() {
  UIManager::Instance().ChangeState(AllianceWarsStates::ALLIANCE_WARS_OVERVIEW,
                                    EAllianceOverviewTabs::MemberContribution);
}

void Row::OnPlayerNamePressed() {
  UIManager::Instance().ChangeState(ProfileStates::PLAYER_PROFILE,
                                    std::pair(_playerId, Engine::Callback<void()>(&OpenMembersPage)));
}

void Row::OnAllianceFlagPressed() {
  WarPlayerRankingItemViewModel::OnAllianceFlagPressed();
  UIManager::Instance().OnAfterViewStateChange.Remove(Engine::Bind<&Row::HandleState>(this));
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&Row::HandleState>(this));
}

// Returns to this page if the alliance's profile was closed, but not if the player has gone on to another screen.
void Row::HandleState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any&) {
  if (layer != UILayerConstants::LAYER_ONE || previous != UIStateConstants::ALLIANCE_PROFILE_POPUP) return;
  UIManager::Instance().OnAfterViewStateChange.Remove(Engine::Bind<&Row::HandleState>(this));
  if (next == Morvent::StateEntry::EmptyStateName) OpenMembersPage();
}

}  // namespace Quib
