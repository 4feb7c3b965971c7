#pragma once

#include <cstdint>
#include <string>

namespace Quib {

// How often the popup of an event has been shown on this device. The counts are deleted with the account.
struct InterstitialAppearancesCounter {
  static constexpr int32_t MAX_EVENT_APPEARANCES = 2;

  static int32_t GetAppearancesCount(const std::string& eventId);
  static bool ReachedAppearancesLimit(const std::string& eventId) {
    return GetAppearancesCount(eventId) >= MAX_EVENT_APPEARANCES;
  }
  static void AddAppearancesCount(const std::string& eventId);
};

}  // namespace Quib
