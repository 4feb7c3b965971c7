#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TItemDrop;
}
class GiftGrabConfig;
class GiftGrabStatus;
struct GiftGrabHit;
struct ServerError;

// The calls of the game of the hidden gifts.
class GiftGrabService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using Done = Engine::Callback<void()>;
  using Failed = Engine::Callback<void(const ServerError&)>;
  using StatusListener = Engine::Callback<void(const std::shared_ptr<GiftGrabStatus>&)>;
  void Initialize() override { IClientSubService::Status = EStatus::Ready; }

  void RequestConfig(Engine::Callback<void(const std::shared_ptr<GiftGrabConfig>&)> /*known*/, Done /*failed*/,
                     bool /*isUnrestricted*/) {
    Engine::NotBuilt("GiftGrabService::RequestConfig");
  }
  void RequestEvaluate(StatusListener /*known*/, Failed /*failed*/, bool /*isUnrestricted*/) {
    Engine::NotBuilt("GiftGrabService::RequestEvaluate");
  }
  void RequestEnter(StatusListener /*entered*/, int64_t /*nextResetTime*/, Failed /*failed*/) {
    Engine::NotBuilt("GiftGrabService::RequestEnter");
  }
  void RequestHitCard(int32_t /*cardPosition*/, const std::string& /*instanceId*/,
                      Engine::Callback<void(const GiftGrabHit&)> /*hit*/, Failed /*failed*/) {
    Engine::NotBuilt("GiftGrabService::RequestHitCard");
  }
  void RequestExit(const std::string& /*instanceId*/,
                   Engine::Callback<void(const std::vector<Client::TItemDrop>&)> /*ended*/, Failed /*failed*/) {
    Engine::NotBuilt("GiftGrabService::RequestExit");
  }
  void RequestRecoverFromBust(const std::string& /*instanceId*/, Done /*recovered*/, Failed /*failed*/) {
    Engine::NotBuilt("GiftGrabService::RequestRecoverFromBust");
  }
};

}  // namespace Quib
