#pragma once

#include "source/Common/Util/LatestResponse.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Alliance/AllianceFacade.h"

namespace Quib {

// The players who want to join the player's alliance.
class AllianceJoinRequestListViewModel : public ViewModel {
 public:
  PropertyBinding<AllianceFacade::Requests> Requests;
  PropertyBinding<std::string> MemberCount, PendingRequests;
  PropertyBinding<bool> ShowNoRequestsMessage, ShowRequests, LoadingList;

  void SetData(const Engine::Any& data) override;  // the requests that are known already
  void OnShow() override;
  void OnHide() override;
  void RefreshList();
  void OnMemberAccepted(int32_t memberCount);

 private:
  void SetRequestsToJoin(const AllianceFacade::Requests& requests);
  void ShowMembers(int32_t count);

  AllianceFacade::Requests _known;
  LatestResponse _latestResponse;
  DESCRIBED(AllianceJoinRequestListViewModel)
};

}  // namespace Quib
