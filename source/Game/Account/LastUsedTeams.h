#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/Type.h"

namespace Quib {

namespace Client {
struct TPlayerTeamSinceResponse;
}

// The team that the player last used for each act, event, bank and war node. The teams are stored on the device; the
// server adds those that the player used on other devices.
class LastUsedTeams : public Engine::Object {
 public:
  using Ids = std::vector<std::string>;  // the ids of the characters by slot; "": an empty slot

  struct ClientTeamsDataModel {  // what the file contains
    int64_t LastSavedTimestamp = 0;
    std::map<std::string, Ids> Teams;
    RECORD(ClientTeamsDataModel)
  };

  LastUsedTeams();
  int64_t LastSavedTimestamp() const { return _data.LastSavedTimestamp; }  // server time in milliseconds
  Ids Get(const std::string& teamKey) const;  // empty: the player has never chosen a team there
  void Save(const std::string& teamKey, Ids characterIds, int64_t serverTime);
  void UpdateCache(const Client::TPlayerTeamSinceResponse& response);
  void DeleteSavedData();

 private:
  static constexpr const char* RELATIVE_TEAMS_FILE_PATH = "playerTeams";
  static constexpr int64_t MIN_TIMESTAMP_INCREMENT = 30'000;
  void SaveTeamsOnDisk() const;

  ClientTeamsDataModel _data;
};

}  // namespace Quib
