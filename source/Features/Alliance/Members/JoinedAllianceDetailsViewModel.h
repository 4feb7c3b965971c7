#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Features/Alliance/Members/AllianceMemberSorting.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Game/Screens/Tabs.h"

namespace Quib {

struct AllianceUpdatedMessage;

// The page of the alliance's members, in the order that the player has chosen.
class JoinedAllianceDetailsViewModel : public TabElementViewModel {
 public:
  PropertyBinding<std::string> NumberOfPlayers;
  PropertyBinding<RecyclerContext> Players;
  PropertyBinding<std::vector<std::string>> SortingOptions;
  PropertyBinding<EAllianceMemberSorting> CurrentSortingOption;
  PropertyBinding<bool> ShowLastEventColumn;
  PropertyBinding<RawImageBindingSetup> LastEventIcon;
  PropertyBinding<bool> CanAcceptAllianceRequests, HasPendingRequestsToJoin;

  int32_t GetTabId() const override { return int32_t(EAllianceInfoTab::Members); }
  void OnTabSelected(const Engine::Any& context) override;
  void OnTabUnselected() override;

  void SetSortingOption(EAllianceMemberSorting sorting);
  Engine::Any GetCurrentSortingOption();  // the index of the chosen option
  void SetCurrentSortingOption(const Engine::Any& option);

  void OnRoleInfoClick();
  void OnRequestsClick();

 private:
  void Load();
  void HandleUpdated(const AllianceUpdatedMessage&) { Load(); }
  void ShowOnline(const std::set<std::string>& members);
  void ShowPlayers(ERecyclerListBehavior behavior);

  std::vector<std::shared_ptr<AlliancePlayer>> _players;
  DESCRIBED(JoinedAllianceDetailsViewModel)
};

}  // namespace Quib
