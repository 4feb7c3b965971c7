#include "source/Game/Account/AccountSystem.h"

namespace Quib {

std::string AccountSystem::Owner() const {
  if (_tutorialOwner) return *_tutorialOwner;
  Engine::NotBuilt("AccountSystem::Owner");
}

EAccountState AccountSystem::State() const { Engine::NotBuilt("AccountSystem::State"); }

void AccountSystem::Login() { Engine::NotBuilt("AccountSystem::Login"); }

void AccountSystem::RefreshToken() { Engine::NotBuilt("AccountSystem::RefreshToken"); }

}  // namespace Quib
