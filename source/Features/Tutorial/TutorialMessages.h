#pragma once

#include <string>

namespace Quib {

struct TutorialUpdateMessage {};  // the tutorial has moved on

// The tutorial has reached the moment that activates a marked part of a scene.
struct TutorialMarkerActivatedMessage {
  std::string ActivatedMarker;
};
struct FeatureMarkerActivatedMessage {  // the same for a whole feature
  std::string Marker;
};
struct TutorialTriggerInfoUpdatedMessage {};  // something has happened that may let a step begin

}  // namespace Quib
