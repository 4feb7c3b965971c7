#include "client/QuibPlatformFacade.h"

#include <algorithm>

#include "client/Request.h"
#include "engine/core/Frame.h"
#include "framework/Locator/Singleton.h"
#include "protocol/account.h"

namespace Quib::Client {

// ---- Unfinished requests

// All requests that still have an owner.
static std::vector<std::weak_ptr<Request>> _open;

static void Remember(const Engine::Ref<Request>& request, ERequestQueueMode,
                     QuibServiceFacade::RequestQueueUpdateAction action) {
  if (action != QuibServiceFacade::RequestQueueUpdateAction::RequestQueued) return;
  std::erase_if(_open, [](const auto& known) { return known.expired(); });
  _open.push_back(request->weak_from_this());
}

// ---- Access token from login responses

static void TakeOver(const TAccessToken& token) {
  if (token.Key.IsSet()) QuibPlatformFacade::Instance().SetAccessToken(token.Key);
}

namespace {
struct AccessTokenBaseResponseHandler : TBaseResponseHandler<TAccessToken> {
  void Handle(const TAccessToken& response) override { TakeOver(response); }
};
struct RegisterBaseResponseHandler : TBaseResponseHandler<TRegisterResponse> {
  void Handle(const TRegisterResponse& response) override { TakeOver(response.AccessToken); }
};
struct SocialLoginResponseHandler : TBaseResponseHandler<TSocialLoginResponse> {  // Facebook, Google, Apple
  void Handle(const TSocialLoginResponse& response) override { TakeOver(response.AccessToken); }
};
}  // namespace

QuibPlatformFacade::QuibPlatformFacade() {
  OnRequestQueueUpdated.Add(&Remember);
  RegisterResponseHandler(std::make_unique<AccessTokenBaseResponseHandler>());
  RegisterResponseHandler(std::make_unique<RegisterBaseResponseHandler>());
  RegisterResponseHandler(std::make_unique<SocialLoginResponseHandler>());
}

// ---- The single instance

constinit Engine::Owned<QuibPlatformFacade> QuibPlatformFacade::_instance;

QuibPlatformFacade& QuibPlatformFacade::Instance() {
  if (!_instance) {
    _instance.reset(new QuibPlatformFacade());
    Morvent::Singletons::AtEnd([] { _instance.reset(); });
  }
  return *_instance;
}

QuibPlatformFacade& QuibPlatformFacade::Instance(PlatformSetup platformSetup) {
  bool isNew = !Initialized();
  QuibPlatformFacade& instance = Instance();
  if (isNew) instance.Setup(std::move(platformSetup));
  return instance;
}

// ---- The end

// At the end of the game, waits for the requests that were unfinished when the player quit. Later ones are ignored,
// since on a slow connection new ones would always follow. A request that waits for a new login or another attempt
// isn't in the queue, but is still owned by the code that will send it again.
static const Engine::ShutdownStep _awaitResponses([]() -> Engine::ShutdownStep::IsDone {
  return [last = _open] { return std::ranges::all_of(last, &std::weak_ptr<Request>::expired); };
});

}  // namespace Quib::Client
