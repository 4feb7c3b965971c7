#include "source/Features/Tutorial/ContextualTutorialQueueCommand.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/LiveOps/LiveOpsMessages.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Features/Tutorial/TutorialMessages.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

ContextualTutorialQueueCommand::ContextualTutorialQueueCommand(
    std::shared_ptr<const Quib::TutorialStepEntry> tutorialStepEntry)
    : BaseQueueCommand(EQueuePriority::MsgRouter_ContextualTutorialStep, false, false),
      TutorialStepEntry(std::move(tutorialStepEntry)) {
  Priority += TutorialStepEntry->Priority;
  const auto& moments = TutorialStepEntry->StepData.Configurations;
  if (!moments.empty()) _uiState = moments[0].UIState;
}

std::string ContextualTutorialQueueCommand::ToString() {
  return BaseQueueCommand::ToString() + "| Tutorial Step: " + TutorialStepEntry->ToString() + " ";
}

bool ContextualTutorialQueueCommand::IsValid() { return TutorialStepEntry->StepData.RecoveryData.CanStart(); }
// Waits while another tutorial is active, even one that has stepped aside: otherwise this command's turn would be lost,
// and that of the commands behind it.
bool ContextualTutorialQueueCommand::CanExecute() {
  return BaseQueueCommand::CanExecute() && !The<TutorialFacade>()->HasActiveGroup() &&
         UIManagerUtils::IsOnTop(_uiState);
}

void ContextualTutorialQueueCommand::Execute() {
  The<TutorialFacade>()->StartContextualTutorialStep(TutorialStepEntry);
  Morvent::MessageRouter::RaiseMessage(TutorialUpdateMessage());
  Morvent::MessageRouter::RaiseMessage(LiveOpsEventsUpdatedMessage{EUpdateEventFlag::All});
  BaseQueueCommand::Execute();
}

bool ContextualTutorialQueueCommand::ContainsContext(const Engine::Any& queueCommandContext) const {
  const auto* step = queueCommandContext.As<std::string>();
  return !step || *step == TutorialStepEntry->TutorialStep;
}

}  // namespace Quib
