#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// The open page about the character. The last page opens again when the player comes back.
class CharacterPagesViewModel : public ViewModel {
 public:
  PropertyBinding<bool> ShowsStats, ShowsSkills, ShowsGadgets;

  void HandleCreation() override;
  void ShowStats() { Open(ShowsStats); }
  void ShowSkills() { Open(ShowsSkills); }
  void ShowGadgets() { Open(ShowsGadgets); }

 private:
  void Open(PropertyBinding<bool>& page);
  DESCRIBED(CharacterPagesViewModel)
};

}  // namespace Quib
