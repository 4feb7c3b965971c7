#pragma once

#include <optional>
#include <string>

#include "engine/core/Object.h"

namespace Kestrix::Ads {

// Only a share of all sessions tells each event of the ads; the others tell what is mandatory.
class AdsEventsSamplingService : public Engine::Object {
 public:
  bool ShouldSendEvent(const std::string& eventName);  // "sys.ad_loaded"
  bool IsSamplingEnabled();                            // whether this session is one of the share

 private:
  std::optional<bool> _isSamplingEnabled;  // drawn when it is first asked for
};

}  // namespace Kestrix::Ads
