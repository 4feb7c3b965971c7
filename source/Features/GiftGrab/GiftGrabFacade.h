#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Error.h"

namespace Quib {

class GIItemDropEntity;
class GIModel;
class GiftGrabConfig;
class GiftGrabStatus;
struct GiftGrabCardContext;
struct GiftGrabHit;
struct ServerError;

// The game of the hidden gifts.
class GiftGrabFacade : public Engine::Object {
 public:
  using Status = std::shared_ptr<GiftGrabStatus>;
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;
  using Entered = Engine::Callback<void(const Status&)>;
  using Failed = Engine::Callback<void(const ServerError*)>;  // null: no refusal, the line or the server has failed

  bool FeatureAccessDenied = false;  // by the server
  Engine::Event<const GiftGrabCardContext&> OnCardSelected;
  Engine::Event<const std::shared_ptr<GiftGrabConfig>&> OnGiftGrabConfigUpdated;
  Engine::Event<const Status&> OnGiftGrabPlayerStatusUpdated;  // null: he has no access
  Engine::Event<const GiftGrabHit&> OnGiftGrabHit;

  std::shared_ptr<GiftGrabConfig> CurrentConfig() const {  // null: not yet known
    Engine::NotBuilt("GiftGrabFacade::CurrentConfig");
  }
  Status CurrentStatus() const { Engine::NotBuilt("GiftGrabFacade::CurrentStatus"); }
  void TryToEnterGiftGrab(Entered /*entered*/, Failed /*failed*/) {  // asks the player first if it costs something
    Engine::NotBuilt("GiftGrabFacade::TryToEnterGiftGrab");
  }
  void RequestEnterGiftGrab(Entered /*entered*/, Failed /*failed*/) {
    Engine::NotBuilt("GiftGrabFacade::RequestEnterGiftGrab");
  }
  void OpenScene() { Engine::NotBuilt("GiftGrabFacade::OpenScene"); }
  void RequestCardHit(int32_t /*cardPosition*/, const std::string& /*instanceId*/,
                      Engine::Callback<void(const GiftGrabHit&)> /*hit*/, Failed /*failed*/) {
    Engine::NotBuilt("GiftGrabFacade::RequestCardHit");
  }
  void RequestExit(Engine::Callback<void(const Drops&)> /*ended*/, Failed /*failed*/) {
    Engine::NotBuilt("GiftGrabFacade::RequestExit");
  }
  void RequestRecoverFromBust(const std::string& /*instanceId*/, Engine::Callback<void()> /*recovered*/,
                              Failed /*failed*/) {
    Engine::NotBuilt("GiftGrabFacade::RequestRecoverFromBust");
  }
  void UpdatePlayAgainItem(Engine::Callback<void(const std::shared_ptr<GIModel>&, int32_t amount)> /*known*/,
                           Failed /*failed*/) {
    Engine::NotBuilt("GiftGrabFacade::UpdatePlayAgainItem");
  }
  void InvokeCardSelected(const GiftGrabCardContext& /*card*/) {
    Engine::NotBuilt("GiftGrabFacade::InvokeCardSelected");
  }
  void TryDisplayFirstLoginPopup() { Engine::NotBuilt("GiftGrabFacade::TryDisplayFirstLoginPopup"); }
  void RequestEvaluateGiftGrab(bool /*isFirstRequest*/) { Engine::NotBuilt("GiftGrabFacade::RequestEvaluateGiftGrab"); }

 protected:
  GiftGrabFacade() = default;
};

}  // namespace Quib
