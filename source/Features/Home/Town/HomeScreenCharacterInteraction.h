#pragma once

#include "engine/scene/Component.h"
#include "source/Features/Home/Town/IInteractable.h"

namespace Quib {

// Opens a character's screen when the player taps the character in the town.
class HomeScreenCharacterInteraction : public Engine::Component, public IInteractable {
 public:
  std::string Id;  // in the catalogue

  void NotifyFocus() override {}
  void NotifyLostFocus() override {}
  void NotifyClick() override;
  DESCRIBED(HomeScreenCharacterInteraction)
};

}  // namespace Quib
