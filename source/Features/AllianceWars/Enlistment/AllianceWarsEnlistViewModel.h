#pragma once

#include "source/Common/Util/PendingCalls.h"
#include "source/Common/Util/TimedExecution.h"
#include "source/Features/AllianceWars/Enlistment/WarPanelViewModel.h"
#include "source/Features/AllianceWars/Models/EAllianceWarsPhase.h"
#include "source/Game/Dialogs/MessageBoxHelper.h"

namespace Quib {

class AllianceWarsEventData;

ENUM(EAllianceWarsEnlistViewState, EnlistUnavailable = 0, CanEnlistTheAlliance = 1, CannotEnlistTheAlliance = 2,
     Enlisted = 3);

// Shows whether the alliance takes part in the war, and the button that enlists it.
class AllianceWarsEnlistViewModel : public WarPanelViewModel {
 public:
  PropertyBinding<bool> ShowMessage, ShowEnlistButton;
  PropertyBinding<std::string> MessageTitle, MessageDescription;
  PropertyBinding<bool> IsOnTime;  // false: the enlistment has ended without the player's alliance

  void OnShow() override;
  void OnHide() override;
  void UpdateView() override;
  void OnEnlistButtonPressed();
  void OpenWarOverview();

 private:
  void Show(EAllianceWarsEnlistViewState state);
  void ForceEvaluation();
  void OnPhaseChanged(const std::shared_ptr<AllianceWarsEventData>&, EAllianceWarsPhase);

  MessageBoxHelper _enlistEndMessage;
  PendingCalls _enlistments;
  std::shared_ptr<TimedExecution> _forceEvaluateExecution;
  DESCRIBED(AllianceWarsEnlistViewModel)
};

}  // namespace Quib
