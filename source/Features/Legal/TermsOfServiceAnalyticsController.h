#pragma once

namespace Quib {

// Tells analytics what the player does with the terms of service.
struct TermsOfServiceAnalyticsController {
  static void TrackShowTermsOfService();
  static void TrackAcceptTermsOfService();
};

}  // namespace Quib
