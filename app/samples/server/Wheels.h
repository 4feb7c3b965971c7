#pragma once

#include "app/samples/server/Answer.h"

namespace Quib::Client {
struct TListPlayerModelsResponse;
struct TOpenGachaRecipeRequest;
struct TOpenMultiGachaRecipeResponse;
}  // namespace Quib::Client

namespace Quib::Samples {

// Fills in the wheels that the player is offered now. Seasonal wheels take turns, each for an hour.
void TellWheels(Visit& visit, Client::TListPlayerModelsResponse& told);
// Spins the wheel after the player has watched a video for it.
void SpinForVideo(Visit& visit, const Client::TOpenGachaRecipeRequest& asked,
                  Client::TOpenMultiGachaRecipeResponse& told);

}  // namespace Quib::Samples
