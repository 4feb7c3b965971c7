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

// The map for a certain number of fighters.
struct AllianceWarsWarMapPreviewData {
  std::string MapId;
  int32_t MinEligiblePlayers = 0, MaxEligiblePlayers = 0;
  std::vector<Client::TRankedReward> AllianceRankPlayerRewards;
  std::map<std::string, std::string> LocalizationMap;  // the key says what the text is for, such as "TITLE"
  Quib::AssetMap AssetMap;

  explicit AllianceWarsWarMapPreviewData(const Client::WarMapPreview& record);
  std::string TitleKey() const;  // "" if it has none
  std::string IconPath() const;  // "" if it has none
};

// A reward for war coins that the player has collected.
struct AllianceWarsMilestone {
  int32_t MinScore = 0;
  std::string RewardHashIdentifier, MilestoneBanner;
  std::map<std::string, std::string> LocalizationKeyMap;

  explicit AllianceWarsMilestone(const Client::TAllianceWarsMilestone& record);
};

// A war's set-up and the times of its phases. All times are the server's, in milliseconds.
class AllianceWarsConfigurationData : public Engine::Object {
 public:
  std::shared_ptr<WarMapConfig> WarMap;  // null before there is a map
  std::vector<Client::TRankedReward> AllianceRankReward, IndividualRewards;
  std::vector<AllianceWarsWarMapPreviewData> WarMapPreviews;
  std::string EnergyId;

  AllianceWarsConfigurationData(const Client::AllianceWarConfig& record, int64_t startDate);
  // Returns 0 and logs an error for a phase without a time of its own.
  int64_t GetStartDatePhase(EAllianceWarsPhase phase) const { return TimeOf(phase).Start; }
  int64_t GetPhaseEndTimestamp(EAllianceWarsPhase phase) const { return TimeOf(phase).End; }
  int64_t GetPhaseDuration(EAllianceWarsPhase phase) const;  // the seconds that are left; below 0: it is over

 private:
  struct PhaseTime {
    int64_t Start = 0, End = 0;
  };
  void SetTimes(const Client::AllianceWarConfig& record, int64_t startDate);
  PhaseTime TimeOf(EAllianceWarsPhase phase) const;

  std::map<EAllianceWarsPhase, PhaseTime> _times;
};

}  // namespace Quib
