#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Ignores the sounds that animation clips request.
class MuteSoundEventDispatcher : public Engine::Component {
 public:
  virtual void PlaySound2D(const std::string& groupName);
  DESCRIBED(MuteSoundEventDispatcher)
};

}  // namespace Quib
