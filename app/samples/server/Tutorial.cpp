// The player's progress in the first tutorial.

#include "app/samples/server/Tutorial.h"

#include "app/samples/game/TutorialRecording.h"
#include "app/samples/server/Campaigns.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Quests.h"
#include "app/samples/server/Teams.h"
#include "protocol/envelope.h"
#include "protocol/team_operations.h"

namespace Quib::Samples {

using namespace Client;

// A newcomer starts with the tutorial's battle won and its rewards received. The client still plays it, with recorded
// responses.
void BecomeNewcomer(ServerCall& call) {
  ServerPlayer& player = call.Player();
  player.Level = 1;
  player.Of<Inventory>().Items = NewcomersItems();
  player.Of<CampaignProgress>().Stages["stage_pier"] = {.Stars = 3, .Wins = 1};
  player.Of<LockedFeatures>().insert({"alliances", "gadgets"});
  player.Of<PlayerQuests>() = {.BeginsAtNothing = true};
  for (const GoalAction action : {GoalAction::WinBattle, GoalAction::WinAdventure}) Count(call, action);
  Count(call, GoalAction::WinStar, 3);
  // The team that won the battle.
  player.Of<UsedTeams>().ByMode.Brawl->Attack->CharacterIds = {"chief", "mend", "wall"};
}

void CompleteTutorial(ServerCall& call) {
  auto& tutorials = call.Player().Of<Inventory>().Items.PlayerTutorialConfigListResponse;
  tutorials->PlayerTutorialConfigList.at(0).CompletedGroupTags = {"INTRO"};
  call.Changes.ModifiedPlayerModels->PlayerTutorialConfigListResponse = tutorials;
}
static const Endpoint _markAsComplete("/tutorial/markAsComplete", &CompleteTutorial);

}  // namespace Quib::Samples
