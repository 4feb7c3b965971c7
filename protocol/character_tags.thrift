// Live events that feature some characters for a while.
namespace * quib.protocol.character_tags

struct TToonTags {
  1: optional string eventId
  2: optional list<string> affectedToons
  3: optional string titleLocalizationKey
  4: optional string descriptionLocalizationKey
  5: optional string assetPath
  6: optional i64 recurrenceEnd  // server time in milliseconds; 0: no end
}

struct TListToonTagsResponse {
  1: optional list<TToonTags> activeToonTags
}

// The same data, sent with the player's models.
struct TToonTagsLiveOpsEventResponse {
  1: optional string eventId
  2: optional list<string> affectedToons
  3: optional string titleLocalizationKey
  4: optional string descriptionLocalizationKey
  5: optional string assetPath
  6: optional i64 recurrenceEnd
}

struct TListToonTagsLiveOpsResponse {
  1: optional list<TToonTagsLiveOpsEventResponse> activeToonTags
}
