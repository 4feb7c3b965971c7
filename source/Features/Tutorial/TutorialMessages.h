#pragma once

#include <string>

namespace Quib {

struct TutorialUpdateMessage {};  // the tutorial has moved on

// The tutorial has come to where a marked part of a scene wakes up.
struct TutorialMarkerActivatedMessage {
  std::string ActivatedMarker;
};
struct FeatureMarkerActivatedMessage {  // a whole feature
  std::string Marker;
};
struct TutorialTriggerInfoUpdatedMessage {};  // something has happened for which a step may wait

}  // namespace Quib
