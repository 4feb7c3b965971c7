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

// At the server, the tutorial's battle is already won and the player has its rewards; the recorded responses show them
// as new.
void BecomeNewcomer(ServerCall& call) {
  ServerPlayer& player = call.Player();
  player.Level = 1;
  player.Of<Inventory>().Items = NewcomersItems();
  player.Of<CampaignProgress>().Stages["stage_pier"] = {.Stars = 3, .Wins = 1};
  player.Of<LockedFeatures>().insert({"alliances", "gadgets"});
  player.Of<PlayerQuests>() = {.BeginsAtNothing = true};
  for (const GoalAction action : {GoalAction::WinBattle, GoalAction::WinAdventure}) Count(call, action);
  Count(call, GoalAction::WinStar, 3);
  player.Of<UsedTeams>().ByMode.Brawl->Attack->CharacterIds = {"chief", "mend", "wall"};  // who have won that battle
}

void CompleteTutorial(ServerCall& call) {
  auto& tutorials = call.Player().Of<Inventory>().Items.PlayerTutorialConfigListResponse;
  tutorials->PlayerTutorialConfigList.at(0).CompletedGroupTags = {"INTRO"};
  call.Changes.ModifiedPlayerModels->PlayerTutorialConfigListResponse = tutorials;
}
static const Endpoint _markAsComplete("/tutorial/markAsComplete", &CompleteTutorial);

}  // namespace Quib::Samples
