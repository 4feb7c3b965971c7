#pragma once

#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Game/Screens/Tabs.h"

namespace Quib {

// The pages of the player's own alliance. An EAllianceInfoTab as context chooses the first one.
class AllianceInfoViewModel : public TabControllerViewModel {
 public:
  PropertyBinding<bool> ChatTabActive, MembersTabActive, ManageTabActive, EditButtonInteractable,
      HasPendingRequestsToJoin;
  PropertyBinding<std::string> OnlineMembersCount;

  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void ActivateTabs(int32_t tabId) override;
  Engine::Any GetContext(int32_t) override { return {}; }  // the pages get their data from the alliance facade

  void OnChatTabClicked() { ActivateTabs(int32_t(EAllianceInfoTab::Chat)); }
  void OnMembersTabClicked() { ActivateTabs(int32_t(EAllianceInfoTab::Members)); }
  void OnManageCharactersTabClicked() { ActivateTabs(int32_t(EAllianceInfoTab::Manage)); }
  void OnEditAllianceClicked();

 private:
  void ShowOnlineMembers(const std::set<std::string>& members);
  void ShowAlliance();
  void LoadJoinRequests();

  DESCRIBED(AllianceInfoViewModel)
};

}  // namespace Quib
