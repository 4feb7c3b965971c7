#pragma once

#include "app/samples/server/Quests.h"
#include "source/Features/Goals/DailyGoalOrQuestInfo.h"
#include "source/Features/Goals/DailyGoalsAndQuestsService.h"
#include "source/Features/Goals/EventQuestInfo.h"
#include "source/Features/Goals/EventQuestServiceOnline.h"
#include "source/Game/Services/ClientServices.h"
#include "tests/support/ClockedGame.h"
#include "tests/support/SameAmounts.h"

namespace Quib {

using Samples::Fault;
using Quests = DailyGoalsAndQuestsService;
using Quest = Quests::Quest;

// Finds a quest by its name in the catalogue: today's "goal_battles", or "quest_levels".
inline Quest Find(const std::string& name) {
  const auto goals = PlayedGame::Service<Quests>();
  for (const auto& list : {goals->CachedDailyGoals,
                           goals->CachedQuests,
                           PlayedGame::Service<EventQuestServiceOnline>()->GetQuestsCached(false),
                           {goals->HeaderDailyGoal}}) {
    for (const Quest& quest : list) {
      if (quest && quest->UniqueId.substr(0, quest->UniqueId.find('@')) == name) return quest;
    }
  }
  return nullptr;
}
inline std::string StateOf(const std::string& name) {
  const Quest quest = Find(name);
  return quest ? Engine::EnumName(quest->State) : "gone";
}

// A player with the goals, quests and battle pass of the sample server.
struct QuestsTest : ClockedGame {
  bool Load() {
    bool isOver = false;
    const auto end = [&] { isOver = true; };
    Service<Quests>()->LoadQuestsIfNotLoadingYet(0, end, end);
    return App->FramesUntil([&] { return isOver; });
  }
  void BeginAtNoon() {
    ASSERT_TRUE(Begin(Midnight + 12 * Hour));
    ASSERT_TRUE(Load());
  }
  void WaitForClaims() {
    App->FramesUntil(
        [] { return !Service<Quests>()->IsClaimingQuestAsync && !Service<Quests>()->IsLoadingQuestsAsync; });
    WaitForResponses();
  }
  template <class F>
  void AtServer(F change) {
    auto world = Server.World();
    change(world->Players.begin()->second.Of<Samples::PlayerQuests>());
  }
};

}  // namespace Quib
