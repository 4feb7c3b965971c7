// Chat: the realtime channels, and the history stored by the server.
namespace * quib.protocol.chat

enum TEChannelType {
  GLOBAL_CHANNEL = 0,  // names begin with "global-"
  ALLIANCE_CHANNEL = 1,  // "presence-alliance-"
  PERSONAL_CHANNEL = 2,  // "private-player-"
}

enum TESystemMessageType {
  MEMBER_JOINED_ALLIANCE = 0,
  MEMBER_LEFT_ALLIANCE = 1,
  MEMBER_KICKED_ALLIANCE = 2,
  REACHED_CRATE_LEVEL = 3,
}

// An application at the realtime channel service.
struct TPusherConfig {
  1: optional string id
  2: optional string name
  3: optional string appId
  4: optional string appKey  // public: every client connects with it
  5: optional string appCluster
  6: optional i32 maxMessagesToKeepPerChannel
}

struct TListPusherConfigResponse {
  1: optional list<TPusherConfig> pusherConfigList
}

struct TSaveMessageRequest {
  1: optional string message
  2: optional string channelName
}

struct TRetrieveMessagesRequest {
  1: optional string channelName
}

struct TChannelMessage {
  1: optional string playerIdentifier
  2: optional string playerName
  3: optional i64 timestamp  // server time in milliseconds
  4: optional string message
}

// A notice between the players' messages. A new one is also sent as a "client-send-system-message" on the alliance's
// channel, since the client reads the history only when it connects.
struct TSystemMessage {
  1: optional i64 timestamp  // server time in milliseconds
  2: optional string localizationKey
  3: optional list<string> parameters  // of the localized text; the first is a player's name
  4: optional string deeplink
  5: optional string backgroundColor  // "#" and hexadecimal digits
  6: optional string playerIdentifier  // the player to whom the notice refers
}

struct TRetrieveMessagesResponse {
  1: optional list<TChannelMessage> channelMessages
  2: optional list<TSystemMessage> systemMessages
}
