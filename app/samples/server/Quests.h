#pragma once

#include <map>
#include <set>

#include "app/samples/server/Answer.h"
#include "protocol/quests.h"

namespace Quib::Samples {

// The quests of a player as they stand, of today and of the events that run. At first what Assets/Samples/game/Goals/quests.json
// tells.
struct PlayerQuests {
  Client::TGetQuestsResponse All;
  std::map<std::string, int64_t> ChangedAt;  // by quest
  std::set<std::string> Refused;             // quests whose claims fail
  bool HasPremiumBattlePass = false;

  Client::TQuest* Find(const std::string& id);  // null: he has none of that id
};

}  // namespace Quib::Samples
