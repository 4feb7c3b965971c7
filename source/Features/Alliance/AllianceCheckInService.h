#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TAllianceCheckInEventAndState;
struct TAllianceCheckInEventState;
}  // namespace Client

// Events in which the members of an alliance check in each day, and are rewarded for it.
class AllianceCheckInService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using Events = std::vector<Client::TAllianceCheckInEventAndState>;
  using StateListener = Engine::Callback<void(const Client::TAllianceCheckInEventState&)>;
  using Done = Engine::Callback<void()>;
  void Initialize() override { Status = EStatus::Ready; }

  void GetCheckInEvents(Engine::Callback<void(const Events&)> found, Done failed);  // the events that have begun
  void GetCheckInEventState(const std::string& eventId, StateListener found, Done failed);
  void RequestClaimOrCheckIn(const std::string& eventId, StateListener done, Done failed);  // or both, if both are due
};

}  // namespace Quib
