// How far the player is in the first tutorial.

#include "app/samples/server/Inventory.h"
#include "protocol/envelope.h"

namespace Quib::Samples {

using namespace Client;

static void MarkAsComplete(Visit& visit) {
  auto& tutorials = visit.Player().Of<Inventory>().Items.PlayerTutorialConfigListResponse;
  tutorials->PlayerTutorialConfigList.at(0).CompletedGroupTags = {"INTRO"};
  visit.Changes.ModifiedPlayerModels->PlayerTutorialConfigListResponse = tutorials;
}
static const Answer _markAsComplete("/tutorial/markAsComplete", &MarkAsComplete);

}  // namespace Quib::Samples
