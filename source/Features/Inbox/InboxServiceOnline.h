#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

class GIItemDropEntity;
struct InboxContainer;

// The calls of the player's mail.
class InboxServiceOnline : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;
  void Initialize() override { Status = EStatus::Ready; }

  bool IsFeatureAvailable = true;
  Engine::Event<const std::shared_ptr<InboxContainer>&> InboxUpdateEvent;

  void GetMessages(Engine::Callback<void(const std::shared_ptr<InboxContainer>&)> /*received*/,
                   FailureListener /*failed*/) {
    Engine::NotBuilt("InboxServiceOnline::GetMessages");
  }
  void ReadMessage(const std::string& /*messageId*/, Engine::Callback<void()> /*read*/, FailureListener /*failed*/) {
    Engine::NotBuilt("InboxServiceOnline::ReadMessage");
  }
  void ClaimMessage(const std::string& /*messageId*/, Engine::Callback<void(const Drops&)> /*claimed*/,
                    FailureListener /*failed*/) {
    Engine::NotBuilt("InboxServiceOnline::ClaimMessage");
  }
};

}  // namespace Quib
