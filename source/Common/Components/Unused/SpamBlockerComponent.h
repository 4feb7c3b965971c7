#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Switches a component off for the moment in which taps don't count.
class SpamBlockerComponent : public Engine::Component {
 public:
  void HandleCreation() override;
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  void OnBlockingChanged(bool isBlocking);

  Engine::Ref<Engine::Component> _componentToBlock;
  bool _alwaysCheck = false;  // while this component is inactive, too
  DESCRIBED(SpamBlockerComponent)
};

}  // namespace Quib
