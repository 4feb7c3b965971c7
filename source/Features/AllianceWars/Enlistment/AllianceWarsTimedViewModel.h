#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/AllianceWars/Models/EAllianceWarsPhase.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class AllianceWarsEventData;

// The time that is left of the war's phase.
class AllianceWarsTimedViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Timer;  // "": the phase has no end

  void OnShow() override;
  void OnHide() override;

 private:
  void HandlePhase(const std::shared_ptr<AllianceWarsEventData>&, EAllianceWarsPhase) { Update(); }
  void Update();

  ServerCountdown _clock{Timer};
  DESCRIBED(AllianceWarsTimedViewModel)
};

}  // namespace Quib
