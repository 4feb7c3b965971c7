#pragma once

#include "app/samples/server/Answer.h"

namespace Quib::Samples {

// He has never played. Before he logs in: Server.Act(&Samples::BecomeNewcomer);
void BecomeNewcomer(Visit& visit);
void CompleteTutorial(Visit& visit);

}  // namespace Quib::Samples
