#pragma once

#include "source/Features/Tutorial/TutorialStepEntry.h"

namespace Quib {

// Which step wakes up a marked part of a scene, or a whole feature.
struct MarkerConfig {
  std::string Marker, Step;
  RECORD(MarkerConfig)
};
struct FeatureMarkerConfig {
  std::string Marker, Step;
  int32_t Substep = 0;
  RECORD(FeatureMarkerConfig)
};

// The whole tutorial as it is authored.
struct TutorialModelsContent {
  std::string TutorialVersion;
  std::vector<TutorialStepEntry> StepConfigList;
  std::vector<Quib::MarkerConfig> MarkerConfig;
  std::vector<Quib::FeatureMarkerConfig> FeatureMarkerConfig;
  RECORD(TutorialModelsContent)
};

}  // namespace Quib
