#pragma once

#include "app/samples/server/Answer.h"

namespace Quib::Client {
struct TListPlayerModelsResponse;
struct TOpenGachaRecipeRequest;
struct TOpenMultiGachaRecipeResponse;
}  // namespace Quib::Client

namespace Quib::Samples {

// Tells which wheels the player is offered now: those of the seasons take turns, each for an hour.
void TellWheels(Visit& visit, Client::TListPlayerModelsResponse& told);
// For spins that were paid by a video.
void SpinForVideo(Visit& visit, const Client::TOpenGachaRecipeRequest& asked,
                  Client::TOpenMultiGachaRecipeResponse& told);

}  // namespace Quib::Samples
