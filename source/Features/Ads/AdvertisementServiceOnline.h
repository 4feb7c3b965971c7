#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TClaimAdRewardsResponse;
}

// Claims what a watched video brings.
class AdvertisementServiceOnline : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  void Initialize() override { Status = EStatus::Ready; }
  void GetVideoReward(const std::map<std::string, std::string>& /*extras*/,
                      AnswerListener<Client::TClaimAdRewardsResponse> /*claimed*/,
                      Engine::Callback<void()> /*failed*/) {
    Engine::NotBuilt("AdvertisementServiceOnline::GetVideoReward");
  }
};

}  // namespace Quib
