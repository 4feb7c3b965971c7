// What the home screen shows: characters in the scene, loading images, the number of popups.
namespace * quib.protocol.home_screen

struct THomeScreenSlot {
  1: optional list<string> requiredCharacterList  // any of them may stand there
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
  // Goes before the default.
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

// How many popups may open by themselves; negative: any number; left out: none.
struct TGetPopUpManagerConfigResponse {
  1: optional i32 maxPopupsThisSession
  2: optional i32 maxPopupsHome  // during one visit to the home screen
}
