#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TItemDrop;
}
class GiftGrabConfig;
struct GiftGrabHit;
class GiftGrabStatus;
struct ServerError;

// The requests of the game of the hidden gifts. The server decides what each card holds.
class GiftGrabService : public IClientSubService {
 public:
  using Done = Engine::Callback<void()>;
  // The error is null if the request has failed, but not because the server refused it.
  using Failed = Engine::Callback<void(const ServerError*)>;
  using StatusListener = Engine::Callback<void(const std::shared_ptr<GiftGrabStatus>&)>;
  using Drops = std::vector<Client::TItemDrop>;

  using IClientSubService::IClientSubService;
  void Initialize() override { IClientSubService::Status = EStatus::Ready; }

  // Fails during a battle.
  void RequestConfig(Engine::Callback<void(const std::shared_ptr<GiftGrabConfig>&)> callback, Done failed,
                     bool isUnrestricted);
  // Failures aren't shown to the player.
  void RequestEvaluate(StatusListener callback, Failed failed, bool isUnrestricted);
  // For a player who is waiting: a failed request isn't retried.
  void RequestEvaluateOnce(StatusListener callback, Failed failed);
  void RequestEnter(StatusListener entered, int64_t nextResetTime, Failed failed);
  void RequestHitCard(int32_t cardPosition, const std::string& instanceId,
                      Engine::Callback<void(const GiftGrabHit&)> hit, Failed failed);
  void RequestExit(const std::string& instanceId, Engine::Callback<void(const Drops&)> ended, Failed failed);
  void RequestRecoverFromBust(const std::string& instanceId, Done recovered, Failed failed);

 private:
  void Evaluate(StatusListener callback, Failed failed, CallRules rules);
};

}  // namespace Quib
