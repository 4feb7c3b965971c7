#pragma once

#include "app/samples/server/Answer.h"

namespace Quib::Samples {

// Turns the player into one who has never played. To be called before the login: Server.Act(&Samples::BecomeNewcomer);
void BecomeNewcomer(Visit& visit);
void CompleteTutorial(Visit& visit);

}  // namespace Quib::Samples
