#pragma once

#include "engine/core/Any.h"
#include "engine/core/Routine.h"
#include "framework/Locator/Singleton.h"
#include "source/Game/Realtime/Channel.h"

namespace Quib {

ENUM(EChannelCategory, Global = 0, Personal = 1, Alliance = 2, Arena = 3);

// Hands over what has come for the game, one thing a frame.
class PusherEventDispatcher : public Engine::Object {
 public:
  void AddEvent(Engine::Callback<void()> /*action*/) { Engine::NotBuilt("PusherEventDispatcher::AddEvent"); }
  void Clear() { Engine::NotBuilt("PusherEventDispatcher::Clear"); }
};

// The game's line to the realtime service. What needs a connection waits for it, but only once there has been one.
class QuibPusher : public Engine::Object, public Morvent::Singleton<QuibPusher> {
 public:
  using ChannelHandler = Engine::Callback<void(Engine::Ref<Belvox::Channel>)>;  // none: it could not be had
  using NameHandler = Engine::Callback<void(const std::string& channelName)>;

  Engine::Event<> OnPusherStarted;  // connected, also once more
  PusherEventDispatcher EventDispatcher;

  void StartPusher() { Engine::NotBuilt("QuibPusher::StartPusher"); }
  bool IsPusherStarted() const { Engine::NotBuilt("QuibPusher::IsPusherStarted"); }
  void Connect(Engine::Callback<void()>) { Engine::NotBuilt("QuibPusher::Connect"); }
  void AddOnConnectionAction(Engine::Callback<void()>) { Engine::NotBuilt("QuibPusher::AddOnConnectionAction"); }
  Engine::Routine DisconnectClient() { Engine::NotBuilt("QuibPusher::DisconnectClient"); }
  void Reset() { Engine::NotBuilt("QuibPusher::Reset"); }

  static std::string GetChannelName(EChannelCategory, const std::string& /*id*/) {
    Engine::NotBuilt("QuibPusher::GetChannelName");
  }
  void SubscribeToChannel(const std::string& /*channelName*/, ChannelHandler /*success*/, NameHandler /*failed*/) {
    Engine::NotBuilt("QuibPusher::SubscribeToChannel");
  }
  void UnsubscribeFromChannel(const std::string& /*channelName*/, NameHandler /*callback*/) {  // "": it was not there
    Engine::NotBuilt("QuibPusher::UnsubscribeFromChannel");
  }
  void UnsubscribeFromAllChannels() { Engine::NotBuilt("QuibPusher::UnsubscribeFromAllChannels"); }
  bool IsSubscribedToChannel(const std::string& /*channelName*/) const {
    Engine::NotBuilt("QuibPusher::IsSubscribedToChannel");
  }
  bool IsPusherAuthenticating() const { Engine::NotBuilt("QuibPusher::IsPusherAuthenticating"); }
  // Tells the others on the channel. The callback hears only that it could not.
  void TriggerPusher(const std::string& /*channelName*/, const std::string& /*eventName*/,
                     const Engine::ValueMap& /*values*/, Engine::Callback<void(bool)> /*callback*/) {
    Engine::NotBuilt("QuibPusher::TriggerPusher");
  }

 private:
  friend Morvent::Singleton<QuibPusher>;
  QuibPusher() = default;
};

}  // namespace Quib
