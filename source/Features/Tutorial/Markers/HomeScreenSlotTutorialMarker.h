#pragma once

#include "source/Features/Tutorial/Markers/StaticTutorialMarker.h"

namespace Quib {

struct FeatureMarkerActivatedMessage;
struct TutorialFinishedMessage;

// Marks a house of the town, and keeps it closed until the first tutorial has reached it.
class HomeScreenSlotTutorialMarker : public StaticTutorialMarker {
 public:
  Engine::Vector3 GetPosition() const override;  // the middle of the house's shape

  void HandleEnable() override;
  void HandleDisable() override;

 private:
  void HandleFeature(const FeatureMarkerActivatedMessage& message);
  void HandleFinished(const TutorialFinishedMessage& message);
  void Lock(bool isLocked);
  DESCRIBED(HomeScreenSlotTutorialMarker)
};

}  // namespace Quib
