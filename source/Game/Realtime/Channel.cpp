#include "source/Game/Realtime/Channel.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/files/Crypto.h"
#include "source/Game/Realtime/Pusher.h"
#include "source/Game/Realtime/PusherEventDispatcher.h"

namespace Belvox {

// ---- Listeners

void EventEmitter::Bind(const std::string& eventName, Listener listener, const std::string& listenerId,
                        int32_t version) {
  auto& listeners = _listeners[eventName];
  if (std::ranges::find(listeners, listenerId, &EventListener::Id) != listeners.end()) return;
  listeners.push_back({listenerId, version, std::move(listener)});
}

void EventEmitter::Unbind(const std::string& eventName, const std::string& listenerId) {
  auto& listeners = _listeners[eventName];
  auto listener = std::ranges::find(listeners, listenerId, &EventListener::Id);
  if (listener != listeners.end()) listeners.erase(listener);
}

// The version in a message, or -1 if there is none. Empty if the version is invalid.
static std::optional<int32_t> VersionOf(const std::string& data) {
  const Engine::Any version = ReadObject(data)["typeVersion"];
  if (version.IsNone()) return -1;
  const bool isNumber = version.Is<int64_t>() || version.Is<double>();
  if (!isNumber || std::abs(version.ToNumber()) > 1e9) return std::nullopt;
  return int32_t(version.ToNumber());
}

void EventEmitter::EmitEvent(const std::string& eventName, const std::string& data) {
  const auto version = VersionOf(data);
  if (!version) return;
  for (const auto& listener : std::vector(_generalListeners)) listener(eventName, data);
  auto listeners = _listeners.find(eventName);
  if (listeners == _listeners.end() || !_dispatcher) return;
  for (const EventListener& listener : listeners->second) {
    if (listener.Version < *version) continue;
    _dispatcher->AddEvent([call = listener.Call, data] { call(data); });
  }
}

// ---- Channels

Channel::Channel(std::string name, Pusher& pusher)
    : EventEmitter(pusher.Dispatcher()), Name(std::move(name)), SocketID(pusher.SocketID()), _pusher(pusher) {}

EChannelType Channel::TypeOf(const std::string& name) {
  auto begins = [&](std::string_view start) {
    return Engine::CompareText(std::string_view(name).substr(0, start.size()), start, true) == 0;
  };
  return begins("private-")    ? EChannelType::Private
         : begins("presence-") ? EChannelType::Presence
                               : EChannelType::Public;
}

void Channel::Unsubscribe() {
  IsSubscribed = false;
  Engine::Owned<Channel> self;  // keeps the channel alive until its listeners were called
  if (_pusher) self = _pusher->Unsubscribe(Name);
  OnUnsubscription.Raise(*this);
}

void Channel::Trigger(const std::string& eventName, const std::string& data) {
  if (_pusher) _pusher->Trigger(Name, eventName, data);
}

void Channel::SubscriptionSucceeded(const std::string&) {
  IsSubscribed = true;
  OnSubscription.Raise(*this);
}

// ---- Members

void PresenceChannel::SubscriptionSucceeded(const std::string& data) {
  const Engine::Any ids = ReadObject(data)["presence"]["ids"];
  const auto* list = ids.As<Engine::ValueList>();
  if (!list) return;
  Members.clear();
  for (const Engine::Any& id : *list) Members.insert(id.ToText());
  PrivateChannel::SubscriptionSucceeded(data);
}

void PresenceChannel::AddMember(const std::string& data) { AddParsedMember(ReadObject(data)["user_id"].ToText()); }
void PresenceChannel::RemoveMember(const std::string& data) {
  RemoveParsedMember(ReadObject(data)["user_id"].ToText());
}

void PresenceChannel::AddParsedMember(const std::string& id) {
  if (id.empty()) return;
  Members.insert(id);
  MemberAdded.Raise(*this);
}
void PresenceChannel::RemoveParsedMember(const std::string& id) {
  if (id.empty()) return;
  Members.erase(id);
  MemberRemoved.Raise(*this);
}

// The player who reports in this message that they have joined or left. Returns "" if somebody else has sent the
// message. Some channels don't name the sender.
static std::string SpeakerOf(const std::string& data) {
  const Engine::Any text = ReadObject(data);
  const std::string player = text["playerId"].ToText(), sender = text["user_id"].ToText();
  return sender.empty() || sender == player ? player : "";
}

QuibPresenceChannel::QuibPresenceChannel(std::string name, Pusher& pusher) : PresenceChannel(std::move(name), pusher) {
  const auto add = [this](const std::string& data) { AddParsedMember(SpeakerOf(data)); };
  const auto remove = [this](const std::string& data) { RemoveParsedMember(SpeakerOf(data)); };
  Bind("client-add", Engine::Bind(this, add), Engine::Uuid(), 1);
  Bind("client-removed", Engine::Bind(this, remove), Engine::Uuid(), 1);
}

}  // namespace Belvox
