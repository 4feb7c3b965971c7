#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

// A place where an item can be had, whatever kind of place it is: shows that one of its cards which knows it.
class ReverseLookupItemViewModel : public InitializableViewModel {
 public:
  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void HandleDisable() override;

 private:
  using Card = Engine::Ref<ViewModel>;  // may be missing
  std::array<const Card*, 6> Cards() const;
  const Card* FindCard() const;  // null: no card knows such a place

  Card _shopGenericViewModel, _findResourcesViewModel, _stageFindResouresViewModel, _towerFindResourcesViewModel,
      _zaphFindResourcesViewModel, _zaphAchievementsFindResourcesViewModel;
  Engine::Any _viewData;
  DESCRIBED(ReverseLookupItemViewModel)
};

}  // namespace Quib
