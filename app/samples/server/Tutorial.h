#pragma once

#include "app/samples/server/Answer.h"

namespace Quib::Samples {

// Makes the player one who has never played. Before the login: Server.Act(&Samples::BecomeNewcomer);
void BecomeNewcomer(Visit& visit);
void CompleteTutorial(Visit& visit);

}  // namespace Quib::Samples
