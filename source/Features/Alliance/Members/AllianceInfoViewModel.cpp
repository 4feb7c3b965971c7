/*
 * Runs the tabbed screen of the player's own alliance. While it is shown, it listens to the chat
 * for who is online and to the alliance facade for changed data, and derives its counters, the
 * edit button and the request marker from them. OnShow also fetches the join requests if the
 * player may handle them; the result goes into the facade, not into this view model.
 */
#include "source/Features/Alliance/Members/AllianceInfoViewModel.h"

#include "source/Features/Alliance/ChatFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceInfoViewModel, TabControllerViewModel, ChatTabActive, MembersTabActive, ManageTabActive,
         EditButtonInteractable, HasPendingRequestsToJoin, OnlineMembersCount, OnChatTabClicked, OnMembersTabClicked,
         OnManageCharactersTabClicked, OnEditAllianceClicked);

void AllianceInfoViewModel::SetData(const Engine::Any& data) {
  const auto* tab = data.As<EAllianceInfoTab>();
  // Other data leaves the start tab as it was, so opening without a tab isn't an error.
  if (tab) startTabId = int32_t(*tab);
}

void AllianceInfoViewModel::OnShow() {
  The<ChatFacade>()->OnMemberConnectionChange().Add(Engine::Bind<&AllianceInfoViewModel::ShowOnlineMembers>(this));
  The<AllianceFacade>()->OnAllianceDataRefreshed.Add(Engine::Bind<&AllianceInfoViewModel::ShowAlliance>(this));
  // The base class opens the start tab here, so startTabId may be reset only afterwards.
  TabControllerViewModel::OnShow();
  startTabId = -1;  // the chosen tab is only for this opening
  // The events report later changes only, so the current state is drawn once by hand.
  ShowOnlineMembers(The<ChatFacade>()->OnlineMembers());
  ShowAlliance();
  LoadJoinRequests();
}
void AllianceInfoViewModel::OnHide() {
  TabControllerViewModel::OnHide();
  // Each Remove must bind the same method as its Add in OnShow, or the handler would stay
  // registered on a hidden screen.
  The<ChatFacade>()->OnMemberConnectionChange().Remove(Engine::Bind<&AllianceInfoViewModel::ShowOnlineMembers>(this));
  The<AllianceFacade>()->OnAllianceDataRefreshed.Remove(Engine::Bind<&AllianceInfoViewModel::ShowAlliance>(this));
}

void AllianceInfoViewModel::ActivateTabs(int32_t tabId) {
  ChatTabActive = EAllianceInfoTab(tabId) == EAllianceInfoTab::Chat;
  MembersTabActive = EAllianceInfoTab(tabId) == EAllianceInfoTab::Members;
  ManageTabActive = EAllianceInfoTab(tabId) == EAllianceInfoTab::Manage;
  TabControllerViewModel::ActivateTabs(tabId);
}

void AllianceInfoViewModel::ShowOnlineMembers(const std::set<std::string>& members) {
  OnlineMembersCount = std::to_string(members.size());
}
void AllianceInfoViewModel::ShowAlliance() {
  const auto alliances = The<AllianceFacade>();
  EditButtonInteractable = alliances->CanEditAllianceDetails();
  // Ordinary members don't get the marker even if the facade knows of open requests.
  HasPendingRequestsToJoin = alliances->IsOfficerOrHigherRole() && alliances->HasOpenRequestsToJoin();
}
void AllianceInfoViewModel::OnEditAllianceClicked() { The<AllianceFacade>()->OpenEditAllianceUI(); }

// An open alliance gets requests only from players whom it has kicked, so without such players nothing is requested.
void AllianceInfoViewModel::LoadJoinRequests() {
  const auto alliances = The<AllianceFacade>();
  const auto own = alliances->PlayerItemAlliance;
  if (!alliances->IsOfficerOrHigherRole()) return;
  if (own->Policy == EAlliancePolicy::Open && own->BannedPlayerIds.empty()) return;
  // Bound to the facade, so that the list is updated even if this screen has gone by the time of
  // the response.
  alliances->RequestAllianceJoinRequestList(
      0,
      Engine::Bind(&*alliances, [alliances](const auto& requests) { alliances->UpdateRequestsToJoinList(requests); }),
      {});
}

}  // namespace Quib
