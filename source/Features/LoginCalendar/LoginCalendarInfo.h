#pragma once

#include <string>

namespace Quib {

// A calendar, and how far the player has come in it.
struct LoginCalendarInfo {
  std::string EventId;
};

}  // namespace Quib
