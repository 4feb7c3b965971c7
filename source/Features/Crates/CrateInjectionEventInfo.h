#pragma once

#include "source/Common/Util/TextIn.h"
#include "source/Game/Catalogue/Models/AssetMap.h"
#include "source/Game/Catalogue/Models/ILocalizableItem.h"

namespace Quib {

namespace Client {
struct TCrateInjectionEventConfig;
}

// An event that changes the contents of some crates. Times are the server's, in milliseconds.
struct CrateInjectionEventConfig : IAssetMapHolder, ILocalizableItem {
  std::string Identifier, RecurrenceIdentifer;  // the second differs each time that the event recurs
  int32_t Priority = 0;
  int64_t StartTime = 0, EndTime = 0;
  std::vector<std::string> CrateIds;
  Client::SortedMap<std::string, std::string> LocalizationMap;
  AssetMap Assets;

  CrateInjectionEventConfig() = default;
  explicit CrateInjectionEventConfig(const Client::TCrateInjectionEventConfig& record);
  const std::string& ItemName() const override { return _itemName; }
  const AssetMap& AssetsMap() const override { return Assets; }
  std::string GetLocalizationKey(std::string_view keyType) const override { return TextIn(LocalizationMap, keyType); }

 private:
  std::string _itemName;  // always empty: the event has no name
};

// A period within the event in which the crates are changed.
struct CrateInjectionWaveInfo {
  std::string EventIdentifier;
  int64_t StartTime = 0, EndTime = 0;
};

struct CrateInjectionEventInfo {
  NESTED_ENUM(WaveState, HasCurrent = 0, HasNext = 1, None = 2)
  struct WaveStateInfo {
    WaveState State = WaveState::None;
    int64_t Timestamp = 0;  // when the current one ends, or the next one begins
    bool operator==(const WaveStateInfo&) const = default;
  };

  std::shared_ptr<const CrateInjectionEventConfig> Config;
  std::vector<CrateInjectionWaveInfo> Waves;

  bool CheckIsCurrentlyActive(int64_t now) const {
    return Config && Config->StartTime <= now && now <= Config->EndTime;
  }
  WaveStateInfo GetCurrentWaveStateInfo(int64_t now) const;
};

}  // namespace Quib
