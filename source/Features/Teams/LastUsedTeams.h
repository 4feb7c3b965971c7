#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/Type.h"

namespace Quib {

namespace Client {
struct TPlayerTeamSinceResponse;
}

// The team that the player used last for each act, event, bank and war node: kept on the device, and brought by the
// server from his other ones.
class LastUsedTeams : public Engine::Object {
 public:
  using Ids = std::vector<std::string>;  // characters by slot; "": an empty one

  struct ClientTeamsDataModel {  // the file
    int64_t LastSavedTimestamp = 0;
    std::map<std::string, Ids> Teams;
    RECORD(ClientTeamsDataModel)
  };

  LastUsedTeams();
  int64_t LastSavedTimestamp() const { return _data.LastSavedTimestamp; }  // server milliseconds
  Ids Get(const std::string& teamKey) const;                               // none: the player never was there
  void Save(const std::string& teamKey, Ids characterIds, int64_t serverTime);
  void UpdateCache(const Client::TPlayerTeamSinceResponse& answer);
  void DeleteSavedData();

 private:
  static constexpr const char* RELATIVE_TEAMS_FILE_PATH = "playerTeams";
  static constexpr int64_t MIN_TIMESTAMP_INCREMENT = 30'000;
  void SaveTeamsOnDisk() const;

  ClientTeamsDataModel _data;
};

}  // namespace Quib
