#pragma once

#include "source/Features/Tutorial/TutorialRequestData.h"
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

// The whole tutorial as it is authored. It lies in a bundle of its own, which is fetched or ships with the game.
struct TutorialModelsContent : Engine::DataAsset {
  std::string TutorialVersion;
  std::vector<TutorialStepEntry> StepConfigList;
  std::vector<Quib::MarkerConfig> MarkerConfig;
  std::vector<Quib::FeatureMarkerConfig> FeatureMarkerConfig;
  TutorialRequestData RequestData;  // answers the steps that aren't online

  static std::shared_ptr<const TutorialModelsContent> LoadContentFromDisk();  // null: the file is missing or damaged
  DESCRIBED(TutorialModelsContent)
};

}  // namespace Quib
