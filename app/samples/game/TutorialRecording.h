#pragma once

#include "protocol/player_models.h"
#include "source/Features/Tutorial/TutorialModelsContent.h"

namespace Quib {

// Returns what a new player owns: the same as all players, except for the lists in newcomer.json. Those already contain
// what the recorded steps will give, so that nothing changes on the screen when the game switches to the player's real
// account.
Client::TListPlayerModelsResponse NewcomersItems();

// Returns the responses to these steps, read from ftue_replies.json. The amounts are reduced by each reward that no
// step has given yet.
TutorialRequestData TutorialRecording(const TutorialModelsContent& content);

}  // namespace Quib
