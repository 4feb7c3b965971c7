#pragma once

#include "source/Game/Account/StateMachine.h"

namespace Quib::Account {

// From nothing to a player who is logged in: by the token of his last login, by his stored login, by his account with
// the platform, or as a new player.
Engine::Owned<StateMachine> MakeLoginMachine();

}  // namespace Quib::Account
