#pragma once

#include "app/samples/server/Answer.h"

namespace Quib::Client {
struct TListPlayerModelsResponse;
}

namespace Quib::Samples {

// Which wheels the player is offered now: those of the seasons take turns, each for an hour.
void TellWheels(Visit& visit, Client::TListPlayerModelsResponse& told);

}  // namespace Quib::Samples
