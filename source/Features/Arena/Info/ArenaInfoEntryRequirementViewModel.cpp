#include "source/Features/Arena/Info/ArenaInfoEntryRequirementViewModel.h"

namespace Quib {

DESCRIBE(ArenaInfoEntryRequirementViewModel, InitializableViewModel, Description, TextColor, _colorRequirementMatch,
         _colorRequirementDoesNotMatch);

void ArenaInfoEntryRequirementViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  Description = _data->LocalizedText;
  TextColor = _data->HasPassed ? _colorRequirementMatch : _colorRequirementDoesNotMatch;
}

void ArenaInfoEntryRequirementViewModel::OnHide() {
  Description = "";
  ViewModelOf::OnHide();
}

}  // namespace Quib
