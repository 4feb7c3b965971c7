#include "source/Game/Requests/FailingCalls.h"

#include <cmath>

#include "client/Request.h"
#include "engine/core/Time.h"
#include "framework/Locator/ServiceFactory.h"
#include "protocol/battle_retry.h"
#include "protocol/endpoints/battle.h"
#include "protocol/operations.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

static const QuibSceneManager::ResetStep _newStart(9, [] { FailingCalls::Instance().HandleNewStart(); });

FailingCalls::FailingCalls() {
  Client::QuibPlatformFacade::Instance().OnRequestQueueUpdated.Add(Engine::Bind<&FailingCalls::HandleQueue>(this));
}

void FailingCalls::HandleQueue(const Engine::Ref<Client::Request>& request, Client::ERequestQueueMode, Action action) {
  if (action == Action::RequestQueued && dynamic_cast<const Client::BattleFinish*>(&*request)) _end = *request;
  const bool isRefused = action == Action::RequestDequeuedError &&
                         request->ErrorResponse->Code == Client::ErrorResponse::HTTP_STATUS_CUSTOM_ERROR;
  if (!isRefused && action != Action::RequestDequeuedSuccess) return;
  _failures.erase(request->GetPath());
  _answeredAt = Engine::Time::Real();
}

void FailingCalls::HandleNewStart() {
  ++_start;
  _end = {};  // whoever was to send it again may still hold it
}

bool FailingCalls::DecidesBattle(const Client::Request& request) {
  const auto* goingOn = dynamic_cast<const Client::RetryBattleConfirmation*>(&request);
  return dynamic_cast<const Client::BattleFinish*>(&request) || (goingOn && goingOn->Data->RetryBattle);
}

void FailingCalls::Add(const Client::Request& request) {
  static constexpr double memory = 600, mostCounted = 40;  // seconds
  const double now = Engine::Time::Real(), pause = now - std::exchange(_failedAt, now);
  if (DecidesBattle(request) && std::exchange(_battle, request) != Engine::Ref(request)) {
    _battleFailsSince = now;
  } else if (pause > mostCounted) {
    _battleFailsSince += pause - mostCounted;  // he was away or without a network, or one attempt was silent
  }
  Failures& failures = _failures[request.GetPath()];
  if (now - failures.LastAt > memory) {
    // Some services are asked more seldom than that. If others have answered since, this one is down.
    const bool isServiceDown = failures.Latest > 0 && failures.LastAt < _answeredAt;
    failures = {.IsServiceDown = isServiceDown, .Start = _start, .FirstAt = now};
  } else if (failures.Latest == 0 || failures.Start != _start) {
    failures = {.Earlier = failures.Earlier + failures.Latest, .Start = _start, .FirstAt = now};
  }
  ++failures.Latest;
  failures.LastAt = now;
}

bool FailingCalls::IsBattleOpen() const {
  static constexpr double longest = 60;  // seconds
  return _battle && Engine::Time::Real() - _battleFailsSince < longest;
}

bool FailingCalls::IsFighting() const {
  if (_end) return _battle != _end || IsBattleOpen();
  return UIManagerUtils::IsAtUIState(UIStateConstants::VADOV) &&
         !UIManagerUtils::IsAtUIState(UIStateConstants::LOADING_01);  // else the battle hasn't begun, and may never
}

bool FailingCalls::IsHopeless(const Client::Request& request) const {
  static constexpr int32_t enough = 3;
  static constexpr double longEnough = 10;  // seconds
  if (DecidesBattle(request)) return request.SubmissionCounter >= enough && !IsBattleOpen();
  const auto known = _failures.find(request.GetPath());
  if (known == _failures.end() || known->second.Start != _start) return false;
  const Failures& failures = known->second;
  return failures.LastAt - failures.FirstAt >= longEnough ||
         ((failures.Earlier > 0 || failures.IsServiceDown) && failures.Earlier + failures.Latest >= enough);
}

// Any other call would act twice on a server that is still at the first one, or be refused though that succeeds.
static bool MayComeTwice(const Client::Request& request) {
  const std::string path = request.GetPath().substr(request.BasePath.size()) + "/";  // arguments may follow
  return std::ranges::any_of(Client::Operations(), [&](const Client::Operation& operation) {
    return operation.MayComeTwice && path.starts_with(std::string(operation.Path) + "/");
  });
}

// A start waits for his items, the catalogue and what else no game can do without, rather than begin anew.
static bool IsAwaitedByStart(const Client::Request& request) {
  static constexpr std::string_view paths[] = {"/campaign/v2/listCoreCampaigns", "/feature/list", "/model/list",
                                               "/playermodel/listPlayerModels", "/sharedmodel/listSharedModels"};
  const auto services = Glidan::ServiceFactory::Instance().Resolve<ClientServices>(true);
  if (services && services->Initialized()) return false;
  const std::string path = request.GetPath().substr(request.BasePath.size());
  return std::ranges::any_of(paths, [&](std::string_view start) { return path.starts_with(start); });
}

int32_t FailingCalls::PatienceWith(const Client::Request& request) const {
  const bool mayComeTwice = MayComeTwice(request);
  const auto usual = int32_t(std::ceil(3 * LongestSilence()));
  if (IsHopeless(request)) return std::max(mayComeTwice ? 5 : 20, usual);  // it may be back
  const auto known = _failures.find(request.GetPath());
  const int32_t count = known == _failures.end() ? 0 : known->second.Earlier + known->second.Latest;
  const bool hasAllTime = count == 0 ? !mayComeTwice : count > 2 || IsAwaitedByStart(request);
  return hasAllTime ? 0 : std::max(10 << count, usual);
}

// ---- How slow the server is

void FailingCalls::HandleAnswer(double silence) {
  while (!_slowAnswers.empty() && _slowAnswers.back().Silence <= silence) _slowAnswers.pop_back();
  _slowAnswers.push_back({Engine::Time::Real(), silence});
}

double FailingCalls::LongestSilence() const {
  static constexpr double memory = 300;  // seconds
  const double since = Engine::Time::Real() - memory;
  const auto slowest = std::ranges::find_if(_slowAnswers, [since](const Answer& one) { return one.CameAt >= since; });
  return slowest == _slowAnswers.end() ? 0 : slowest->Silence;
}

}  // namespace Quib
