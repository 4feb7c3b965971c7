#pragma once

#include <deque>

#include "framework/Locator/Singleton.h"
#include "source/Game/Realtime/Pusher.h"
#include "source/Game/Realtime/PusherEventDispatcher.h"

namespace Quib {

ENUM(EChannelCategory, Global = 0, Personal = 1, Alliance = 2, Arena = 3);

// The game's connection to the realtime service. While the connection is lost, calls wait for it, except TriggerPusher.
// Before the first connection they end at once.
class QuibPusher : public Engine::Object, public Morvent::Singleton<QuibPusher> {
 public:
  using ChannelHandler = Engine::Callback<void(Engine::Ref<Belvox::Channel>)>;  // null if the channel isn't available
  using NameHandler = Engine::Callback<void(const std::string& channelName)>;

  Engine::Event<> OnPusherStarted;  // raised for every new connection
  Belvox::PusherEventDispatcher EventDispatcher;

  void StartPusher();  // waits until the catalogue contains the game's key
  void StartPusher(Belvox::PusherSettings settings);
  bool IsPusherStarted() const { return _isPusherStarted; }  // there has been a connection
  bool IsConnected() const { return _client && _client->State() == Belvox::ConnectionState::Connected; }
  void Connect(Engine::Callback<void()> callback);
  void AddOnConnectionAction(Engine::Callback<void()> action);
  Engine::Routine DisconnectClient();
  void Reset();

  static std::string GetChannelName(EChannelCategory category, const std::string& id);
  void SubscribeToChannel(const std::string& channelName, ChannelHandler success, NameHandler failed);
  // The callback gets "" if there was no such channel.
  void UnsubscribeFromChannel(const std::string& channelName, NameHandler callback);
  void UnsubscribeFromAllChannels();
  bool IsSubscribedToChannel(const std::string& channelName) const;
  bool IsPusherAuthenticating() const { return _client && _client->IsAuthenticating(); }
  // Sends an event to the others on the channel. The callback is called only if that isn't possible.
  void TriggerPusher(const std::string& channelName, const std::string& eventName, const Engine::ValueMap& values,
                     Engine::Callback<void(bool)> callback);

 private:
  friend Morvent::Singleton<QuibPusher>;
  struct Waiter {
    ChannelHandler Success;
    NameHandler Failed;
  };
  QuibPusher() { Belvox::PusherSettings::LogLevel = Belvox::ELogLevel::None; }

  Engine::Routine StartWithCatalogue();
  void WaitForConnection(Engine::Callback<void()> action);
  void HandleConnected(Belvox::Pusher& client);
  void Subscribe(const std::string& channelName, ChannelHandler success, NameHandler failed);
  void HandleSubscribed(Belvox::Channel& channel);
  void HandleFailed(const std::string& channelName);
  Belvox::Channel* Find(const std::string& channelName) const;

  Engine::RoutineHandle _setUp;
  Engine::Owned<Belvox::Pusher> _client;
  std::deque<Engine::Callback<void()>> _connectedActions;
  std::map<std::string, std::vector<Waiter>> _waiters;  // for channels that are not subscribed yet
  std::set<std::string> _leftChannels;  // unsubscribed while there was no connection, and not subscribed since
  bool _isPusherStarted = false;
};

}  // namespace Quib
