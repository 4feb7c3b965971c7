#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Calls a function of an item's view model: NotifyItem(item, &ViewModel::SetData, element). An error is logged,
// and the rest of the list isn't affected.
template <class... P, class... A>
void NotifyItem(ViewModel& item, void (ViewModel::*what)(P...), const A&... arguments) {
  const Engine::Type& type = item.GetType();
  try {
    (item.*what)(arguments...);
  } catch (...) { Engine::FrameClock::LogFailure("An item of a list, " + type.Name() + ", failed"); }
}
template <class... P, class... A>
void NotifyItem(const Engine::SceneObject& item, void (ViewModel::*what)(P...), const A&... arguments) {
  if (const Engine::Ref<ViewModel> viewModel = item.Find<ViewModel>()) NotifyItem(*viewModel, what, arguments...);
}

}  // namespace Quib
