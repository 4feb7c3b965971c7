#pragma once

#include "app/samples/server/Endpoint.h"

namespace Quib::Client {
struct TListPlayerModelsResponse;
struct TOpenGachaRecipeRequest;
struct TOpenMultiGachaRecipeResponse;
}  // namespace Quib::Client

namespace Quib::Samples {

// Fills in the wheels that the player is offered now. Wheels that share a place take turns.
void FillWheels(ServerCall& call, Client::TListPlayerModelsResponse& response);
// Spins the wheel after the player has watched a video for it.
void SpinForVideo(ServerCall& call, const Client::TOpenGachaRecipeRequest& request,
                  Client::TOpenMultiGachaRecipeResponse& response);

}  // namespace Quib::Samples
