#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Stands where clips call for sounds that are not to be heard.
class MuteSoundEventDispatcher : public Engine::Component {
 public:
  virtual void PlaySound2D(const std::string& groupName);
  DESCRIBED(MuteSoundEventDispatcher)
};

}  // namespace Quib
