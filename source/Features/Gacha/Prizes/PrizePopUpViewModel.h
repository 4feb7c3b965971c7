#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Catalogue/Models/GameItemEnumerations.h"

namespace Quib {

class GIModel;

// A popup for the wheel's next prize. It closes by itself, and never shows a prize twice.
class PrizePopUpViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Name, Amount;
  PropertyBinding<std::shared_ptr<GIModel>> GameItem;

  void OnShow() override;
  void OnHide() override;
  void FinishAnimation();

 private:
  bool ShowNextPrize();  // false: all prizes have been shown
  Engine::Routine FinishLater(float seconds);
  void HandleStates(const std::string&, const std::string&, int32_t, const Engine::Any&) { FinishAnimation(); }

  bool TurnOffOnStateChange = false;
  int32_t DisableLayer = 1;
  float DisableDelay = 3;
  GameItemType ItemType = GameItemType::Unknown;  // the only type that it shows; Unknown: all
  uint32_t _lastDropMessageId = 0;
  Engine::RoutineHandle _finishing;
  DESCRIBED(PrizePopUpViewModel)
};

}  // namespace Quib
