#pragma once

#include <memory>

#include "engine/core/Callback.h"

namespace Quib {

class PlayerItemAllianceEvent;

// What the popup about an alliance's crate is opened with.
struct AllianceCrateInfoPopupContext {
  std::shared_ptr<PlayerItemAllianceEvent> PlayerItem;
  Engine::Callback<void()> ClaimCallback;
};

}  // namespace Quib
