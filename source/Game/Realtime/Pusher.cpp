#include "source/Game/Realtime/Pusher.h"

#include "client/QuibPlatformFacade.h"
#include "engine/assets/DataAsset.h"
#include "engine/assets/Resources.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/net/WebRequest.h"
#include "source/Game/Realtime/PusherEventDispatcher.h"

namespace Belvox {

// The address of the service, and the client's name. Without a host, the service has the host of the game's server.
struct RealtimeHost : Engine::DataAsset {
  std::string Host, ClientName;
  DESCRIBED(RealtimeHost)
};
DESCRIBE(RealtimeHost, Engine::DataAsset, Host, ClientName);

// ---- Texts

static void Write(ELogLevel level, const std::string& text) {
  if (PusherSettings::LogLevel < level) return;
  const std::string line = "[Pusher] " + text;
  if (level == ELogLevel::Error) return Engine::Log::Error(line);
  if (level == ELogLevel::Warning) return Engine::Log::Warning(line);
  Engine::Log::Info(line);
}

Engine::Any ReadObject(const std::string& json) {
  const auto value = Engine::Json::TryParse(json);
  if (!value) return {};
  if (value->Is<Engine::ValueMap>()) return *value;
  Write(ELogLevel::Warning, "Invalid json, exception while parsing: no object");
  return {};
}

static std::string TextOf(const Engine::Any& member) {
  return member.Is<Engine::ValueMap>() || member.Is<Engine::ValueList>() ? Engine::Json::Write(member)
                                                                         : member.ToText();
}

// Overwrites the user id in the message by the sender that the service reports, because the sender could write any id.
static std::string WithSender(const std::string& data, const Engine::Any& sender) {
  Engine::Any object = ReadObject(data);
  if (object.IsNone()) return data;
  object.Set("user_id", sender.ToText());
  return Engine::Json::Write(object);
}

// ---- The connection

Connection::Connection(std::string url) : _url(std::move(url)) {
  _backoff.SetMaximumWaitingTime(30);  // seconds; short, so that the player soon gets the news after a long tunnel
  _socket.Opened.Add([] { Write(ELogLevel::Log, "Websocket opened successfully."); });
  _socket.Closed.Add(Engine::Bind<&Connection::HandleClosed>(this));
  _socket.Failed.Add([](const std::string& error) { Write(ELogLevel::Error, "Websocket error: " + error); });
  _socket.Received.Add(Engine::Bind(this, [this](const std::string& text) { Received.Raise(text); }));
}

void Connection::ChangeState(ConnectionState state) {
  if (state == State) return;
  Write(ELogLevel::Log, "Connection state changed: " + Engine::EnumName(State) + " -> " + Engine::EnumName(state));
  State = state;
  ConnectionStateChanged.Raise(*this, state);
}

void Connection::Connect() {
  Write(ELogLevel::Log, "Connecting to url: '" + _url + "'");
  Engine::Routines::Stop(_reconnect);
  _allowReconnect = true;
  _socket.Connect(_url);
  ChangeState(ConnectionState::Connecting);
}

void Connection::Disconnect() {
  _allowReconnect = false;
  Engine::Routines::Stop(_reconnect);
  _socket.Close();
  ChangeState(ConnectionState::Disconnected);
}

void Connection::Send(const std::string& text) {
  if (State == ConnectionState::Connected) _socket.Send(text);
}

void Connection::HasOpened(std::string socketId) {
  SocketID = std::move(socketId);
  _backoff.Reset();
  ChangeState(ConnectionState::Connected);
  Connected.Raise(*this);
}

void Connection::HandleClosed() {
  Write(ELogLevel::Log, "Websocket connection has been closed");
  if (_allowReconnect) _reconnect = Engine::Routines::Start(ConnectLater());
  ChangeState(ConnectionState::Disconnected);
}

Engine::Routine Connection::ConnectLater() {
  const float wait = _backoff.CurrentWaitingTime();
  _backoff.IncrementWaitingTime();
  co_await Engine::RealSeconds(wait);
  Connect();
}

// ---- Connecting the client

Pusher::Pusher(PusherSettings settings, PusherEventDispatcher& dispatcher)
    : EventEmitter(dispatcher), _settings(std::move(settings)), _dispatcher(dispatcher) {
  if (_settings.HttpAuthUrl.empty()) {
    throw PusherException("Missing PusherSetting endpoint", ErrorCodes::ConnectionFailed);
  }
}

static std::string HostOf(const std::string& url) {
  const size_t start = url.find("://") + 3;
  return url.substr(start, url.find('/', start) - start);
}

std::string Pusher::Url() const {
  const auto host = Engine::Resources::Load<RealtimeHost>("data/RealtimeHost");
  if (!host) throw PusherException("The address of the realtime service isn't set", ErrorCodes::ConnectionFailed);
  const std::string place = host->Host.empty() ? HostOf(_settings.HttpAuthUrl) : host->Host;
  return (_settings.Encrypted ? "wss://" : "ws://") + place + "/app/" + _settings.AppKey +
         "?protocol=5&client=" + host->ClientName + "&version=" + std::string(PusherSettings::ClientVersion);
}

void Pusher::Connect() {
  const bool isConnecting = State() == ConnectionState::Connecting || (_connection && _connection->IsComingBack());
  if (isConnecting || State() == ConnectionState::Connected) {
    const std::string state = isConnecting ? "Connecting" : "Connected";
    return Write(ELogLevel::Warning, "Attempt to connect when connection is already in '" + state +
                                         "' state. New attempt has been ignored.");
  }
  Engine::Routines::Stop(_connect);
  _connect = Engine::Routines::Start(ConnectWhenAuthenticated());
}

Engine::Routine Pusher::ConnectWhenAuthenticated() {
  co_await Engine::Until([this] { return !IsAuthenticating(); });
  if (!_connection) {
    _connection = Engine::MakeOwned<Connection>(Url());
    _connection->Received.Add(Engine::Bind<&Pusher::Receive>(this));
    _connection->Connected.Add(Engine::Bind(this, [this](Connection&) { Connected.Raise(*this); }));
    _connection->ConnectionStateChanged.Add(
        Engine::Bind(this, [this](Connection&, ConnectionState state) { ConnectionStateChanged.Raise(*this, state); }));
  }
  _connection->Connect();
}

void Pusher::Disconnect() {
  Engine::Routines::Stop(_connect);
  if (_connection) _connection->Disconnect();
}

Engine::Routine Pusher::DisconnectWhenAuthenticated() {
  co_await Engine::Until([this] { return !IsAuthenticating(); });
  Disconnect();
}

// ---- Incoming messages

void Pusher::Receive(const std::string& text) {
  Write(ELogLevel::Log, "Websocket message received: " + text);
  const Engine::Any message = ReadObject(text);
  if (message.IsNone()) return Write(ELogLevel::Error, "Invalid PusherEventData: '" + text + "'");
  const std::string eventName = TextOf(message["event"]), channelName = TextOf(message["channel"]);
  std::string data = TextOf(message["data"]);
  if (eventName.starts_with("client-")) data = WithSender(data, message["user_id"]);
  EmitEvent(eventName, data);
  if (eventName.starts_with("pusher")) {
    HandleProtocolEvent(eventName, data, channelName);
  } else if (Channel* channel = Find(channelName)) {
    channel->EmitEvent(eventName, data);
  }
}

void Pusher::HandleProtocolEvent(const std::string& eventName, const std::string& data,
                                 const std::string& channelName) {
  if (eventName == "pusher:connection_established") {
    _connection->HasOpened(ReadObject(data)["socket_id"].ToText());
  } else if (eventName == "pusher:ping") {  // the service closes a connection that doesn't answer
    _connection->Send(R"({"event":"pusher:pong","data":"{}"})");
  } else if (eventName == "pusher:error") {
    const Engine::Any error = ReadObject(data);
    Write(ELogLevel::Error, "Websocket error: " + error["message"].ToText() + " (" + error["code"].ToText() + ")");
  } else if (eventName == "pusher_internal:subscription_succeeded") {
    _failureListeners.erase(channelName);
    if (Channel* channel = Find(channelName)) channel->SubscriptionSucceeded(data);
  } else if (eventName == "pusher_internal:subscription_error") {
    Write(ELogLevel::Error, "Websocket error: Error received on channel subscriptions: " + data);
    Refuse(channelName);
  } else if (eventName == "pusher_internal:member_added" || eventName == "pusher_internal:member_removed") {
    HandleMember(eventName, data, channelName);
  }
}

void Pusher::HandleMember(const std::string& eventName, const std::string& data, const std::string& channelName) {
  auto* channel = dynamic_cast<PresenceChannel*>(Find(channelName));
  if (!channel) {
    return Write(ELogLevel::Warning, "Received a presence event on channel '" + channelName +
                                         "', however there is no presence channel which matches.");
  }
  eventName.ends_with("added") ? channel->AddMember(data) : channel->RemoveMember(data);
}

Channel* Pusher::Find(const std::string& channelName) const {
  auto channel = _channels.find(channelName);
  return channel == _channels.end() ? nullptr : channel->second.get();
}

// ---- Subscriptions

static Engine::Owned<Channel> MakeChannel(const std::string& name, Pusher& pusher) {
  switch (Channel::TypeOf(name)) {
    case EChannelType::Private:
      return Engine::MakeOwned<PrivateChannel>(name, pusher);
    case EChannelType::Presence:
      return Engine::MakeOwned<QuibPresenceChannel>(name, pusher);
    default:
      return Engine::MakeOwned<Channel>(name, pusher);
  }
}

Engine::Ref<Channel> Pusher::Subscribe(const std::string& channelName, const std::string& playerId,
                                       NameHandler failed) {
  if (State() != ConnectionState::Connected) {
    Write(ELogLevel::Warning, "You must wait for Pusher to connect before you can subscribe to a channel");
    return {};
  }
  if (Channel* known = Find(channelName)) {
    if (known->SocketID == SocketID()) {
      Write(ELogLevel::Log, "Channel '" + channelName + "' is already subscribed to.");
      return *known;
    }
    known->Unsubscribe();  // the service has forgotten a channel of an earlier connection
  }
  Engine::Ref<Channel> made = *(_channels[channelName] = MakeChannel(channelName, *this));
  _failureListeners[channelName] = std::move(failed);
  if (Channel::TypeOf(channelName) == EChannelType::Public) {
    SendSubscription(channelName, {});
  } else {
    Authorize(channelName, playerId);
  }
  return made;
}

void Pusher::SendSubscription(const std::string& channelName, const Engine::Any& admission) {
  Engine::ValueMap data{{"channel", channelName}};
  if (!admission.IsNone()) data["auth"] = admission["auth"].ToText();
  if (const std::string facts = admission["channel_data"].ToText(); !facts.empty()) data["channel_data"] = facts;
  _connection->Send(Engine::Json::Write(Engine::ValueMap{{"event", "pusher:subscribe"}, {"data", data}}));
}

Engine::Owned<Channel> Pusher::Unsubscribe(const std::string& channelName) {
  if (_connection) {
    _connection->Send(Engine::Json::Write(
        Engine::ValueMap{{"event", "pusher:unsubscribe"}, {"data", Engine::ValueMap{{"channel", channelName}}}}));
  }
  _authorizations.erase(channelName);
  _failureListeners.erase(channelName);
  auto channel = _channels.extract(channelName);
  return channel ? std::move(channel.mapped()) : nullptr;
}

void Pusher::Refuse(const std::string& channelName) {
  auto failed = _failureListeners.extract(channelName);
  const Engine::Owned<Channel> channel = Unsubscribe(channelName);  // so that the next subscription asks again
  if (failed) failed.mapped()(channelName);
}

void Pusher::Trigger(const std::string& channelName, const std::string& eventName, const std::string& data) {
  if (!_connection) return;
  _connection->Send(
      Engine::Json::Write(Engine::ValueMap{{"event", eventName}, {"data", data}, {"channel", channelName}}));
}

// ---- Authorization by the game's server

void Pusher::Authorize(const std::string& channelName, const std::string& playerId) {
  auto request = Engine::MakeOwned<Engine::WebRequest>("POST", _settings.HttpAuthUrl);
  request->Headers = {{"Content-Type", "application/json"},
                      {"playerId", playerId},
                      {"accessToken", Quib::Client::QuibPlatformFacade::Instance().AccessToken()}};
  request->FollowsRedirections = false;
  request->TimeoutSeconds = AuthorizationTimeoutSeconds;
  const std::string body = "{\"channelName\": " + Engine::Json::Write(channelName) +
                           ", \"socketId\": " + Engine::Json::Write(SocketID()) + "}";
  request->Body.assign(body.begin(), body.end());
  Write(ELogLevel::Log, "Authorize data: " + _settings.HttpAuthUrl + " | " + body);
  const auto response = request->Send();
  _authorizations[channelName] = std::move(request);
  response.WhenDone(Engine::Bind(this, [this, channelName, socketId = SocketID()](const Engine::WebReply& reply) {
    HandleAuthorization(channelName, socketId, reply);
  }));
}

void Pusher::HandleAuthorization(const std::string& channelName, const std::string& socketId,
                                 const Engine::WebReply& reply) {
  const auto request = _authorizations.extract(channelName);
  const bool isGood = reply.Result == Engine::WebResult::Success && reply.Status == 200 && !reply.Body.empty();
  if (!isGood || socketId != SocketID()) {  // the permission holds for one connection only
    Write(ELogLevel::Error, "Authentication failed. " + reply.Error);
    return Refuse(channelName);
  }
  Write(ELogLevel::Log, "Got reply from server auth: " + std::to_string(reply.Body.size()) + " bytes");
  SendSubscription(channelName, ReadObject(reply.Text()));
}

}  // namespace Belvox
