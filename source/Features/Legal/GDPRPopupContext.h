#pragma once

#include "engine/core/Callback.h"

namespace Quib {

// What the question for consent leads to.
struct GDPRPopupContext {
  Engine::Callback<void()> AcceptCallback, DenyCallback;
};

}  // namespace Quib
