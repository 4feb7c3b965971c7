#include "source/Features/Alliance/AllianceCheckInService.h"

#include "protocol/alliance_check_in.h"
#include "protocol/endpoints/alliance.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeService.h"

namespace Quib {

static const ClientServices::Entry<AllianceCheckInService> _entry(47);
static const CallRules _rules{
    .Group = EServiceErrorGroup::AllianceCheckIn, .Priority = RequestQueue::High, .ShouldReportFirst = true};

void AllianceCheckInService::GetCheckInEvents(Engine::Callback<void(const Events&)> found, Done failed) {
  Call<Client::AllianceCheckInListEventAndState>(
      Client::TListAllianceCheckInEventAndStateRequest(), _rules,
      Engine::Bind(this,
                   [this, found = std::move(found)](const Client::TListAllianceCheckInEventAndState& response) {
                     const int64_t now = _parent.Get<GlobalTimeService>()->ServerTime();
                     Events events = response.Events;
                     std::erase_if(events, [now](const auto& event) { return event.EventConfig->StartDate > now; });
                     found(events);
                   }),
      std::move(failed));
}

void AllianceCheckInService::GetCheckInEventState(const std::string& eventId, StateListener found, Done failed) {
  Client::TAllianceCheckInEventStateRequest request;
  request.EventId = eventId;
  Call<Client::AllianceCheckInListEventState>(request, _rules, std::move(found), std::move(failed));
}

void AllianceCheckInService::RequestClaimOrCheckIn(const std::string& eventId, StateListener done, Done failed) {
  Client::TAllianceCheckInClaimAndCheckInRequest request;
  request.EventId = eventId;
  CallRules rules = _rules;
  rules.AfterLostResponse = CallRules::ReloadThenFail;
  Call<Client::AllianceCheckInClaimAndCheckIn>(
      request, rules,
      [done = std::move(done)](const Client::TAllianceCheckInClaimAndCheckIn& response) { done(response.State); },
      std::move(failed));
}

}  // namespace Quib
