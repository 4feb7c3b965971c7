#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class IHomeScreenItem {
 public:
  virtual ~IHomeScreenItem() = default;
  virtual void OnShow() = 0;
  virtual void OnHide() = 0;
  virtual void CheckInitialized() = 0;
  virtual void SetUnlocked(bool unlocked) = 0;
};

// What the model of a house shows by itself: a league's shield, a flag. It hears of the player's comings and goings
// while its house is open.
class BaseHomeScreenItem : public ViewModel, public IHomeScreenItem {
 public:
  void OnShow() override;
  void OnHide() override;
  void CheckInitialized() final;
  void SetUnlocked(bool unlocked) override { _isUnlocked = unlocked; }

 protected:
  bool IsUnlocked() const { return _isUnlocked; }
  virtual void Initialize() {}  // once, before it is shown for the first time
  virtual void OnEnterHomeScreen() = 0;
  virtual void OnBeforeLeaveHomeScreen() = 0;

 private:
  bool _isUnlocked = false, _isBeingShown = false, _initialized = false;
  DESCRIBED(BaseHomeScreenItem)
};

// Of a model that shows nothing by itself.
class EmptyHomeScreenItem : public BaseHomeScreenItem {
  void OnEnterHomeScreen() override {}
  void OnBeforeLeaveHomeScreen() override {}
  DESCRIBED(EmptyHomeScreenItem)
};

}  // namespace Quib
