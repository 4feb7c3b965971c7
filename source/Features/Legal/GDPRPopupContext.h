#pragma once

#include "engine/core/Callback.h"

namespace Quib {

// What happens after the player's choice in the popup that asks for consent.
struct GDPRPopupContext {
  Engine::Callback<void()> AcceptCallback, DenyCallback;
};

}  // namespace Quib
