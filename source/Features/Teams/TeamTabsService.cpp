#include "source/Features/Teams/TeamTabsService.h"

#include <algorithm>

#include "protocol/endpoints/battle.h"
#include "protocol/team_operations.h"
#include "source/Features/Characters/Models/PlayerCharacterAttributeData.h"
#include "source/Features/Teams/TeamTabsConfig.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

using namespace Client;

static const ClientServices::Entry<TeamTabsService> _entry(48);

static constexpr CallRules _reads{.Group = EServiceErrorGroup::TeamTabs, .ShouldReportFirst = true};
// Never retried, because a new team would be saved twice.
static constexpr CallRules _writes{.Group = EServiceErrorGroup::TeamTabs,
                                   .Priority = RequestQueue::High,
                                   .ShouldReportFirst = true,
                                   .AfterLostResponse = CallRules::FailThenReload};

TeamTabsService::TeamTabsService(ClientServices& parent)
    : IClientSubService(parent), _configWrapper(std::make_shared<TeamTabConfigWrapper>()) {}

// ---- Requests

void TeamTabsService::RequestGetTeams(bool wantConfig, Engine::Callback<void(const Config&)> done, Done failed) {
  TTeamsGetRequest request;
  request.WantConfig = wantConfig;
  Call<GetTeams>(request, _reads,
                 Engine::Bind(this,
                              [this, done](const TTeamsGetResponse& response) {
                                _configWrapper->CopyFrom(response);
                                done(_configWrapper);
                              }),
                 std::move(failed));
}

static TTeamsSaveRequestEntry ChangesOf(const Team& team) {
  TTeamsSaveRequestEntry entry;
  if (!team.Id.empty()) entry.Id = team.Id;
  if (team.CharactersDirty || team.Id.empty()) entry.CharacterIds = team.CharacterIds;
  if (team.NameDirty) entry.Name = team.Name;
  if (team.BadgeDirty) entry.Badge = team.Badge;
  if (team.PriorityDirty) entry.Priority = team.Priority;
  if (!team.TeamConfigId.empty()) entry.TeamConfigId = team.TeamConfigId;
  return entry;
}

void TeamTabsService::RequestSaveTeams(const Teams& teams, Done saved, FailureListener failed) {
  TTeamsSaveRequest request;
  for (const auto& team : teams) {
    if (team->IsDirty()) request.Entries.push_back(ChangesOf(*team));
  }
  // New teams have no ids yet, so they are found by their places. Returns whether all changes are saved.
  const auto applyRecords = [this, teams](const std::vector<TPlayerTeam>& records) {
    for (const TPlayerTeam& record : records) {
      const auto team = std::ranges::find(teams, int8_t(record.Priority), &Team::Priority);
      if (team == teams.end() || !(*team)->IsDirty()) continue;
      const bool isNew = (*team)->Id.empty();
      (*team)->Update(record);
      TrackTeamActionAnalytics(**team, isNew ? TeamParameters::SAVE_ACTION : TeamParameters::EDIT_ACTION);
    }
    return std::ranges::none_of(teams, &Team::IsDirty);
  };
  // A team that is missing in the response would be saved again and again, so the server's teams are loaded.
  const auto handleReload = [applyRecords, saved, failed](const TTeamsGetResponse& response) {
    applyRecords(response.PlayerTeams) ? saved() : failed({0, nullptr, {}});
  };
  const auto handleResponse = [this, applyRecords, handleReload, saved, failed](const TTeamsSaveResponse& response) {
    if (applyRecords(response.SavedTeams)) return saved();
    Call<GetTeams>(TTeamsGetRequest(), _reads, Engine::Bind(this, handleReload), failed);
  };
  Call<SaveTeams>(request, _writes, Engine::Bind(this, handleResponse), failed);
}

void TeamTabsService::RequestDeleteTeams(Ids teamIds, Done deleted, FailureListener failed) {
  TTeamsDeleteRequest request;
  request.TeamIds = std::move(teamIds);
  Call<DeleteTeams>(request, _writes, std::move(deleted), std::move(failed));
}

void TeamTabsService::RequestEvaluateTeams(Engine::Callback<void(const TTeamsEvaluateResponse&)> done,
                                           FailureListener failed) {
  Call<EvaluateTeams>(TTeamsEvaluateRequest(), _reads, std::move(done), std::move(failed));
}

// ---- Analytics

std::string TeamTabsService::SourceOf(const Team& team) const {
  if (team.TeamConfigId.empty()) return "custom_team";
  const auto& config = _configWrapper->LiveOpsTeamsConfig;
  const auto source = config.Find(team.TeamConfigId);
  const auto section =
      std::ranges::find_if(config.LiveOpsSections, [&](const LiveOpsTabData& tab) { return tab.HasTeam(source); });
  const bool isLater = section != config.LiveOpsSections.end() && section != config.LiveOpsSections.begin();
  return isLater ? "ptl_team" : "theme_team";
}

// The analytics server expects exactly this white space.
static std::string DescribeCharacters(const Team& team) {
  std::string text;
  for (const auto& character : team.GetCharactersAttributeData()) {
    if (!character) continue;
    const std::string outer(20, ' '), inner(24, ' ');
    const bool isUnlocked = dynamic_cast<const PlayerCharacterAttributeData*>(character.get()) != nullptr;
    text += (text.empty() ? "" : ",") + std::string(8, ' ') + "\n" + outer + "{\n";
    text += inner + "\"id\": \"" + character->GameItem->Id() + "\",\n";
    text += inner + "\"name\": \"" + character->GameItem->Name() + "\",\n";
    text += inner + "\"character_lock\": \"" + (isUnlocked ? "unlocked" : "locked") + "\"\n" + outer + "}";
  }
  return "{\"characters\": [" + text + "]}";
}

void TeamTabsService::TrackTeamActionAnalytics(const Team& team, const std::string& actionType) const {
  AnalyticsManager::Instance().TrackTeamAction({.Id = team.Id,
                                                .Name = team.Name,
                                                .Source = SourceOf(team),
                                                .Characters = DescribeCharacters(team),
                                                .Slot = team.Priority + 1,
                                                .Action = actionType});
}

}  // namespace Quib
