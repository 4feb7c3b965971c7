/*
 * Shows the requests to join the alliance next to its member count. It starts from the requests
 * passed in as context and asks the server only if there are none. Responses go to the facade as
 * well as to the list, and accepted members are reported back by the rows through
 * OnMemberAccepted.
 */
#include "source/Features/Alliance/Members/AllianceJoinRequestListViewModel.h"

#include "source/Common/Localization/Localized.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceJoinRequestListViewModel, ViewModel, Requests, MemberCount, PendingRequests, ShowNoRequestsMessage,
         ShowRequests, LoadingList, RefreshList);

void AllianceJoinRequestListViewModel::SetData(const Engine::Any& data) {
  const auto* requests = data.As<AllianceFacade::Requests>();
  // Other data clears the list, so requests from an earlier opening don't linger.
  _known = requests ? *requests : AllianceFacade::Requests();
}
void AllianceJoinRequestListViewModel::OnShow() {
  ViewModel::OnShow();
  const auto alliance = The<AllianceFacade>()->PlayerItemAlliance;
  ShowMembers(alliance ? int32_t(alliance->Players.size()) : 0);
  SetRequestsToJoin(_known);
  if (_known.empty()) RefreshList();  // there may be new requests
}
void AllianceJoinRequestListViewModel::OnHide() {
  // A response that arrives after hiding must no longer touch the list.
  _latestResponse.Forget();
  ViewModel::OnHide();
}

void AllianceJoinRequestListViewModel::SetRequestsToJoin(const AllianceFacade::Requests& requests) {
  Requests = requests;
  ShowRequests = !requests.empty();
  ShowNoRequestsMessage = requests.empty();
  PendingRequests = Localized("alliance_alliance_total_number_of_requests", int32_t(requests.size()));
}

void AllianceJoinRequestListViewModel::RefreshList() {
  // Both the list and the empty message are hidden during loading, since it isn't known yet which
  // one applies.
  ShowRequests = false;
  ShowNoRequestsMessage = false;
  const auto alliances = The<AllianceFacade>();
  // The callback owns the guard of LoadingList, so the flag is tied to the callback's lifetime and
  // needs no reset here.
  const auto handleResponse =
      _latestResponse.MakeCallback([this, alliances, wheel = GuardFlag(LoadingList)](const auto& requests) {
        alliances->UpdateRequestsToJoinList(requests);
        SetRequestsToJoin(requests);
      });
  // After a failure the empty message appears, unless requests have been shown in the meantime.
  alliances->RequestAllianceJoinRequestList(0, handleResponse,
                                            Engine::Bind(this, [this] { ShowNoRequestsMessage = !ShowRequests; }));
}

// Once the alliance is full, the requests are hidden.
void AllianceJoinRequestListViewModel::OnMemberAccepted(int32_t memberCount) {
  ShowMembers(memberCount);
  // With a maximum of 50, a count of 49 keeps the requests and 50 clears them.
  if (memberCount < The<AllianceFacade>()->GetMaxAllianceSize()) return;
  ShowRequests = false;
  Requests = AllianceFacade::Requests();
}

void AllianceJoinRequestListViewModel::ShowMembers(int32_t count) {
  MemberCount = Localized("alliance_alliance_number_of_members", count, The<AllianceFacade>()->GetMaxAllianceSize());
}

}  // namespace Quib
