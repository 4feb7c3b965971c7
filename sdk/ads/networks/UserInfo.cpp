#include "sdk/ads/networks/UserInfo.h"

#include "engine/core/Json.h"

namespace Kestrix::Ads {

std::string UserInfo::ToJsonString() const {
  if (DeviceToken.empty()) return UserId;
  return Engine::Json::Write(Engine::ValueMap{{"u", UserId}, {"d", DeviceToken}});
}

}  // namespace Kestrix::Ads
