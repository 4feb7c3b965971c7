#pragma once

#include "source/Game/Account/StateMachine.h"

namespace Quib::Account {

// The steps of a login: by the token of the last one, by the stored login, by the player's account with the platform,
// or as a new player.
Engine::Owned<StateMachine> MakeLoginMachine();

}  // namespace Quib::Account
