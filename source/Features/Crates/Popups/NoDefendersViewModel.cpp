#include "source/Features/Crates/Popups/NoDefendersViewModel.h"

#include "source/Common/Localization/Localized.h"

namespace Quib {

DESCRIBE(NoDefendersViewModel, ViewModel, NoDefendersTitle, NoDefendersText, NoDefendersBtn, _noDefendersTitleKey,
         _noDefendersTextKey, _noDefendersBtnKey);

void NoDefendersViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const auto* popup = data.As<GenericMessagePopupData>();
  _data = popup ? std::optional(*popup) : std::nullopt;
}

void NoDefendersViewModel::OnShow() {
  ViewModel::OnShow();
  const auto show = [](PropertyBinding<std::string>& text, const std::string& key) {
    if (!key.empty()) text = Localized(key);
  };
  show(NoDefendersTitle, _data ? _data->Title : _noDefendersTitleKey);
  show(NoDefendersText, _data ? _data->Message : _noDefendersTextKey);
  show(NoDefendersBtn, _noDefendersBtnKey);
}

}  // namespace Quib
