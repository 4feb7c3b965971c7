// Notifications that the device shows without a server: their conditions and texts.
namespace * quib.protocol.notifications

include "assets.thrift"

enum TELocalNotificationCategory {
  CRATE_OPEN = 0,
  LAPSED = 1,  // the player has stayed away
  PVP = 2,
  CRATE_DELIVERY = 3,
  DAILY_MISSIONS = 4,
  ENERGY = 5,
  ACTION_COMPLETED = 6,
  ACTION_IDLE = 7,
  CAMPAIGN_ENERGY = 8,
  LEADERBOARD_PAYOUT = 9,
  ARENA_CALL_TO_ACTION_LONG = 10,
  ARENA_CALL_TO_ACTION_SHORT = 11,
  GAME_ENERGY = 12,
  ALLIANCE_WARS_GAME_ENERGY = 13,
}

// In each category, the one with the lowest priority value is used.
struct TLocalNotification {
  1: optional string id
  2: optional string name
  3: optional i32 priority
  4: optional string deepLink
  5: optional list<string> notificationConfigList  // ids of contents, of which the first is used
  6: optional TELocalNotificationCategory category
  7: optional string energyId  // for GAME_ENERGY
}

struct TListLocalNotificationResponse {
  1: optional list<TLocalNotification> localNotificationList
}

struct TNotificationContent {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional map<string, string> localizationKeysMap  // by role: "DESCRIPTION", with one placeholder
}

struct TListNotificationContentResponse {
  1: optional list<TNotificationContent> notificationContentList
}
