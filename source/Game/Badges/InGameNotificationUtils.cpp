#include "source/Game/Badges/InGameNotificationUtils.h"

namespace Quib {

InGameNotificationUtils::Badge InGameNotificationUtils::Format(int32_t val, int32_t maxVal) {
  return Format(val, val > maxVal ? std::to_string(maxVal) + "+" : std::to_string(val));
}

InGameNotificationUtils::Badge InGameNotificationUtils::Format(int32_t val, const std::string& messageOnNotEmpty) {
  return val == 0 ? Badge() : Badge{messageOnNotEmpty};
}

std::string InGameNotificationUtils::FormatSingleValue(int32_t val, int32_t maxVal) {
  Badge badge = Format(val, maxVal);
  return badge.empty() ? "" : badge.front();
}

const InGameNotificationUtils::Badge& InGameNotificationUtils::FormatClaimable(int32_t value) {
  static const Badge ClaimableFormat{"v"}, none;
  return value >= 1 ? ClaimableFormat : none;
}

}  // namespace Quib
