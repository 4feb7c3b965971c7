#include "app/samples/screens/StarPageViewModel.h"

namespace Quib::Samples {

DESCRIBE(StarPageViewModel, TabElementViewModel, IsOpen, Stars, _tab);

void StarPageViewModel::OnTabSelected(const Engine::Any& context) {
  Stars = context.Get<StarList>();
  IsOpen = true;
}

void StarPageViewModel::OnTabUnselected() { IsOpen = false; }

}  // namespace Quib::Samples
