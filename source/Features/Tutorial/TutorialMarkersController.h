#pragma once

#include <string>

#include "engine/core/Any.h"

namespace Quib {

class TutorialGroupsController;
struct TutorialModelsContent;

// The moment of the tutorial from which on a marked part of a scene is active.
struct MarkerActivationInfo {
  std::string Step;
  int32_t Substep = 0;
  bool WasActivated = false, IsFeature = false;
};

// Knows which marked parts of the scenes are active. Once active, they stay so.
class TutorialMarkersController : public Engine::Object {
 public:
  using Markers = Engine::OrderedMap<std::string, MarkerActivationInfo>;

  TutorialMarkersController(const TutorialModelsContent& models, TutorialGroupsController& groupsController);
  // Returns whether the part is active; outside the first tutorial all are.
  bool UpdateMarkerActivation(const std::string& marker);
  bool HasMarkerConfig(const std::string& marker) const { return _markerConfig.contains(marker); }
  const Markers& GetMarkersConfig() const { return _markerConfig; }
  void UpdateActivationConfigs();  // to be called when the tutorial has moved on

 private:
  void AddMarkerInfo(const std::string& marker, MarkerActivationInfo info);
  bool IsReached(const MarkerActivationInfo& info) const;

  Markers _markerConfig;
  Engine::Ref<TutorialGroupsController> _groupsController;
};

}  // namespace Quib
