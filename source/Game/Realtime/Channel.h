#pragma once

#include <set>

#include "engine/core/Callback.h"
#include "engine/core/Error.h"
#include "engine/core/Type.h"

// The realtime service: channels on which the server, and other players' clients, tell what has just happened.
namespace Belvox {

class Pusher;

ENUM(EChannelType, Public = 0, Private = 1, Presence = 2);

// Whoever waits for an event by its name. Data is a JSON text.
class EventEmitter : public Engine::Object {
 public:
  using Listener = Engine::Callback<void(const std::string& data)>;

  // One of a listener's id for an event. It hears the messages up to its version, and those without one.
  void Bind(const std::string& /*eventName*/, Listener /*listener*/, const std::string& /*listenerId*/,
            int32_t /*version*/) {
    Engine::NotBuilt("EventEmitter::Bind");
  }
  void Unbind(const std::string& /*eventName*/, const std::string& /*listenerId*/) {
    Engine::NotBuilt("EventEmitter::Unbind");
  }
  void BindAll(Engine::Callback<void(const std::string& eventName, const std::string& data)> /*listener*/) {
    Engine::NotBuilt("EventEmitter::BindAll");
  }
  virtual void EmitEvent(const std::string& /*eventName*/, const std::string& /*data*/) {
    Engine::NotBuilt("EventEmitter::EmitEvent");
  }
};

class Channel : public EventEmitter {
 public:
  explicit Channel(std::string name) : Name(std::move(name)) {}

  const std::string Name;
  bool IsSubscribed = false;
  Engine::Event<Channel&> OnSubscription, OnUnsubscription;

  void Unsubscribe() { Engine::NotBuilt("Channel::Unsubscribe"); }
  void Trigger(const std::string& /*eventName*/, const std::string& /*data*/) { Engine::NotBuilt("Channel::Trigger"); }
  virtual void SubscriptionSucceeded(const std::string& /*data*/) {
    Engine::NotBuilt("Channel::SubscriptionSucceeded");
  }
};
class PrivateChannel : public Channel {
 public:
  using Channel::Channel;
};
class PresenceChannel : public PrivateChannel {  // one that knows who is there
 public:
  using PrivateChannel::PrivateChannel;

  std::set<std::string> Members;  // the players' ids
  Engine::Event<PresenceChannel&> MemberAdded, MemberRemoved;
};

}  // namespace Belvox
