#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Error.h"

namespace Quib {

// What the player has got by mail.
class InboxFacade : public Engine::Object {
 public:
  virtual int32_t GetUnreadOrClaimableMessagesCount() const {
    Engine::NotBuilt("InboxFacade::GetUnreadOrClaimableMessagesCount");
  }
  Engine::Event<> OnInboxUpdate, OnMessageExpired;
  bool IsFeatureAvailable() const { Engine::NotBuilt("InboxFacade::IsFeatureAvailable"); }

 protected:
  InboxFacade() = default;
};

}  // namespace Quib
