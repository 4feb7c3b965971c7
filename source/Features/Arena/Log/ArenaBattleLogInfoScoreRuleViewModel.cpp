#include "source/Features/Arena/Log/ArenaBattleLogInfoScoreRuleViewModel.h"

#include "source/Common/Util/StringUtils.h"

namespace Quib {

DESCRIBE(ArenaBattleLogInfoScoreRuleViewModel, InitializableViewModel, LocalizationKey, Points, TextColor,
         _positiveTextColor);

void ArenaBattleLogInfoScoreRuleViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  TextColor = _positiveTextColor;
  LocalizationKey = _data->Text;
  Points = (_data->Points > 0 ? "+" : "") + StringUtils::ToUnitPresentationCommaOnly(_data->Points);
}

}  // namespace Quib
