#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/StatBoosts/StatBoostUtils.h"

namespace Quib {

struct InventoryItemsMessage;

// A part of the boosts' screens. It is drawn when it is shown, and again after changes by the server, or after the
// player has bought or opened something.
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
  void Redraw() { _isOutdated = true; }  // draws the part again at the end of the frame
  // Sets a binding only if its value has changed: a list would otherwise jump to its beginning. That is wanted only
  // when the part has just been shown.
  template <class T>
  void Update(PropertyBinding<T>& binding, T value) {
    if (_isComing || binding.Value() != value) binding = std::move(value);
  }

  StatBoostItem _item;  // the boost, group or tab that the part shows

 private:
  void HandleItems(const InventoryItemsMessage&) { _isOutdated = true; }

  bool _isOutdated = false, _isComing = false;
  DESCRIBED(StatBoostPart)
};

}  // namespace Quib
