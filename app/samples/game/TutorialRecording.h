#pragma once

#include "protocol/player_models.h"
#include "source/Features/Tutorial/TutorialModelsContent.h"

namespace Quib {

// What a beginner owns: as all players, but for the lists in newcomer.json. They hold what the recorded steps will
// bring, so that nothing changes on the screen when the game passes on to the player's real account.
Client::TListPlayerModelsResponse NewcomersItems();

// The answers to these steps, out of ftue_replies.json. Until a step has brought a reward, the amounts are that much
// lower.
TutorialRequestData TutorialRecording(const TutorialModelsContent& content);

}  // namespace Quib
