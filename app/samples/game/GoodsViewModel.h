#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib::Samples {

// A reward for each item of the catalogue, and one in each kind of record that a list may hand over: one piece of it,
// 1,500, and as many as the player may hold.
class GoodsViewModel : public ViewModel {
 public:
  PropertyBinding<Engine::ValueList> Goods;

  void OnShow() override;
  static Engine::ValueList All();
  static void Open();  // in the game that is running

 private:
  DESCRIBED(GoodsViewModel)
};

}  // namespace Quib::Samples
