#pragma once

#include "source/Common/Util/TextIn.h"
#include "source/Game/Catalogue/Models/AssetMap.h"
#include "source/Game/Catalogue/Models/ILocalizableItem.h"

namespace Quib {

namespace Client {
struct TCrateInjectionEventConfig;
}

// An event that puts other things into some crates. Times are the server's, in milliseconds.
struct CrateInjectionEventConfig : IAssetMapHolder, ILocalizableItem {
  std::string Identifier, RecurrenceIdentifer;  // the latter: of this time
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
  std::string _itemName;  // the event has no name
};

// A while within the event in which it has an effect.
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
