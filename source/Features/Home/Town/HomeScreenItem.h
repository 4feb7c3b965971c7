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

// Content on the model of a house, such as a league's shield or a flag. While the house is open, it is informed when
// the player comes to the home screen and leaves it.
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

// For models without such content.
class EmptyHomeScreenItem : public BaseHomeScreenItem {
  void OnEnterHomeScreen() override {}
  void OnBeforeLeaveHomeScreen() override {}
  DESCRIBED(EmptyHomeScreenItem)
};

}  // namespace Quib
