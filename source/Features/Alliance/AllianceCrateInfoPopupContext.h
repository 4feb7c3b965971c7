#pragma once

#include <memory>

#include "engine/core/Callback.h"

namespace Quib {

class PlayerItemAllianceEvent;

struct AllianceCrateInfoPopupContext {
  std::shared_ptr<PlayerItemAllianceEvent> PlayerItem;
  Engine::Callback<void()> ClaimCallback;
};

}  // namespace Quib
