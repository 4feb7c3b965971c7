// Settings of the home screen: characters in the scene, loading images, and the number of popups.
namespace * quib.protocol.home_screen

struct THomeScreenSlot {
  1: optional list<string> requiredCharacterList  // one of them is placed there
}

struct THomeScreenSlotLiveOpsEventInfo {
  1: optional string characterIdentifier
  2: optional i32 priority  // lower first
  3: optional i64 startDate  // milliseconds, like the two below
  4: optional i64 endDate
  5: optional i64 duration
}

struct TListHomeScreenSlotLiveOpsEventInfo {
  1: optional list<THomeScreenSlotLiveOpsEventInfo> slots
}

// Both by the name of a spot in the home scene: "gate", "fountain", "well", "market" or "harbour".
struct THomeScreenSlotResponse {
  1: optional map<string, THomeScreenSlot> defaultSlotMapping
  // Takes precedence over the default.
  2: optional map<string, TListHomeScreenSlotLiveOpsEventInfo> liveOpsEventsSlotMapping
}

struct TLoadingScreen {
  1: optional string assetId  // of a PNG image
  2: optional i32 priority  // lower first
}

struct TListLoadingScreensResponse {
  1: optional list<TLoadingScreen> loadingScreens
}

struct TGetPopUpManagerConfigRequest {
  1: optional bool isNewSession
}

// The number of popups that may open automatically. Negative: no limit; absent: no popups.
struct TGetPopUpManagerConfigResponse {
  1: optional i32 maxPopupsThisSession
  2: optional i32 maxPopupsHome  // during one visit to the home screen
}
