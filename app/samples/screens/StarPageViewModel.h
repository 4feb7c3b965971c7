#pragma once

#include "app/samples/screens/StarBookViewModel.h"

namespace Quib::Samples {

// A page of the book, which shows some of the stars while its tab is selected.
class StarPageViewModel : public TabElementViewModel {
 public:
  PropertyBinding<bool> IsOpen;
  PropertyBinding<StarList> Stars;

  int32_t GetTabId() const override { return int32_t(_tab); }
  void OnTabSelected(const Engine::Any& context) override;
  void OnTabUnselected() override;

 private:
  StarBookTab _tab = StarBookTab::Wishes;
  DESCRIBED(StarPageViewModel)
};

}  // namespace Quib::Samples
