// The places in the game where a player can get an item.
namespace * quib.protocol.reverse_lookup

struct TGetReverseLookupTargetsRequest {
  1: optional list<string> requestedModels  // items
}

struct TReverseLookupTarget {
  1: optional string id
  2: optional string iconUrl
  3: optional string localizedTitle  // a localization key
  4: optional string localizedDescription  // a localization key
  5: optional string deepLink
}

struct TReverseLookupResult {
  1: optional TReverseLookupTarget reverseLookupTarget
  2: optional list<string> relatedModels
}

struct TReverseLookupSearchResponse {
  1: optional list<TReverseLookupResult> results
  2: optional string resourcesBasePath
}
