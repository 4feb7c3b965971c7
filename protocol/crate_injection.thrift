// Events in which players get extra crates in waves. Timestamps are server time in milliseconds; start and end are
// inclusive.
namespace * quib.protocol.crate_injection

include "assets.thrift"

struct TCrateInjectionEventConfig {
  1: optional i32 priority
  2: optional string identifier
  3: optional map<assets.TEAssetType, string> assetMap
  4: optional map<string, string> localizationKeysMap
  5: optional i64 startTimestamp
  6: optional i64 endTimestamp
  7: optional list<string> crateIds
}

struct TCrateInjectionWave {
  1: optional string eventIdentifier
  2: optional i64 startTimestamp
  3: optional i64 endTimestamp
}

struct TListCrateInjectionEventConfigsResponse {
  1: optional list<TCrateInjectionEventConfig> events
}

struct TListCrateInjectionWavesResponse {
  1: optional list<TCrateInjectionWave> waves
}
