#pragma once

#include <map>
#include <set>

#include "engine/core/Callback.h"
#include "engine/core/Type.h"

// The realtime service: channels on which the server and the clients of other players send events.
namespace Belvox {

class Pusher;
class PusherEventDispatcher;

ENUM(EChannelType, Public = 0, Private = 1, Presence = 2);

// Calls the listeners of an event by its name. The data is a JSON text. If it comes from another player's client,
// "user_id" is the sender as the service knows it, or empty.
class EventEmitter : public Engine::Object {
 public:
  using Listener = Engine::Callback<void(const std::string& data)>;
  using GeneralListener = Engine::Callback<void(const std::string& eventName, const std::string& data)>;

  explicit EventEmitter(PusherEventDispatcher& dispatcher) : _dispatcher(dispatcher) {}

  // A listener id has one handler for each event, which the dispatcher calls later. The handler gets the messages up to
  // its version, and those without one.
  void Bind(const std::string& eventName, Listener listener, const std::string& listenerId, int32_t version);
  void Unbind(const std::string& eventName, const std::string& listenerId);
  void BindAll(GeneralListener listener) { _generalListeners.push_back(std::move(listener)); }  // called at once
  virtual void EmitEvent(const std::string& eventName, const std::string& data);

 private:
  struct EventListener {
    std::string Id;
    int32_t Version;
    Listener Call;
  };
  std::map<std::string, std::vector<EventListener>> _listeners;
  std::vector<GeneralListener> _generalListeners;
  Engine::Ref<PusherEventDispatcher> _dispatcher;
};

class Channel : public EventEmitter {
 public:
  Channel(std::string name, Pusher& pusher);
  static EChannelType TypeOf(const std::string& name);

  const std::string Name, SocketID;  // SocketID: the connection for which the channel was made
  bool IsSubscribed = false;
  Engine::Event<Channel&> OnSubscription, OnUnsubscription;

  void Unsubscribe();  // the client forgets the channel
  void Trigger(const std::string& eventName, const std::string& data);
  virtual void SubscriptionSucceeded(const std::string& data);

 private:
  Engine::Ref<Pusher> _pusher;
};

class PrivateChannel : public Channel {
 public:
  using Channel::Channel;
};

class PresenceChannel : public PrivateChannel {  // a channel that knows its members
 public:
  using PrivateChannel::PrivateChannel;

  std::set<std::string> Members;  // the players' ids
  Engine::Event<PresenceChannel&> MemberAdded, MemberRemoved;

  void AddMember(const std::string& data);
  void RemoveMember(const std::string& data);
  void SubscriptionSucceeded(const std::string& data) override;

 protected:
  void AddParsedMember(const std::string& id);
  void RemoveParsedMember(const std::string& id);
};

// The members also notify each other when somebody comes or goes.
class QuibPresenceChannel : public PresenceChannel {
 public:
  QuibPresenceChannel(std::string name, Pusher& pusher);
};

}  // namespace Belvox
