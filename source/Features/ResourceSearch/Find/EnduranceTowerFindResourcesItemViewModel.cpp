#include "source/Features/ResourceSearch/Find/EnduranceTowerFindResourcesItemViewModel.h"

#include "engine/ui/RichText.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/TextIn.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EnduranceTowerFindResourcesItemViewModel, InitializableViewModel, TowerTitle, TowerShortTitle, TowerImagePath,
         GoToTower, _enduranceTowerIconPath);

static std::string TextOf(const EnduranceTowerInfo& tower, std::string_view keyType) {
  return Localized(TextIn(tower.LocalizationKeysMap, keyType));
}

void EnduranceTowerFindResourcesItemViewModel::OnShow() {
  ViewModelOf::OnShow();
  ClearBindings();
  if (!_data || !_data->EnduranceTower) return;
  TowerImagePath = _enduranceTowerIconPath;
  TowerShortTitle = TextOf(*_data->EnduranceTower, "SHORT_TITLE");
  const std::string title = TextOf(*_data->EnduranceTower, "TITLE");
  if (title != TowerShortTitle.Value()) TowerTitle = Engine::RichText(title).Plain();
}

void EnduranceTowerFindResourcesItemViewModel::GoToTower() {
  if (_data) The<EnduranceTowerFacade>()->SelectEnduranceTower(_data);
}

}  // namespace Quib
