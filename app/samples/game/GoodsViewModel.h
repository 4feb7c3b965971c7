#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib::Samples {

// Rewards as lists show them: most items of the catalogue, 1,500 of each that has a cap, some chances and promotions.
// Of what has a cap the player then owns as much as he may, if he had any.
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
