#pragma once

#include <string>

namespace Kestrix::Ads {

// What networks know the player by.
struct UserInfo {
  std::string UserId, DeviceToken;
  std::string ToJsonString() const;  // {"u": …, "d": …}; without a token the id alone
};

}  // namespace Kestrix::Ads
