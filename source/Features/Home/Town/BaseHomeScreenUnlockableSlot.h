#pragma once

#include "source/Features/Home/Town/BaseHomeScreenSlot.h"

namespace Quib {

struct FeatureUnlockedMessage;
enum class EPlayerItemType : int32_t;
enum class PlayerFeatureType : int32_t;

// A house that opens when the player gets its feature, before his eyes if he is there.
class BaseHomeScreenUnlockableSlot : public BaseHomeScreenSlot {
 public:
  void OnSceneStart() override;
  void HandleDestruction() override;
  bool IsUnlocked() override;

 protected:
  virtual void OnFeatureUnlocked() {}                   // its sign reads so already
  virtual EPlayerItemType GetUnlockerType() const = 0;  // the item whose coming opens it
  virtual PlayerFeatureType GetFeatureType() const = 0;

 private:
  void HandleUnlocked(const FeatureUnlockedMessage& message);

  bool _isFeatureUnlocked = false;  // never asked again
  DESCRIBED(BaseHomeScreenUnlockableSlot)
};

}  // namespace Quib
