#pragma once

#include "source/Features/Home/Town/BaseHomeScreenSlot.h"

namespace Quib {

struct FeatureUnlockedMessage;
enum class EPlayerItemType : int32_t;
enum class PlayerFeatureType : int32_t;

// A house that opens when the player unlocks its feature, with an animation if the home screen is open.
class BaseHomeScreenUnlockableSlot : public BaseHomeScreenSlot {
 public:
  void OnSceneStart() override;
  bool IsUnlocked() override;

 protected:
  virtual void OnFeatureUnlocked() {}                   // the sign is already updated
  virtual EPlayerItemType GetUnlockerType() const = 0;  // the item that unlocks the feature
  virtual PlayerFeatureType GetFeatureType() const = 0;

 private:
  void HandleUnlocked(const FeatureUnlockedMessage& message);

  bool _isFeatureUnlocked = false;  // features are never locked again
  DESCRIBED(BaseHomeScreenUnlockableSlot)
};

}  // namespace Quib
