#pragma once

#include "protocol/arena_config.h"
#include "source/Features/AllianceWars/Models/EAllianceWarsPhase.h"
#include "source/Features/AllianceWars/Models/WarMapConfig.h"
#include "source/Game/Catalogue/Models/AssetMap.h"

namespace Quib {

namespace Client {
struct AllianceWarConfig;
struct TAllianceWarsMilestone;
struct WarMapPreview;
}  // namespace Client

// What an alliance of so many members would fight on.
struct AllianceWarsWarMapPreviewData {
  std::string MapId;
  int32_t MinEligiblePlayers = 0, MaxEligiblePlayers = 0;
  std::vector<Client::TRankedReward> AllianceRankPlayerRewards;
  std::map<std::string, std::string> LocalizationMap;  // "TITLE"
  Quib::AssetMap AssetMap;

  explicit AllianceWarsWarMapPreviewData(const Client::WarMapPreview& /*record*/) {
    Engine::NotBuilt("AllianceWarsWarMapPreviewData");
  }
};

// A reward for so many war coins that the player himself has collected.
struct AllianceWarsMilestone {
  int32_t MinScore = 0;
  std::string RewardHashIdentifier, MilestoneBanner;
  std::map<std::string, std::string> LocalizationKeyMap;

  explicit AllianceWarsMilestone(const Client::TAllianceWarsMilestone& /*record*/) {
    Engine::NotBuilt("AllianceWarsMilestone");
  }
  std::string ToString() const { Engine::NotBuilt("AllianceWarsMilestone::ToString"); }
};

// How a war was set up, and when each of its phases is. All times are the server's, in milliseconds.
class AllianceWarsConfigurationData : public Engine::Object {
 public:
  std::shared_ptr<WarMapConfig> WarMap;  // none before there is one
  std::vector<Client::TRankedReward> AllianceRankReward, IndividualRewards;
  std::vector<AllianceWarsWarMapPreviewData> WarMapPreviews;
  std::string EnergyId;

  AllianceWarsConfigurationData(const Client::AllianceWarConfig& /*record*/, int64_t /*startDate*/) {
    Engine::NotBuilt("AllianceWarsConfigurationData");
  }
  int64_t GetStartDatePhase(EAllianceWarsPhase /*phase*/) const {
    Engine::NotBuilt("AllianceWarsConfigurationData::GetStartDatePhase");
  }
  int64_t GetPhaseEndTimestamp(EAllianceWarsPhase /*phase*/) const {
    Engine::NotBuilt("AllianceWarsConfigurationData::GetPhaseEndTimestamp");
  }
  int64_t GetPhaseDuration(EAllianceWarsPhase /*phase*/) const {  // seconds that are left; below 0: it is over
    Engine::NotBuilt("AllianceWarsConfigurationData::GetPhaseDuration");
  }
};

}  // namespace Quib
