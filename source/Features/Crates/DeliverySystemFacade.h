#pragma once

#include "engine/core/Error.h"

namespace Quib {

class PlayerItemCrate;

// The places where new crates arrive.
class DeliverySystemFacade : public Engine::Object {
 public:
  bool FromDelivery(const PlayerItemCrate& /*crate*/) const {  // it lies in one of them
    Engine::NotBuilt("DeliverySystemFacade::FromDelivery");
  }
  bool HasCrateAvailable() const {  // one waits to be taken
    Engine::NotBuilt("DeliverySystemFacade::HasCrateAvailable");
  }

 protected:
  DeliverySystemFacade() = default;
};

}  // namespace Quib
