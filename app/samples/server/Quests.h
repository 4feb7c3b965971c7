#pragma once

#include <map>
#include <set>

#include "app/samples/server/Answer.h"
#include "protocol/quests.h"

namespace Quib::Samples {

// The present quests of a player, of today and of the running events. At first those of
// Assets/Samples/game/Goals/quests.json.
struct PlayerQuests {
  Client::TGetQuestsResponse All;
  std::map<std::string, int64_t> ChangedAt;  // by quest
  std::set<std::string> Refused;             // quests whose claims fail
  bool HasPremiumBattlePass = false;
  bool BeginsAtNothing = false;  // a newcomer's new quests; others find some progress in each, so there is more to see

  Client::TQuest* Find(const std::string& id);  // null: the player has none of that id
};

}  // namespace Quib::Samples
