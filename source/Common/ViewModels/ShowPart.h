#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Shows a part of a screen that isn't always there, such as an offer: sets its data, activates it and shows it. Without
// data it is hidden. Its object is authored as `"active": false`, and the screen hides it in its own OnHide.
//   ShowPart(_offer, The<StoreFacade>()->FindActiveStoreProductViewDataByEventId(id));
void ShowPart(const Engine::Ref<ViewModel>& part, const Engine::Any& data);  // does nothing if the scene lacks the part

}  // namespace Quib
