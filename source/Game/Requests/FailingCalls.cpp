#include "source/Game/Requests/FailingCalls.h"

#include "client/Request.h"
#include "engine/core/Time.h"
#include "source/Game/Scenes/QuibSceneManager.h"

namespace Quib {

static const QuibSceneManager::ResetStep _newStart(9, [] { FailingCalls::Instance().HandleNewStart(); });

FailingCalls::FailingCalls() {
  Client::QuibPlatformFacade::Instance().OnRequestQueueUpdated.Add(Engine::Bind<&FailingCalls::HandleQueue>(this));
}

void FailingCalls::HandleQueue(const Engine::Ref<Client::Request>& request, Client::ERequestQueueMode, Action action) {
  const bool isRefused = action == Action::RequestDequeuedError &&
                         request->ErrorResponse->Code == Client::ErrorResponse::HTTP_STATUS_CUSTOM_ERROR;
  if (isRefused || action == Action::RequestDequeuedSuccess) _failures.erase(request->GetPath());
}

void FailingCalls::Add(const Client::Request& request) {
  static constexpr double memory = 600;  // seconds
  Failures& failures = _failures[request.GetPath()];
  const double now = Engine::Time::Real();
  if (now - failures.LastAt > memory) failures = {};
  if (failures.Latest == 0 || failures.Start != _start) {
    failures = {.Earlier = failures.Earlier + failures.Latest, .Start = _start, .FirstAt = now};
  }
  ++failures.Latest;
  failures.LastAt = now;
}

bool FailingCalls::IsHopeless(const Client::Request& request) const {
  static constexpr int32_t enough = 3;
  static constexpr double longEnough = 10;  // seconds
  const auto known = _failures.find(request.GetPath());
  if (known == _failures.end() || known->second.Start != _start) return false;
  const Failures& failures = known->second;
  return failures.LastAt - failures.FirstAt >= longEnough ||
         (failures.Earlier > 0 && failures.Earlier + failures.Latest >= enough);
}

// A slow server may still be at the first call. What only asks may come twice, and so may what each start tells. All else
// would act twice, or be refused though the first call succeeds.
static bool MayComeTwice(const Client::Request& request) {
  static constexpr std::string_view words[] = {"/evaluate",
                                               "/get",
                                               "/isFromEU",
                                               "/list",
                                               "/notification/update",
                                               "/playerHas",
                                               "/search",
                                               "/triggerAutomaticInvites"};
  const std::string path = request.GetPath().substr(request.BasePath.size());
  return std::ranges::any_of(words, [&](std::string_view word) { return path.find(word) != path.npos; });
}

int32_t FailingCalls::PatienceWith(const Client::Request& request) const {
  const bool mayComeTwice = MayComeTwice(request);
  if (IsHopeless(request)) return mayComeTwice ? 5 : 20;
  const auto known = _failures.find(request.GetPath());
  const int32_t count = known == _failures.end() ? 0 : known->second.Earlier + known->second.Latest;
  const bool hasAllTime = count == 0 ? !mayComeTwice : count > 2;
  return hasAllTime ? 0 : 10 << count;
}

}  // namespace Quib
