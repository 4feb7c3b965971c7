#pragma once

#include <map>
#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Error.h"

namespace Quib {

namespace Client {
class ParsedServiceResponse;
}

// Videos that the player watches for a reward.
class AdvertisementFacade : public Engine::Object {
 public:
  void GetVideoReward(const std::map<std::string, std::string>& /*adsExtraInfo*/,
                      Engine::Callback<void(const Client::ParsedServiceResponse&)> /*claimed*/,
                      Engine::Callback<void()> /*failed*/) {
    Engine::NotBuilt("AdvertisementFacade::GetVideoReward");
  }

 protected:
  AdvertisementFacade() = default;
};

}  // namespace Quib
