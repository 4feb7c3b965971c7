#include "source/Game/Realtime/QuibPusher.h"

#include "engine/core/Json.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Assets/ConnectionStatus.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GIPusherConfig.h"
#include "source/Game/Realtime/PusherConnectionControl.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

using Belvox::Channel;

// ---- The connection

void QuibPusher::StartPusher() {
  if (!_setUp.IsRunning()) _setUp = Engine::Routines::Start(StartWithCatalogue());
}

Engine::Routine QuibPusher::StartWithCatalogue() {
  _isPusherStarted = false;
  GameItemService::Models configurations;
  // By then all services exist, so their listeners are notified of the connection.
  co_await Engine::Until([&configurations] {
    auto services = Glidan::ServiceFactory::Instance().SafeResolve<ClientServices>();
    auto catalogue = services && services->Initialized() ? services->Get<GameItemService>(true) : nullptr;
    if (catalogue) configurations = catalogue->GetGameItemsByType(GameItemType::PusherConfiguration);
    return !configurations.empty();
  });
  if (configurations.size() > 1) {
    QuibDebug::LogError("Multiple Pusher configurations found in GameItems. Chat will be disabled.");
    co_return;
  }
  const auto& configuration = dynamic_cast<const GIPusherConfig&>(*configurations.front());
  StartPusher({.AppKey = configuration.AppKey(), .HttpAuthUrl = configuration.AuthUri()});
}

void QuibPusher::StartPusher(Belvox::PusherSettings settings) {
  _isPusherStarted = false;
  _client = Engine::MakeOwned<Belvox::Pusher>(std::move(settings), EventDispatcher);
  _client->Connected.Add(Engine::Bind<&QuibPusher::HandleConnected>(this));
  PusherConnectionControl::Instance();  // made here, because it listens to the connection
  _client->Connect();
}

void QuibPusher::HandleConnected(Belvox::Pusher&) {
  _isPusherStarted = true;
  OnPusherStarted.Raise();
  for (auto& action : std::exchange(_connectedActions, {})) EventDispatcher.AddEvent(std::move(action));
}

void QuibPusher::WaitForConnection(Engine::Callback<void()> action) {
  _connectedActions.push_back(std::move(action));
  _client->Connect();
}

void QuibPusher::Connect(Engine::Callback<void()> callback) {
  if (!_isPusherStarted || IsConnected()) return callback();
  WaitForConnection(std::move(callback));
}

void QuibPusher::AddOnConnectionAction(Engine::Callback<void()> action) {
  if (!_isPusherStarted) return;
  if (IsConnected()) return action();
  WaitForConnection(std::move(action));
}

Engine::Routine QuibPusher::DisconnectClient() {
  if (_client) co_await _client->DisconnectWhenAuthenticated();
  EventDispatcher.Clear();
  _connectedActions.clear();
  _waiters.clear();
}

void QuibPusher::Reset() {
  Engine::Routines::Stop(_setUp);
  PusherConnectionControl::StopAllActions();
  _client.reset();
  _isPusherStarted = false;
  EventDispatcher.Clear();
  _connectedActions.clear();
  _waiters.clear();
}

// ---- Channels

std::string QuibPusher::GetChannelName(EChannelCategory category, const std::string& id) {
  static constexpr const char* prefixes[] = {"global-", "private-player-", "presence-alliance-", "private-arena-pool-"};
  return prefixes[size_t(category)] + id;
}

Channel* QuibPusher::Find(const std::string& channelName) const {
  if (!_client) return nullptr;
  auto channel = _client->Channels().find(channelName);
  return channel == _client->Channels().end() ? nullptr : channel->second.get();
}

void QuibPusher::SubscribeToChannel(const std::string& channelName, ChannelHandler success, NameHandler failed) {
  _leftChannels.erase(channelName);
  Subscribe(channelName, std::move(success), std::move(failed));
}

void QuibPusher::Subscribe(const std::string& channelName, ChannelHandler success, NameHandler failed) {
  if (!_isPusherStarted) return failed(channelName);
  if (!IsConnected()) {
    auto enter = [this, channelName, success, failed] {
      if (!_leftChannels.contains(channelName)) Subscribe(channelName, success, failed);
    };
    return WaitForConnection(Engine::Bind(this, std::move(enter)));
  }
  auto channel =
      _client->Subscribe(channelName, AccountSystem::Instance().OwnId(), Engine::Bind<&QuibPusher::HandleFailed>(this));
  if (!channel || channel->IsSubscribed) return success(channel);
  const auto listener = Engine::Bind<&QuibPusher::HandleSubscribed>(this);
  channel->OnSubscription.Remove(listener);
  channel->OnSubscription.Add(listener);
  _waiters[channelName].push_back({std::move(success), std::move(failed)});
}

void QuibPusher::HandleSubscribed(Channel& channel) {
  channel.OnSubscription.Remove(Engine::Bind<&QuibPusher::HandleSubscribed>(this));
  auto waiters = _waiters.extract(channel.Name);
  if (!waiters) return;
  for (Waiter& waiter : waiters.mapped()) {
    EventDispatcher.AddEvent(
        [success = std::move(waiter.Success), channel = Engine::Ref(channel)] { success(channel); });
  }
}

void QuibPusher::HandleFailed(const std::string& channelName) {
  auto waiters = _waiters.extract(channelName);
  if (!waiters) return;
  for (Waiter& waiter : waiters.mapped()) waiter.Failed(channelName);
}

void QuibPusher::UnsubscribeFromChannel(const std::string& channelName, NameHandler callback) {
  if (!_isPusherStarted) return callback("");
  if (!IsConnected()) {  // this call waits; a later subscription to the same channel cancels it
    _leftChannels.insert(channelName);
    auto leave = [this, channelName, callback] {
      if (!_leftChannels.contains(channelName)) return callback("");
      UnsubscribeFromChannel(channelName, callback);
    };
    return WaitForConnection(Engine::Bind(this, std::move(leave)));
  }
  Channel* channel = Find(channelName);
  if (!channel) return callback("");
  channel->Unsubscribe();
  callback(channelName);
}

void QuibPusher::UnsubscribeFromAllChannels() {
  _connectedActions.clear();
  if (!_client) return;
  std::vector<Engine::Ref<Channel>> channels;
  for (const auto& [name, channel] : _client->Channels()) channels.push_back(*channel);
  for (const auto& channel : channels) {
    if (channel) channel->Unsubscribe();
  }
}

bool QuibPusher::IsSubscribedToChannel(const std::string& channelName) const {
  const Channel* channel = _isPusherStarted && IsConnected() ? Find(channelName) : nullptr;
  return channel && channel->IsSubscribed;
}

void QuibPusher::TriggerPusher(const std::string& channelName, const std::string& eventName,
                               const Engine::ValueMap& values, Engine::Callback<void(bool)> callback) {
  Channel* channel = Find(channelName);
  const auto& states = Morvent::UIManager::Instance().CurrentStates();
  const bool isOffline = !ConnectionStatus::HasConnection() ||
                         std::ranges::find(states, UIStateConstants::NO_INTERNET_POPUP) != states.end();
  if (!channel || !channel->IsSubscribed || isOffline) return callback(false);
  channel->Trigger(eventName, Engine::Json::Write(values));
}

}  // namespace Quib
