#include "source/Features/Arena/Info/GenericInfoScoreRuleViewModel.h"

#include "source/Battle/Score/ScoringRules.h"

namespace Quib {

DESCRIBE(GenericInfoScoreRuleViewModel, InitializableViewModel, LocalizationKey, Points);

void GenericInfoScoreRuleViewModel::OnShow() {
  ViewModelOf::OnShow();
  LocalizationKey = _data ? _data->ScoringRuleLocalizationKey() : "";
  Points = _data ? _data->Points() : 0;
}

void GenericInfoScoreRuleViewModel::OnHide() {
  LocalizationKey = "";
  _data = nullptr;
  ViewModelOf::OnHide();
}

}  // namespace Quib
