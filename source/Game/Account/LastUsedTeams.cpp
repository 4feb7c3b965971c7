#include "source/Game/Account/LastUsedTeams.h"

#include "protocol/team_operations.h"
#include "source/Common/Storage/QuibDiskPersistenceService.h"

namespace Quib {

using File = LastUsedTeams::ClientTeamsDataModel;

DESCRIBE(File, void, LastSavedTimestamp, Teams);
static const StoredClass _stored(std::type_identity<File>(),
                                 "Morvent.Quib.Business.UI.Vadov.TeamTabsFacade+ClientTeamsDataModel");

LastUsedTeams::LastUsedTeams() {
  QuibDiskPersistenceService::TryLoadBinaryData(RELATIVE_TEAMS_FILE_PATH, _data, false);
}
void LastUsedTeams::SaveTeamsOnDisk() const {
  QuibDiskPersistenceService::TrySaveBinaryData(RELATIVE_TEAMS_FILE_PATH, Engine::Any(_data), false);
}
void LastUsedTeams::DeleteSavedData() {
  _data = {};
  QuibDiskPersistenceService::DeleteBinaryData(RELATIVE_TEAMS_FILE_PATH, false);
}

LastUsedTeams::Ids LastUsedTeams::Get(const std::string& teamKey) const {
  const auto team = _data.Teams.find(teamKey);
  return team == _data.Teams.end() ? Ids() : team->second;
}

// The server stores the team only when the battle starts, so with a later date. The increment keeps it from sending the
// same team back as a newer one.
void LastUsedTeams::Save(const std::string& teamKey, Ids characterIds, int64_t serverTime) {
  _data.LastSavedTimestamp = serverTime + MIN_TIMESTAMP_INCREMENT;
  _data.Teams[teamKey] = std::move(characterIds);
  SaveTeamsOnDisk();
}

void LastUsedTeams::UpdateCache(const Client::TPlayerTeamSinceResponse& response) {
  _data.LastSavedTimestamp = std::max<int64_t>(_data.LastSavedTimestamp, response.TimeNow);
  auto storeTeam = [this](const std::string& key, const Client::TPlayerTeamResponse& team) {
    if (!team.CharacterIds.empty()) _data.Teams[key] = team.CharacterIds;
  };
  auto storeTeams = [&](const std::string& prefix, const auto& teams) {
    for (const auto& [id, team] : teams) storeTeam(prefix + id, team);
  };
  storeTeams("zaph_attack_", response.Zaph->AttackPerEvent);
  storeTeams("arena_attack_", response.Arena->AttackPerEvent);
  storeTeams("arena_defense_", response.Arena->DefensePerEvent);
  storeTeam("brawl_attack", *response.Brawl->Attack);
  storeTeams("bank_defense_", response.Brawl->DefensePerBank);
  storeTeams("campaign_attack_", response.Campaign->AttackPerAct);

  // For war nodes an empty team counts, too: the player may have removed the defenders.
  auto storeNodeTeams = [this](const std::string& prefix, const auto& teams) {
    for (const auto& [node, team] : teams) _data.Teams[prefix + node] = team.CharacterIds;
  };
  for (const auto& [group, map] : response.AllianceWars->TeamsPerMap) {
    storeNodeTeams("aw_attack_" + group + "_", map.AttackPerNode);
    storeNodeTeams("aw_defense_" + group + "_", map.DefensePerNode);
  }
  SaveTeamsOnDisk();
}

}  // namespace Quib
