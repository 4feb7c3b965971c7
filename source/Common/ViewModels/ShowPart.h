#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Shows what a screen has only sometimes, such as an offer: gives it the data, switches it on and shows it. Without
// data it hides. Its object is authored as `"active": false`, and the screen hides it in its own OnHide.
//   ShowPart(_offer, The<StoreFacade>()->FindActiveStoreProductViewDataByEventId(id));
void ShowPart(const Engine::Ref<ViewModel>& part, const Engine::Any& data);  // a part that the scene lacks is left out

}  // namespace Quib
