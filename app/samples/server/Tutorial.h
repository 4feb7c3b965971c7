#pragma once

#include "app/samples/server/Endpoint.h"

namespace Quib::Samples {

// Turns the player into one who has never played. To be called before the login:
// Server.RunAsPlayer(&Samples::BecomeNewcomer);
void BecomeNewcomer(ServerCall& call);
void CompleteTutorial(ServerCall& call);

}  // namespace Quib::Samples
