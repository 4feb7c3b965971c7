#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Error.h"

namespace Quib {

class GIItemDropEntity;
class InboxItem;
struct InboxContainer;

// What the player has got by mail.
class InboxFacade : public Engine::Object {
 public:
  using Item = std::shared_ptr<InboxItem>;
  using Container = std::shared_ptr<InboxContainer>;
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;

  Engine::Event<> OnInboxUpdate, OnMessageExpired;
  Engine::Event<const Item&> OnSelectedMessage, OnReadMessage, OnClaimedMessage;

  bool IsFeatureAvailable() const { Engine::NotBuilt("InboxFacade::IsFeatureAvailable"); }
  void GetMessages(Engine::Callback<void(const Container&)> /*received*/) {
    Engine::NotBuilt("InboxFacade::GetMessages");
  }
  void SendLastContainer(const Engine::Callback<void(const Container&)>& /*receiver*/) const {
    Engine::NotBuilt("InboxFacade::SendLastContainer");
  }
  void ForceUpdate() { Engine::NotBuilt("InboxFacade::ForceUpdate"); }
  void SelectMessage(const Item& /*item*/) { Engine::NotBuilt("InboxFacade::SelectMessage"); }
  Item GetSelectedMessage() const { Engine::NotBuilt("InboxFacade::GetSelectedMessage"); }
  void ReadMessage(const Item& /*item*/, Engine::Callback<void()> /*read*/) {
    Engine::NotBuilt("InboxFacade::ReadMessage");
  }
  void Claim(const Item& /*item*/, Engine::Callback<void(const Drops&)> /*claimed*/,
             Engine::Callback<void()> /*failed*/) {
    Engine::NotBuilt("InboxFacade::Claim");
  }
  virtual int32_t GetUnreadOrClaimableMessagesCount() const {
    Engine::NotBuilt("InboxFacade::GetUnreadOrClaimableMessagesCount");
  }
  bool HasClaimableMessages() const { Engine::NotBuilt("InboxFacade::HasClaimableMessages"); }
  std::vector<Item> GetInboxAllianceInvites() const { Engine::NotBuilt("InboxFacade::GetInboxAllianceInvites"); }
  float GetLastRefreshTimeDistance() const {  // seconds
    Engine::NotBuilt("InboxFacade::GetLastRefreshTimeDistance");
  }
  int32_t GetSecsToNextExpiration() const {  // -1: none expires
    Engine::NotBuilt("InboxFacade::GetSecsToNextExpiration");
  }
  void CheckExpiredMessages() { Engine::NotBuilt("InboxFacade::CheckExpiredMessages"); }
  bool CanExpire(const InboxItem& /*item*/) const { Engine::NotBuilt("InboxFacade::CanExpire"); }
  void SetExpiredStatus(const Item& /*item*/) { Engine::NotBuilt("InboxFacade::SetExpiredStatus"); }

 protected:
  InboxFacade() = default;
};

}  // namespace Quib
