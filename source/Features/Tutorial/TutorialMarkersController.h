#pragma once

#include <string>

#include "engine/core/Any.h"

namespace Quib {

class TutorialGroupsController;
struct TutorialModelsContent;

// What wakes up a marked part of a scene.
struct MarkerActivationInfo {
  std::string Step;
  int32_t Substep = 0;
  bool WasActivated = false, IsFeature = false;
};

// Which marked parts of the scenes are awake. Who is, stays so.
class TutorialMarkersController : public Engine::Object {
 public:
  using Markers = Engine::OrderedMap<std::string, MarkerActivationInfo>;

  TutorialMarkersController(const TutorialModelsContent& models, TutorialGroupsController& groupsController);
  bool UpdateMarkerActivation(const std::string& marker);  // true outside the first tutorial
  bool HasMarkerConfig(const std::string& marker) const { return _markerConfig.contains(marker); }
  const Markers& GetMarkersConfig() const { return _markerConfig; }
  void UpdateActivationConfigs();  // the tutorial has moved on

 private:
  void AddMarkerInfo(const std::string& marker, MarkerActivationInfo info);
  bool IsReached(const MarkerActivationInfo& info) const;

  Markers _markerConfig;
  Engine::Ref<TutorialGroupsController> _groupsController;
};

}  // namespace Quib
