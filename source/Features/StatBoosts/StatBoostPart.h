#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/StatBoosts/StatBoostUtils.h"

namespace Quib {

class StatBoostFacade;
struct InventoryItemsMessage;

// A part of the boosts' screens. It is drawn whenever it shows, and anew when the server has told something, or the player
// has bought or opened something.
class StatBoostPart : public InitializableViewModel {
 public:
  PropertyBinding<EStatBoostTabType> TabType;

  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;  // a StatBoostItem
  void OnShow() override;
  void OnTransition() override { _isOutdated = true; }
  void HandleLateFrame() override;

 protected:
  virtual void Draw() = 0;
  void Redraw() { _isOutdated = true; }  // at the end of the frame
  // A list that is told the same again would begin anew, which it must only when it comes back.
  template <class T>
  void Update(PropertyBinding<T>& binding, T value) {
    if (_isComing || binding.Value() != value) binding = std::move(value);
  }

  StatBoostItem _item;  // what it shows

 private:
  void HandleItems(const InventoryItemsMessage&) { _isOutdated = true; }

  bool _isOutdated = false, _isComing = false;
  DESCRIBED(StatBoostPart)
};

}  // namespace Quib
