#include "source/Features/AllianceWars/Models/AllianceWarsConfigurationData.h"

#include "protocol/war_config.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using enum EAllianceWarsPhase;

AllianceWarsWarMapPreviewData::AllianceWarsWarMapPreviewData(const Client::WarMapPreview& record)
    : MapId(record.MapId),
      MinEligiblePlayers(record.MinEligiblePlayers),
      MaxEligiblePlayers(record.MaxEligiblePlayers),
      AllianceRankPlayerRewards(record.AllianceRankRewards),
      LocalizationMap(record.LocalizationKeys.begin(), record.LocalizationKeys.end()),
      AssetMap(record.AssetMap) {}
std::string AllianceWarsWarMapPreviewData::TitleKey() const {
  const auto title = LocalizationMap.find("TITLE");
  return title == LocalizationMap.end() ? "" : title->second;
}
std::string AllianceWarsWarMapPreviewData::IconPath() const {
  return The<AssetFacade>()->GetAssetEnginePath(AssetMap[EAssetType::Icon]);
}

AllianceWarsMilestone::AllianceWarsMilestone(const Client::TAllianceWarsMilestone& record)
    : MinScore(record.MilestoneScore),
      RewardHashIdentifier(record.MilestoneReward),
      MilestoneBanner(record.RewardBanner),
      LocalizationKeyMap(record.LocalizationKeyMap.begin(), record.LocalizationKeyMap.end()) {}

AllianceWarsConfigurationData::AllianceWarsConfigurationData(const Client::AllianceWarConfig& record, int64_t startDate)
    : AllianceRankReward(record.AllianceRankPlayerReward),
      IndividualRewards(record.IndividualRewards),
      WarMapPreviews(record.WarMapPreviews.begin(), record.WarMapPreviews.end()),
      EnergyId(record.EnergyId) {
  if (record.WarMap.IsSet()) WarMap = std::make_shared<WarMapConfig>(record.WarMap);
  SetTimes(record, startDate);
}

// The server sends the actual start of the current phase only. The starts of earlier phases are calculated from the
// event's start, those of later ones from the current phase.
void AllianceWarsConfigurationData::SetTimes(const Client::AllianceWarConfig& record, int64_t startDate) {
  const int64_t enlisting = record.EnlistmentDuration, preparing = record.PreparationDuration,
                invading = record.InvasionDuration, end = record.EndDate;
  const auto startOf = [&](EAllianceWarsPhase phase, int64_t planned) {
    return phase == EAllianceWarsPhase(int32_t(record.CurrentPhase)) ? int64_t(record.CurrentPhaseStartTime) : planned;
  };
  const int64_t preparation = startOf(Preparation, startDate + enlisting);
  const int64_t matchmaking = startOf(Matchmaking, preparation + preparing);
  const int64_t first = startOf(Invasion1, preparation + preparing);
  const int64_t second = startOf(Invasion2, first + invading);
  const int64_t third = startOf(Invasion3, second + invading);
  _times = {{Enlistment, {startDate, startDate + enlisting}},
            {Enlisted, {startDate, startDate + enlisting}},
            {OutOfWar, {startDate, end}},
            {Preparation, {preparation, preparation + preparing}},
            {Matchmaking, {matchmaking, matchmaking}},
            {PreInvasion, {first, first + preparing}},
            {Invasion1, {first, first + invading}},
            {Invasion2, {second, second + invading}},
            {Invasion3, {third, third + invading}},
            {Celebration, {startOf(Celebration, third + invading), end}}};
}

AllianceWarsConfigurationData::PhaseTime AllianceWarsConfigurationData::TimeOf(EAllianceWarsPhase phase) const {
  const auto found = _times.find(phase);
  if (found != _times.end()) return found->second;
  QuibDebug::LogErrorFormat("[AllianceWarsConfigurationData] - Phase index out of range: {0}", Engine::EnumName(phase));
  return {};
}

int64_t AllianceWarsConfigurationData::GetPhaseDuration(EAllianceWarsPhase phase) const {
  return (GetPhaseEndTimestamp(phase) - The<GlobalTimeFacade>()->ServerTime()) / 1000;
}

}  // namespace Quib
