#include "source/Game/Requests/FailingCalls.h"

#include <cmath>

#include "client/Request.h"
#include "engine/core/Time.h"
#include "framework/Locator/ServiceFactory.h"
#include "protocol/operations.h"
#include "source/Game/Requests/UndecidedBattle.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

static const QuibSceneManager::ResetStep _restart(9, [] { FailingCalls::Instance().HandleRestart(); });

FailingCalls::FailingCalls() {
  Client::QuibPlatformFacade::Instance().OnRequestQueueUpdated.Add(Engine::Bind<&FailingCalls::HandleQueue>(this));
}

void FailingCalls::HandleQueue(const Engine::Ref<Client::Request>& request, Client::ERequestQueueMode, Action action) {
  const bool isRefused = action == Action::RequestDequeuedError &&
                         request->ErrorResponse->Code == Client::ErrorResponse::HTTP_STATUS_CUSTOM_ERROR;
  if (!isRefused && action != Action::RequestDequeuedSuccess) return;
  _failures.erase(request->GetPath());
  _lastResponseAt = Engine::Time::Real();
}

void FailingCalls::HandleRestart() {
  for (auto& [path, failures] : _failures) failures.Earlier += std::exchange(failures.Latest, 0);
}

void FailingCalls::Add(const Client::Request& request) {
  static constexpr double memory = 600;  // seconds
  UndecidedBattle::Instance().HandleFailure(request);
  const double now = Engine::Time::Real();
  Failures& failures = _failures[request.GetPath()];
  if (now - failures.LastAt > memory) {
    // Some services are called less often than that. If other calls have succeeded since, this service is down.
    failures = {.IsServiceDown = failures.Count() > 0 && failures.LastAt < _lastResponseAt};
  }
  if (failures.Latest++ == 0) failures.FirstAt = now;
  failures.LastAt = now;
}

FailingCalls::Failures FailingCalls::FailuresOf(const Client::Request& request) const {
  const auto known = _failures.find(request.GetPath());
  return known == _failures.end() ? Failures() : known->second;
}

bool FailingCalls::IsRetryUseless(const Client::Request& request) const {
  static constexpr int32_t enough = 3;
  static constexpr double longEnough = 10;  // seconds
  if (request.Rules.IsBattleCritical) {
    return request.SubmissionCounter >= enough && !UndecidedBattle::Instance().IsStillRetried();
  }
  const Failures failures = FailuresOf(request);
  if (failures.Latest == 0) return false;  // no failure since the restart of the game, which may have helped
  return failures.LastAt - failures.FirstAt >= longEnough ||
         ((failures.Earlier > 0 || failures.IsServiceDown) && failures.Count() >= enough);
}

// True if the request may be resent while the server may still be processing the first attempt. Any other call could
// take effect twice, or be refused although the first attempt succeeds.
static bool MayComeTwice(const Client::Request& request) {
  const std::string path = request.GetPath().substr(request.BasePath.size()) + "/";  // arguments may follow the path
  return std::ranges::any_of(Client::Operations(), [&](const Client::Operation& operation) {
    return operation.MayComeTwice && path.starts_with(std::string(operation.Path) + "/");
  });
}

bool FailingCalls::IsStarting() {
  const auto services = Glidan::ServiceFactory::Instance().Resolve<ClientServices>(true);
  return !services || !services->Initialized();
}

int32_t FailingCalls::SilenceLimitFor(const Client::Request& request) const {
  const bool mayComeTwice = MayComeTwice(request);
  const auto usual = int32_t(std::ceil(3 * LongestSilence()));
  if (IsRetryUseless(request)) return std::max(mayComeTwice ? 5 : 20, usual);  // enough if the service is back
  const int32_t count = FailuresOf(request).Count();
  const bool hasAllTime = count == 0 ? !mayComeTwice : count > 2 || (request.Rules.IsNeededToStart && IsStarting());
  return hasAllTime ? 0 : std::max(10 << count, usual);
}

// ---- How slow the server is

void FailingCalls::HandleResponse(double silence) {
  while (!_slowResponses.empty() && _slowResponses.back().Silence <= silence) _slowResponses.pop_back();
  _slowResponses.push_back({Engine::Time::Real(), silence});
}

double FailingCalls::LongestSilence() const {
  static constexpr double memory = 300;  // seconds
  const double since = Engine::Time::Real() - memory;
  const auto slowest =
      std::ranges::find_if(_slowResponses, [since](const Response& response) { return response.ReceivedAt >= since; });
  return slowest == _slowResponses.end() ? 0 : slowest->Silence;
}

}  // namespace Quib
