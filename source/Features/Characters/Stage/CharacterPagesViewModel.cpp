#include "source/Features/Characters/Stage/CharacterPagesViewModel.h"

namespace Quib {

DESCRIBE(CharacterPagesViewModel, ViewModel, ShowsStats, ShowsSkills, ShowsGadgets, ShowStats, ShowSkills, ShowGadgets);

void CharacterPagesViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ShowStats();
}

void CharacterPagesViewModel::Open(PropertyBinding<bool>& page) {
  for (PropertyBinding<bool>* one : {&ShowsStats, &ShowsSkills, &ShowsGadgets}) *one = one == &page;
}

}  // namespace Quib
