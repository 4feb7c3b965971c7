#include "source/Features/Teams/TeamTabsConfig.h"

#include <algorithm>

#include "protocol/team_operations.h"
#include "source/Common/Util/TextIn.h"

namespace Quib {

using namespace Client;

TeamTabsFeatureConfig::TeamTabsFeatureConfig(const TTeamFeatureConfig& record)
    : Id(record.Id),
      TeamDefaultNameLocKey(TextIn(record.LocalizationKeysMap, "TEAM_DEFAULT_NAME")),
      FinalTeamNameLocKey(TextIn(record.LocalizationKeysMap, "TEAM_FINAL_NAME")),
      SlotsByInitialLevel(record.SlotsByInitialLevel.begin(), record.SlotsByInitialLevel.end()),
      PlayerBadgesPaths(record.PlayerBadges),
      IconTags(record.IconTags) {}

// ---- Sections

LiveOpsTabData::LiveOpsTabData(const TTeamSectionConfig& record)
    : Id(record.Id), Name(TextIn(record.LocalizationKeysMap, "TITLE")), Priority(record.Priority) {}

bool LiveOpsTabData::HasTeam(const std::shared_ptr<LiveOpsTeam>& team) const {
  return std::ranges::find(_teams, team) != _teams.end();
}

void LiveOpsTabData::AddTeam(std::shared_ptr<LiveOpsTeam> team) {
  if (HasTeam(team)) return;
  _teams.push_back(std::move(team));
  std::ranges::stable_sort(_teams, {}, [](const auto& one) { return std::pair(-one->GetTotalPower(), one->Priority); });
}

// ---- Ready-made teams

void LiveOpsTeamsConfig::CopyFrom(const TTeamsGetConfigResponse& config, const TTeamsEvaluateResponse& evaluation) {
  LiveOpsTeams.clear();
  for (const TTeamConfig& record : config.Teams) LiveOpsTeams.push_back(std::make_shared<LiveOpsTeam>(record));

  LiveOpsSections.clear();
  for (const TTeamSectionConfig& record : config.Sections) {
    if (record.Teams.empty()) continue;
    LiveOpsTabData& tab = LiveOpsSections.emplace_back(record);
    for (const TPrioritizedTeam& listed : record.Teams) {
      const auto team = std::ranges::find(LiveOpsTeams, listed.TeamId, &Quib::Team::Id);
      if (team == LiveOpsTeams.end()) continue;
      (*team)->SetTeamPriority(listed.Priority);
      tab.AddTeam(*team);
    }
  }
  std::ranges::stable_sort(LiveOpsSections, {}, &LiveOpsTabData::Priority);
  Feature(evaluation);
}

void LiveOpsTeamsConfig::UpdateFeaturedTeam(const TTeamsEvaluateResponse& evaluation) {
  if (!FeaturedTeam || FeaturedTeam->Id != evaluation.TeamConfig->Id) Feature(evaluation);
}

void LiveOpsTeamsConfig::Feature(const TTeamsEvaluateResponse& evaluation) {
  if (!evaluation.TeamConfig.IsSet()) return;
  if (FeaturedTeam) {
    FeaturedTeam->IsFeatured = false;
    FeaturedTeam->FeaturedTeamAssetMap = {};
  }
  const auto team = std::ranges::find(LiveOpsTeams, evaluation.TeamConfig->Id, &Quib::Team::Id);
  FeaturedTeam = team != LiveOpsTeams.end() ? *team : std::make_shared<LiveOpsTeam>(*evaluation.TeamConfig);
  FeaturedTeam->IsFeatured = true;
  FeaturedTeam->FeaturedTeamAssetMap = evaluation.AssetsMap;
}

LiveOpsTeamsConfig::Team LiveOpsTeamsConfig::Find(const std::string& teamId) const {
  const auto team = std::ranges::find(LiveOpsTeams, teamId, &Quib::Team::Id);
  if (team != LiveOpsTeams.end()) return *team;
  return FeaturedTeam && FeaturedTeam->Id == teamId ? FeaturedTeam : nullptr;
}

// ---- The whole response

void TeamTabConfigWrapper::CopyFrom(const TTeamsGetResponse& response) {
  CanAccessFeature = response.CanAccessFeature;
  if (!CanAccessFeature) return;
  PlayerTeams.clear();
  for (const TPlayerTeam& record : response.PlayerTeams) PlayerTeams.push_back(std::make_shared<Team>(record));
  if (!response.Config.IsSet()) return;  // the configuration is only sent if it was requested
  FeatureConfig = TeamTabsFeatureConfig(response.Config->Feature);
  LiveOpsTeamsConfig.CopyFrom(response.Config, response.Evaluate);
}

}  // namespace Quib
