#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class ArenaTournamentInfo;

// Toasts for the tournaments in which the player takes part, two at most.
class ArenaToastViewModel : public ViewModel {
 public:
  PropertyBinding<std::vector<std::shared_ptr<ArenaTournamentInfo>>> Tournaments;

  void OnShow() override;
  void OnHide() override;

 private:
  void UpdateTournamentsList();
  DESCRIBED(ArenaToastViewModel)
};

}  // namespace Quib
