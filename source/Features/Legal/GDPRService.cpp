#include "source/Features/Legal/GDPRService.h"

#include "framework/Frames/EventProxy.h"
#include "protocol/endpoints/platform.h"
#include "protocol/error_codes.h"
#include "protocol/geolocation.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

static const ClientServices::Entry<GDPRService> _entry(0);

void GDPRService::GeolocationRequestEvaluate(RequiredHandler success, Engine::Callback<void()> failure) {
  RequestLocation(std::move(success), std::move(failure), false);
}

void GDPRService::RequestLocation(RequiredHandler success, Engine::Callback<void()> failure, bool isRepeated) {
  Call<Client::Geolocation>(
      Client::TGeolocationRequest(), {.Priority = RequestQueue::High},  // a new player's start waits for it
      [success](const Client::TGeolocationIsFromEUResponse& response) { success(response.IsFromEU); },
      Engine::Bind(this, [this, success, failure, isRepeated](const Client::ErrorResponse& error) {
        const bool isUnknownPlace = error.Refuses(Client::TECustomErrorType::ERROR_GEOLOCATION);
        if (!isUnknownPlace || isRepeated) return failure();
        Morvent::EventProxy::StartCoroutine(RetryLocation(success, failure));
      }));
}

Engine::Routine GDPRService::RetryLocation(RequiredHandler success, Engine::Callback<void()> failure) {
  co_await Engine::Seconds(1);
  RequestLocation(success, failure, true);
}

}  // namespace Quib
