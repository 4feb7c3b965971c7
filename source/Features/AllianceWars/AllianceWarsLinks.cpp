#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Queue/ActionQueueCommands.h"
#include "source/Game/Queue/ExecutionConstraints.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Scenes/HomeMessages.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// Opens the home screen and moves the camera to a place in the city as soon as it is there.
struct SetHomeSlotFocusCommand : SetUiStatesCommand {
  explicit SetHomeSlotFocusCommand(EHomeSlotType homeSlotType)
      : SetUiStatesCommand(UIStateConstants::HOME), HomeSlotType(homeSlotType) {}
  void Run() override {
    SetUiStatesCommand::Run();
    The<QueueService>()->Enqueue(std::make_shared<RaiseMessageCommand<HomeSlotFocusMessage>>(
        std::make_shared<AtGameStateConstraint>(GameState::Home), HomeSlotFocusMessage{HomeSlotType},
        EQueuePriority::UIState_GoToAllianceWarsHomeSlot, false, false));
  }
  EHomeSlotType HomeSlotType;
};
static const DeepLinkManager::Processor _link("alliancewars", [](const DeepLinkUrl&) -> DeepLinkCommand {
  return std::make_shared<SetHomeSlotFocusCommand>(EHomeSlotType::AllianceWars);
});

}  // namespace Quib
