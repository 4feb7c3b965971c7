#pragma once

#include <string>

#include "engine/core/Error.h"

namespace Quib {

// The calendars that reward a player for coming back.
class LoginCalendarFacade : public Engine::Object {
 public:
  // Takes the place of those that wait; "": whichever is there.
  void ClearAndEnqueueLoginCalendarCommand(const std::string& /*eventId*/) {
    Engine::NotBuilt("LoginCalendarFacade::ClearAndEnqueueLoginCalendarCommand");
  }

 protected:
  LoginCalendarFacade() = default;
};

}  // namespace Quib
