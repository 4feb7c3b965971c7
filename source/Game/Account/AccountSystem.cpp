#include "source/Game/Account/AccountSystem.h"

namespace Quib {

std::string AccountSystem::Owner() const {
  if (_tutorialOwner) return *_tutorialOwner;
  Engine::NotBuilt("AccountSystem::Owner");
}

}  // namespace Quib
