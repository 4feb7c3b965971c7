#pragma once

#include <map>
#include <set>

#include "app/samples/server/Answer.h"
#include "protocol/quests.h"

namespace Quib::Samples {

// What players do that quests ask for. The answer to a call that does it counts it; the rest is in Quests.cpp.
enum class Feat { WinBattle, WinAdventure, WinStar, UsePotion, RaiseHero, SpinWheel, Get, ReachGoal, WinPoint };
// `what` is the item that the player has got, or the kind of goal that is reached: "harvest" of "harvest_wood".
void Count(Visit& visit, Feat feat, int64_t times = 1, const std::string& what = "");

// The present quests of a player, of today and of the running events. At first those of
// Assets/Samples/game/Goals/quests.json.
struct PlayerQuests {
  Client::TGetQuestsResponse All;
  int64_t Day = -1;                          // for which they were made
  std::map<std::string, int64_t> ChangedAt;  // by quest
  std::set<std::string> Refused;             // quests whose claims fail
  int32_t Claimed = 0;
  std::string LastClaimed;  // its title
  bool HasPremiumBattlePass = false;
  bool BeginsAtNothing = false;  // a newcomer's new quests; others find some progress in each, so there is more to see

  Client::TQuest* Find(const std::string& id);  // null: the player has none of that id
};

}  // namespace Quib::Samples
