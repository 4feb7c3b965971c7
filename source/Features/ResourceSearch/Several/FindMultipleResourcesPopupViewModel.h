#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/ResourceSearch/ResourceSearchContexts.h"

namespace Quib {

// Lists several missing items; the player chooses which to look for.
class FindMultipleResourcesPopupViewModel : public ViewModelOf<FindMultipleResourcesPopupContext> {
 public:
  PropertyBinding<std::vector<FindResourceItem>> FindResourceItems;
  PropertyBinding<int32_t> ItemsAmount;
  PropertyBinding<bool> CanScroll;

  void OnShow() override;
  void ResetData(const Engine::Any& data) override;  // other items replace these
  void ClosePopup();
  DESCRIBED(FindMultipleResourcesPopupViewModel)
};

}  // namespace Quib
