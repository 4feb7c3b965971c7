#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"

namespace Quib {

// The two newest lines of the war's log, on the screens of the war. A tap opens the whole log.
class AllianceWarsWarLogPreviewViewModel : public ViewModel {
 public:
  PropertyBinding<bool> HasLines;
  PropertyBinding<std::string> PlayerName1, PlayerMessage1, PlayerName2, PlayerMessage2;
  PropertyBinding<Engine::Color> PlayerName1Color, PlayerName2Color;

  void OnShow() override;
  void OnHide() override;
  void OnInfoButtonClick();

 private:
  void OnWarlogUpdated(const AllianceWarsFacade::Entries& entries);
  void OnWarPhaseChanged(const AllianceWarsFacade::Event&, EAllianceWarsPhase) { CleanupPreviewMessages(); }
  void CleanupPreviewMessages();
  DESCRIBED(AllianceWarsWarLogPreviewViewModel)
};

}  // namespace Quib
