#pragma once

#include <optional>
#include <string>

#include "engine/core/Object.h"

namespace Kestrix::Ads {

// Limits the analytics: only a share of all sessions sends every ad event, the others only the mandatory ones.
class AdsEventsSamplingService : public Engine::Object {
 public:
  bool ShouldSendEvent(const std::string& eventName);  // "sys.ad_loaded"
  bool IsSamplingEnabled();                            // true if this session sends all events

 private:
  std::optional<bool> _isSamplingEnabled;  // drawn on first use
};

}  // namespace Kestrix::Ads
