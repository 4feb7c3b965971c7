#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib::Samples {

// Shows rewards as the game's lists do: most items of the catalogue, many of each capped item, some chances and
// promotions. Afterwards the player owns the maximum of every capped item that they already had.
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
