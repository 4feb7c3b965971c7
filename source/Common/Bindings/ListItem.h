#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Calls a function of an item's view model: TellItem(item, &ViewModel::SetData, element). If it fails, that is logged,
// and the rest of the list isn't affected.
template <class... P, class... A>
void TellItem(ViewModel& item, void (ViewModel::*what)(P...), const A&... arguments) {
  const Engine::Type& type = item.GetType();
  try {
    (item.*what)(arguments...);
  } catch (...) { Engine::FrameClock::LogFailure("An item of a list, " + type.Name() + ", failed"); }
}
template <class... P, class... A>
void TellItem(const Engine::SceneObject& item, void (ViewModel::*what)(P...), const A&... arguments) {
  if (const Engine::Ref<ViewModel> viewModel = item.Find<ViewModel>()) TellItem(*viewModel, what, arguments...);
}

}  // namespace Quib
