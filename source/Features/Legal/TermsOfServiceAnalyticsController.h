#pragma once

namespace Quib {

// Reports to analytics what the player does with the terms of service.
struct TermsOfServiceAnalyticsController {
  static void TrackShowTermsOfService();
  static void TrackAcceptTermsOfService();
};

}  // namespace Quib
