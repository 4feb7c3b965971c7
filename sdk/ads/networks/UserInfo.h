#pragma once

#include <string>

namespace Kestrix::Ads {

// Identifies the player to the networks.
struct UserInfo {
  std::string UserId, DeviceToken;
  std::string ToJsonString() const;  // {"u": …, "d": …}; without a token the id alone
};

}  // namespace Kestrix::Ads
