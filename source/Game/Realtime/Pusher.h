#pragma once

#include "engine/core/Any.h"
#include "engine/core/Error.h"
#include "engine/core/Routine.h"
#include "engine/net/WebRequest.h"
#include "engine/net/WebSocket.h"
#include "source/Common/Assets/FibonacciBackoff.h"
#include "source/Game/Realtime/Channel.h"

namespace Belvox {

ENUM(ConnectionState, Initialized = 0, Connecting = 1, Connected = 2, Unavailable = 3, Failed = 4, Disconnected = 5);

// Codes below 5000 are the service's.
ENUM(ErrorCodes, Unknown = 0, MustConnectOverSSL = 4000, ApplicationDoesNotExist = 4001, ApplicationDisabled = 4003,
     ApplicationOverConnectionQuota = 4004, PathNotFound = 4005, ClientOverRateLimit = 4301, ConnectionFailed = 5000,
     ChannelAuthorizerNotSet = 5001, NotConnected = 5002, SubscriptionError = 5003);
struct PusherException : Engine::Error {
  PusherException(const std::string& message, ErrorCodes code) : Error(message), PusherCode(code) {}
  ErrorCodes PusherCode;
};

ENUM(ELogLevel, None = 0, Error = 1, Warning = 3, Log = 7);
struct PusherSettings {
  std::string AppKey;  // public, part of the address
  bool Encrypted = true;
  std::string HttpAuthUrl;  // where the game's server authorizes players for channels

  static constexpr std::string_view ClientVersion = "1.0";
  static inline ELogLevel LogLevel = ELogLevel::Log;
};

// Parses a text as a JSON object. Returns none if it isn't one.
Engine::Any ReadObject(const std::string& json);

// A connection to the service. It reconnects whenever it breaks, after pauses that grow until the service has
// responded.
class Connection : public Engine::Object {
 public:
  explicit Connection(std::string url);
  void Connect();
  void Disconnect();
  void Send(const std::string& text);  // dropped if there is no connection
  bool IsComingBack() const { return _reconnect.IsRunning(); }
  void HasOpened(std::string socketId);  // the service has accepted the connection

  std::string SocketID;
  ConnectionState State = ConnectionState::Initialized;
  Engine::Event<Connection&> Connected;
  Engine::Event<Connection&, ConnectionState> ConnectionStateChanged;
  Engine::Event<const std::string&> Received;

 private:
  void ChangeState(ConnectionState state);
  void HandleClosed();
  Engine::Routine ConnectLater();

  std::string _url;
  Engine::WebSocket _socket;
  bool _allowReconnect = false;
  Quib::FibonacciBackoff _backoff;
  Engine::RoutineHandle _reconnect;
};

// The client of the hosted realtime service. Uses a single connection. Main thread only.
class Pusher : public EventEmitter {
 public:
  using NameHandler = Engine::Callback<void(const std::string& channelName)>;
  // How long the server may take to authorize the player for a channel. Until then the game neither connects nor
  // disconnects.
  static inline int32_t AuthorizationTimeoutSeconds = 30;

  Pusher(PusherSettings settings, PusherEventDispatcher& dispatcher);  // throws PusherException without a HttpAuthUrl

  void Connect();
  void Disconnect();
  Engine::Routine DisconnectWhenAuthenticated();

  // Returns null without a connection. If this connection already has the channel, returns it as it is, subscribed or
  // not yet.
  Engine::Ref<Channel> Subscribe(const std::string& channelName, const std::string& playerId, NameHandler failed);
  // Returns the removed channel, in case the caller still needs it.
  Engine::Owned<Channel> Unsubscribe(const std::string& channelName);
  void Trigger(const std::string& channelName, const std::string& eventName, const std::string& data);

  std::string SocketID() const { return _connection ? _connection->SocketID : ""; }
  ConnectionState State() const { return _connection ? _connection->State : ConnectionState::Disconnected; }
  bool IsAuthenticating() const { return !_authorizations.empty(); }
  const std::map<std::string, Engine::Owned<Channel>>& Channels() const { return _channels; }
  PusherEventDispatcher& Dispatcher() const { return _dispatcher; }

  Engine::Event<Pusher&> Connected;
  Engine::Event<Pusher&, ConnectionState> ConnectionStateChanged;

 private:
  Engine::Routine ConnectWhenAuthenticated();
  std::string Url() const;

  void Receive(const std::string& text);
  void HandleProtocolEvent(const std::string& eventName, const std::string& data, const std::string& channelName);
  void HandleMember(const std::string& eventName, const std::string& data, const std::string& channelName);
  Channel* Find(const std::string& channelName) const;

  void Authorize(const std::string& channelName, const std::string& playerId);
  void HandleAuthorization(const std::string& channelName, const std::string& socketId, const Engine::WebReply& reply);
  void SendSubscription(const std::string& channelName, const Engine::Any& admission);
  void Refuse(const std::string& channelName);

  PusherSettings _settings;
  PusherEventDispatcher& _dispatcher;
  Engine::Owned<Connection> _connection;
  std::map<std::string, Engine::Owned<Channel>> _channels;
  std::map<std::string, NameHandler> _failureListeners;  // by channel, until it is subscribed
  std::map<std::string, Engine::Owned<Engine::WebRequest>> _authorizations;
  Engine::RoutineHandle _connect;
};

}  // namespace Belvox
