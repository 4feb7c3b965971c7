#pragma once

#include <map>

#include "source/Features/Teams/LiveOpsTeam.h"

namespace Quib {

namespace Client {
struct TTeamFeatureConfig;
struct TTeamsEvaluateResponse;
struct TTeamsGetConfigResponse;
struct TTeamsGetResponse;
struct TTeamSectionConfig;
}  // namespace Client

// How many teams a player may save, and the names and badges for them.
struct TeamTabsFeatureConfig {
  std::string Id;
  std::string TeamDefaultNameLocKey, FinalTeamNameLocKey;
  std::map<int8_t, int8_t> SlotsByInitialLevel;  // the number of teams by the player's level from which it applies
  std::vector<std::string> PlayerBadgesPaths, IconTags;

  TeamTabsFeatureConfig() = default;
  explicit TeamTabsFeatureConfig(const Client::TTeamFeatureConfig& record);
};

// A section of ready-made teams.
class LiveOpsTabData {
 public:
  using Teams = std::vector<std::shared_ptr<LiveOpsTeam>>;

  std::string Id;
  std::string Name;  // a key
  int8_t Priority = 0;

  explicit LiveOpsTabData(const Client::TTeamSectionConfig& record);
  void AddTeam(std::shared_ptr<LiveOpsTeam> team);
  const Teams& GetTeams() const { return _teams; }  // the strongest first
  bool HasTeam(const std::shared_ptr<LiveOpsTeam>& team) const;

 private:
  Teams _teams;
};

// The ready-made teams.
class LiveOpsTeamsConfig {
 public:
  using Team = std::shared_ptr<LiveOpsTeam>;

  std::vector<Team> LiveOpsTeams;
  std::vector<LiveOpsTabData> LiveOpsSections;  // in the order in which they are shown
  Team FeaturedTeam;                            // may be missing in the sections; none: no team is featured

  void CopyFrom(const Client::TTeamsGetConfigResponse& config, const Client::TTeamsEvaluateResponse& evaluation);
  void UpdateFeaturedTeam(const Client::TTeamsEvaluateResponse& evaluation);
  Team Find(const std::string& teamId) const;  // finds the featured team, too; none: there is no such team

 private:
  void Feature(const Client::TTeamsEvaluateResponse& evaluation);
};

// The server's data about saved and ready-made teams.
struct TeamTabConfigWrapper {
  bool CanAccessFeature = false;  // false: the other fields aren't updated
  std::vector<std::shared_ptr<Team>> PlayerTeams;
  Quib::LiveOpsTeamsConfig LiveOpsTeamsConfig;
  TeamTabsFeatureConfig FeatureConfig;

  void CopyFrom(const Client::TTeamsGetResponse& response);
};

}  // namespace Quib
