#include "source/Features/ResourceSearch/Find/ReverseLookupItemViewModel.h"

#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/ResourceSearch/ItemSource.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Features/Tower/EnduranceTowerEventInfo.h"
#include "source/Features/Zaph/ZaphAchievementCardContext.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"

namespace Quib {

DESCRIBE(ReverseLookupItemViewModel, InitializableViewModel, _shopGenericViewModel, _findResourcesViewModel,
         _stageFindResouresViewModel, _towerFindResourcesViewModel, _zaphFindResourcesViewModel,
         _zaphAchievementsFindResourcesViewModel);

std::array<const ReverseLookupItemViewModel::Card*, 6> ReverseLookupItemViewModel::Cards() const {
  return {&_shopGenericViewModel,        &_findResourcesViewModel,     &_stageFindResouresViewModel,
          &_towerFindResourcesViewModel, &_zaphFindResourcesViewModel, &_zaphAchievementsFindResourcesViewModel};
}

const ReverseLookupItemViewModel::Card* ReverseLookupItemViewModel::FindCard() const {
  if (_viewData.As<StoreProductViewData>()) return &_shopGenericViewModel;
  if (_viewData.As<ItemSource>()) return &_findResourcesViewModel;
  if (_viewData.As<StageInfo>()) return &_stageFindResouresViewModel;
  if (_viewData.As<EnduranceTowerEventInfo>()) return &_towerFindResourcesViewModel;
  if (_viewData.As<ZaphEventStageInfo>()) return &_zaphFindResourcesViewModel;
  if (_viewData.As<ZaphAchievementCardContext>()) return &_zaphAchievementsFindResourcesViewModel;
  return nullptr;
}

void ReverseLookupItemViewModel::SetData(const Engine::Any& data) { _viewData = data; }

void ReverseLookupItemViewModel::OnShow() {
  InitializableViewModel::OnShow();
  const Card* shown = FindCard();
  if (!shown || !*shown) return;
  for (const Card* card : Cards()) {
    if (card != shown) ShowPart(*card, {});
  }
  ShowPart(*shown, _viewData);
}

void ReverseLookupItemViewModel::OnHide() {
  InitializableViewModel::OnHide();
  for (const Card* card : Cards()) ShowPart(*card, {});
}

// A list disables elements without calling OnHide.
void ReverseLookupItemViewModel::HandleDisable() {
  if (IsShown()) OnHide();
  InitializableViewModel::HandleDisable();
}

}  // namespace Quib
