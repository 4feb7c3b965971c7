#pragma once

#include "engine/core/Error.h"

namespace Quib {

// What the player has got by mail.
class InboxFacade : public Engine::Object {
 public:
  bool IsFeatureAvailable() const { Engine::NotBuilt("InboxFacade::IsFeatureAvailable"); }

 protected:
  InboxFacade() = default;
};

}  // namespace Quib
