#include "source/Game/Realtime/PusherConnectionControl.h"

#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Assets/ConnectionStatus.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Dialogs/NoInternetPopup.h"
#include "source/Game/Realtime/QuibPusher.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using Morvent::EventProxy;

PusherConnectionControl::PusherConnectionControl() {
  EventProxy::OnApplicationResumed.AddListener(Engine::Bind<&PusherConnectionControl::OnApplicationResumed>(this));
  QuibPusher::Instance().OnPusherStarted.Add(Engine::Bind<&PusherConnectionControl::HandleStarted>(this));
}
PusherConnectionControl::~PusherConnectionControl() {
  EventProxy::OnApplicationResumed.RemoveListener(Engine::Bind<&PusherConnectionControl::OnApplicationResumed>(this));
}

// ---- When to refresh

// Refreshes in the next frame, so that code that has waited for the connection runs first.
void PusherConnectionControl::HandleStarted() {
  // Not added in the constructor, because a reset of the game removes all listeners. Adding it twice has no effect.
  Morvent::MessageRouter::AddListener<ConnectionEstablished>(Engine::Bind<&PusherConnectionControl::HandleLogin>(this));
  if (!_isRefreshing) {
    Engine::RunOnMainThread(Engine::Bind<&PusherConnectionControl::OnApplicationResumed>(this), true);
  }
}

// While the login has expired, as after hours of sleep, no channel can be subscribed to. The next login makes up for
// it.
void PusherConnectionControl::HandleLogin(const ConnectionEstablished&) {
  const bool hasAll = std::ranges::all_of(_resetCallbacks, [](const auto& channel) {
    return std::ranges::all_of(channel.second, &ResetConnection::IsDead) ||  // from before a reset
           QuibPusher::Instance().IsSubscribedToChannel(channel.first);
  });
  if (!hasAll) TryRefreshPusher();
}

void PusherConnectionControl::OnApplicationResumed() {
  const auto& states = Morvent::UIManager::Instance().CurrentStates();
  if (states.size() == 1 && *states.begin() == UIStateConstants::NO_INTERNET_POPUP) return;
  TryRefreshPusher();
}

void PusherConnectionControl::TryRefreshPusher() {
  if (!QuibPusher::Instance().IsPusherStarted()) return;
  if (!ConnectionStatus::HasConnection()) {
    WaitForNetwork();
  } else if (_isRefreshing) {
    _isOwedAnother = true;
  } else {
    RefreshAllPusherChannels();
  }
}

void PusherConnectionControl::WaitForNetwork() {
  _isRefreshing = _isOwedAnother = false;
  Engine::Routines::Stop(_waitForNetwork);
  _waitForNetwork = Engine::Routines::Start(RefreshOnceConnected());
}

// Refreshes however the popup ends, because the channels of the lost connection no longer receive anything.
Engine::Routine PusherConnectionControl::RefreshOnceConnected() {
  co_await ShowNoInternetPopupCR();
  co_await Engine::Until(&ConnectionStatus::HasConnection);
  if (!_isRefreshing) TryRefreshPusher();
}

void PusherConnectionControl::StopAllActions() {
  Engine::Routines::Stop(Instance()._refresh);
  Instance()._isRefreshing = Instance()._isOwedAnother = false;
}

// ---- The refresh

void PusherConnectionControl::RefreshAllPusherChannels() {
  _isRefreshing = true;
  Engine::Routines::Stop(_refresh);
  _refresh = Engine::Routines::Start(ResetConnectionCR());
}

// Waits for the connection itself. A callback that waits for it is dropped if the network is lost for a moment, and
// then the refresh would never end.
static Engine::Routine WaitForConnection() {
  QuibPusher& pusher = QuibPusher::Instance();
  pusher.Connect({});
  co_await Engine::Until([&pusher] { return pusher.IsConnected(); });
}

Engine::Routine PusherConnectionControl::ResetConnectionCR() {
  co_await WaitForConnection();
  QuibPusher::Instance().UnsubscribeFromAllChannels();
  co_await QuibPusher::Instance().DisconnectClient();
  if (!ConnectionStatus::HasConnection()) co_return WaitForNetwork();
  co_await WaitForConnection();
  OnReconnect();
}

void PusherConnectionControl::OnReconnect() {
  const auto resetCallbacks = _resetCallbacks;  // callbacks may add others
  for (const auto& [name, callbacks] : resetCallbacks) {
    for (const ResetConnection& callback : callbacks) callback(name);
  }
  if (std::exchange(_isOwedAnother, false)) return RefreshAllPusherChannels();
  _isRefreshing = false;
  OnPusherRefreshFinished.Raise();
}

void PusherConnectionControl::AddOnRefreshAction(const std::string& channelName, ResetConnection callback) {
  auto& callbacks = _resetCallbacks[channelName];
  std::erase_if(callbacks, [](const ResetConnection& known) { return known.IsDead(); });  // from before a reset
  if (std::ranges::find(callbacks, callback) == callbacks.end()) callbacks.push_back(std::move(callback));
}
void PusherConnectionControl::RemoveRefreshAction(const std::string& channelName, const ResetConnection& callback) {
  if (!_resetCallbacks.contains(channelName)) return;
  auto& callbacks = _resetCallbacks[channelName];
  if (auto known = std::ranges::find(callbacks, callback); known != callbacks.end()) callbacks.erase(known);
}

}  // namespace Quib
