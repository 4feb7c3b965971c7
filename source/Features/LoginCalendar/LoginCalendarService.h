#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

struct LoginCalendarInfo;

// The calendars that reward a player for coming back, as the server tells them.
class LoginCalendarService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  std::vector<std::shared_ptr<LoginCalendarInfo>> GetCalendars() const {
    Engine::NotBuilt("LoginCalendarService::GetCalendars");
  }
  bool HasCalendarsWithClaimableRewards() const {
    Engine::NotBuilt("LoginCalendarService::HasCalendarsWithClaimableRewards");
  }
};

}  // namespace Quib
