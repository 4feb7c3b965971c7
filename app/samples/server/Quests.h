#pragma once

#include <map>
#include <set>

#include "app/samples/server/Endpoint.h"
#include "protocol/quests.h"

namespace Quib::Samples {

// Player actions that quests count. The handler of the call that performs the action counts it; the rest is in
// Quests.cpp.
enum class GoalAction { WinBattle, WinAdventure, WinStar, UsePotion, RaiseHero, SpinWheel, Get, ReachGoal, WinPoint };
// `what` is the item that the player has received, or the kind of goal that they have reached: "harvest" of
// "harvest_wood".
void Count(ServerCall& call, GoalAction action, int64_t times = 1, const std::string& what = "");

// A player's current quests, created from Assets/Samples/game/Goals/quests.json.
struct PlayerQuests {
  Client::TGetQuestsResponse All;
  int64_t Day = -1;                          // the day for which they were created
  std::map<std::string, int64_t> ChangedAt;  // by quest
  std::set<std::string> Refused;             // quests whose claims fail
  int32_t Claimed = 0;
  std::string LastClaimed;  // its title
  bool HasPremiumBattlePass = false;
  bool BeginsAtNothing = false;  // new players start at 0; others have some progress in new quests, to show more

  Client::TQuest* Find(const std::string& id);  // null: the player has no quest with that id
};

}  // namespace Quib::Samples
