#include "app/samples/server/RealtimeService.h"

#include "engine/core/Json.h"
#include "engine/files/Crypto.h"

namespace Quib::Samples {

// ---- Protocol messages

static std::string Message(const std::string& event, const std::string& data, const std::string& channel = "",
                           const std::string& sender = "") {
  Engine::ValueMap message{{"event", event}};
  if (!channel.empty()) message["channel"] = channel;
  message["data"] = data;  // the protocol wants JSON as a string within JSON
  if (!sender.empty()) message["user_id"] = sender;
  return Engine::Json::Write(message);
}

static std::string Problem(int32_t code, const std::string& text) {
  return Message("pusher:error", Engine::Json::Write(Engine::ValueMap{{"message", text}, {"code", code}}));
}

static std::string MemberNews(const char* event, const std::string& channel, const std::string& member) {
  return Message(event, Engine::Json::Write(Engine::ValueMap{{"user_id", member}}), channel);
}

static bool IsPresence(const std::string& channel) { return channel.starts_with("presence-"); }
static bool IsOpenToAll(const std::string& channel) { return !IsPresence(channel) && !channel.starts_with("private-"); }

// ---- Connections

RealtimeService::RealtimeService()
    : _secret(Engine::Uuid()),
      _socket({.Opened = [this](const Peer& peer) { Open(peer); },
               .Received = [this](const Peer& peer, const std::string& text) { Receive(peer, text); },
               .Closed = [this](const Peer& peer) { Close(peer); }}) {}

void RealtimeService::Open(const Peer& peer) {
  std::lock_guard lock(_lock);
  Caller& caller = _callers[peer];
  caller.SocketId = std::to_string(++_lastSocket) + ".1";
  peer->Send(Message("pusher:connection_established",
                     Engine::Json::Write(Engine::ValueMap{{"socket_id", caller.SocketId}, {"activity_timeout", 120}})));
}

void RealtimeService::Close(const Peer& peer) {
  std::lock_guard lock(_lock);
  while (!_callers[peer].Channels.empty()) Unsubscribe(peer, _callers[peer], _callers[peer].Channels.begin()->first);
  _callers.erase(peer);
}

void RealtimeService::Cut() {
  std::lock_guard lock(_lock);
  for (auto& [peer, caller] : _callers) peer->Cut();
}

void RealtimeService::Ping() {
  std::lock_guard lock(_lock);
  for (auto& [peer, caller] : _callers) {
    if (std::exchange(caller.OwesPong, true)) {
      peer->Cut();
    } else {
      peer->Send(Message("pusher:ping", "{}"));
    }
  }
}

// ---- Subscriptions

std::string RealtimeService::Permission(const std::string& socketId, const std::string& channel,
                                        const std::string& member) const {
  const auto dismissed = _dismissals.find({channel, member});
  const int32_t dismissals = dismissed == _dismissals.end() ? 0 : dismissed->second;
  // Written as JSON, so that two different permissions never give the same text, whatever the names contain.
  const std::string facts = Engine::Json::Write(Engine::ValueList{socketId, channel, member, dismissals});
  return "sample:" + Engine::Hex(Engine::Hmac("sha256", _secret, facts));
}
std::string RealtimeService::Admission(const std::string& socketId, const std::string& channel,
                                       const std::string& member) const {
  std::lock_guard lock(_lock);
  return Permission(socketId, channel, member);
}

// Returns the id of the subscribing member. Only permissions for presence channels contain one.
static std::string MemberOf(const Engine::Any& subscription) {
  auto facts = Engine::Json::TryParse(subscription["channel_data"].ToText());
  return facts ? (*facts)["user_id"].ToText() : "";
}

void RealtimeService::Subscribe(const Peer& peer, Caller& caller, const Engine::Any& data) {
  const std::string channel = data["channel"].ToText(), member = MemberOf(data);
  if (!IsOpenToAll(channel) && data["auth"].ToText() != Permission(caller.SocketId, channel, member)) {
    peer->Send(Message("pusher_internal:subscription_error", "{}", channel));
    return;
  }
  const std::vector<std::string> before = Members(channel);
  caller.Channels[channel] = member;
  std::string facts = "{}";
  if (IsPresence(channel)) {
    Engine::ValueList ids;
    for (const std::string& id : Members(channel)) ids.push_back(id);
    facts = Engine::Json::Write(Engine::ValueMap{{"presence", Engine::ValueMap{{"count", ids.size()}, {"ids", ids}}}});
    if (std::ranges::find(before, member) == before.end()) {
      SendToOthers(&peer, channel, MemberNews("pusher_internal:member_added", channel, member));
    }
  }
  peer->Send(Message("pusher_internal:subscription_succeeded", facts, channel));
}

void RealtimeService::Unsubscribe(const Peer& peer, Caller& caller, const std::string& channel) {
  auto listened = caller.Channels.extract(channel);
  if (!listened || !IsPresence(channel)) return;
  const std::vector<std::string> left = Members(channel);
  // The member is still subscribed on another connection.
  if (std::ranges::find(left, listened.mapped()) != left.end()) return;
  SendToOthers(&peer, channel, MemberNews("pusher_internal:member_removed", channel, listened.mapped()));
}

void RealtimeService::Dismiss(const std::string& channel, const std::string& member) {
  std::lock_guard lock(_lock);
  ++_dismissals[{channel, member}];
  for (auto& [peer, caller] : _callers) {
    const auto listened = caller.Channels.find(channel);
    if (listened != caller.Channels.end() && listened->second == member) Unsubscribe(peer, caller, channel);
  }
}

std::vector<std::string> RealtimeService::Members(const std::string& channel) const {
  const auto shown = _shownPresent.find(channel);
  std::set<std::string> members = shown == _shownPresent.end() ? std::set<std::string>() : shown->second;
  for (const auto& [peer, caller] : _callers) {
    if (auto listened = caller.Channels.find(channel); listened != caller.Channels.end()) {
      members.insert(listened->second);
    }
  }
  return {members.begin(), members.end()};
}

void RealtimeService::ShowPresent(const std::string& channel, std::set<std::string> members) {
  std::lock_guard lock(_lock);
  _shownPresent[channel] = std::move(members);
}

size_t RealtimeService::Listeners(const std::string& channel) const {
  std::lock_guard lock(_lock);
  return size_t(
      std::ranges::count_if(_callers, [&](const auto& one) { return one.second.Channels.contains(channel); }));
}

// ---- Messages

void RealtimeService::SetFaults(Faults faults) {
  std::lock_guard lock(_lock);
  _faults = faults;
}

void RealtimeService::Send(const Peer& peer, Caller& caller, const std::string& text) {
  ++caller.SentTexts;
  auto isDue = [&](int32_t every) { return every > 0 && caller.SentTexts % every == 0; };
  if (_lost > 0) {
    --_lost;
  } else if (isDue(_faults.Held) && caller.Held.empty()) {
    caller.Held = text;
  } else if (!isDue(_faults.Lost)) {
    peer->Send(text);
    if (isDue(_faults.Doubled)) peer->Send(text);
    if (!caller.Held.empty()) peer->Send(std::exchange(caller.Held, ""));
  }
}

void RealtimeService::SendToOthers(const Peer* sender, const std::string& channel, const std::string& text) {
  for (auto& [peer, caller] : _callers) {
    if ((!sender || peer != *sender) && caller.Channels.contains(channel)) Send(peer, caller, text);
  }
}

void RealtimeService::Push(const std::string& channel, const std::string& event, const std::string& data,
                           const std::string& sender) {
  std::lock_guard lock(_lock);
  SendToOthers(nullptr, channel, Message(event, data, channel, sender));
}

// Counts an event of a member, on all connections together. Returns false above the limit: a client processes one event
// per frame, and others need their share. A chat message counts twice, because it is also saved by a call.
bool RealtimeService::Allow(const std::string& member) {
  static constexpr int32_t maximum = 20;
  const auto now = std::chrono::steady_clock::now();
  if (now - _second >= std::chrono::seconds(1)) {
    _second = now;
    _sentEvents.clear();
  }
  return ++_sentEvents[member] <= maximum;
}
bool RealtimeService::AllowSending(const std::string& member) {
  std::lock_guard lock(_lock);
  return Allow(member);
}

void RealtimeService::Receive(const Peer& peer, const std::string& text) {
  std::lock_guard lock(_lock);
  Caller& caller = _callers[peer];
  auto message = Engine::Json::TryParse(text);
  if (!message) return peer->Send(Problem(4200, "Invalid JSON"));
  const std::string event = (*message)["event"].ToText(), channel = (*message)["channel"].ToText();
  if (event == "pusher:ping") {
    peer->Send(Message("pusher:pong", "{}"));
  } else if (event == "pusher:pong") {
    caller.OwesPong = false;
  } else if (event == "pusher:subscribe") {
    Subscribe(peer, caller, (*message)["data"]);
  } else if (event == "pusher:unsubscribe") {
    Unsubscribe(peer, caller, (*message)["data"]["channel"].ToText());
  } else if (event.starts_with("client-") && !IsOpenToAll(channel) && caller.Channels.contains(channel)) {
    const std::string& member = caller.Channels[channel];
    if (!Allow(member.empty() ? caller.SocketId : member)) {
      return peer->Send(Problem(4301, "Nobody may send so many events"));
    }
    SendToOthers(&peer, channel, Message(event, (*message)["data"].ToText(), channel, member));
  } else {
    peer->Send(Problem(4300, "Nobody may send this event there"));
  }
}

}  // namespace Quib::Samples
