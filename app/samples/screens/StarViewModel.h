#pragma once

#include "app/samples/screens/SkyFacade.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib::Samples {

// One star: a row in a list, or the popup that shows it alone.
class StarViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Name;
  PropertyBinding<int32_t> LightYears;

  void SetData(const Engine::Any& data) override;
  void OnLookClicked();
  void OnWishClicked();

 private:
  std::shared_ptr<Star> _star;
  DESCRIBED(StarViewModel)
};

}  // namespace Quib::Samples
