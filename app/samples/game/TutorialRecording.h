#pragma once

#include "protocol/player_models.h"
#include "source/Features/Tutorial/TutorialModelsContent.h"

namespace Quib {

// What a player owns who begins: as all others, but for the lists in newcomer.json. It is what he wins in the steps that
// are recorded, so that the way to his real account changes nothing before his eyes.
Client::TListPlayerModelsResponse NewcomersItems();

// What these steps are answered with, out of ftue_replies.json. Until he has won something, he has that much less.
TutorialRequestData TutorialRecording(const TutorialModelsContent& content);

}  // namespace Quib
