#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

// A row for a place of any kind: it shows the one of its cards that can display the place.
class ReverseLookupItemViewModel : public InitializableViewModel {
 public:
  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void HandleDisable() override;

 private:
  using Card = Engine::Ref<ViewModel>;  // may be missing
  std::array<const Card*, 6> Cards() const;
  const Card* FindCard() const;  // null: none of them can display it

  Card _shopGenericViewModel, _findResourcesViewModel, _stageFindResouresViewModel, _towerFindResourcesViewModel,
      _zaphFindResourcesViewModel, _zaphAchievementsFindResourcesViewModel;
  Engine::Any _viewData;
  DESCRIBED(ReverseLookupItemViewModel)
};

}  // namespace Quib
