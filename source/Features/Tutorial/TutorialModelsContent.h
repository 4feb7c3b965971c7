#pragma once

#include "source/Features/Tutorial/TutorialRequestData.h"
#include "source/Features/Tutorial/TutorialStepEntry.h"

namespace Quib {

ENUM(EMarkerActivationCondition, None = 0, ActiveAfter = 1, ActiveBefore = 2);

// The step that activates a marked part of a scene, or a whole feature.
struct MarkerConfig {
  std::string Marker, TutorialStep;
  EMarkerActivationCondition ActivationCondition = EMarkerActivationCondition::ActiveAfter;  // unused
  RECORD(MarkerConfig)
};
struct FeatureMarkerConfig {
  std::string Marker, TutorialStep;
  int32_t TutorialStepConfig = 0;  // the moment in that step
  RECORD(FeatureMarkerConfig)
};

// The whole content of the tutorial. It lies in a bundle of its own, which is downloaded or ships with the game.
struct TutorialModelsContent : Engine::DataAsset {
  std::string TutorialVersion;
  std::vector<TutorialStepEntry> StepConfigList;
  std::vector<Quib::MarkerConfig> MarkerConfig;
  std::vector<Quib::FeatureMarkerConfig> FeatureMarkerConfig;
  TutorialRequestData RequestData;  // recorded responses for the steps that aren't online

  static std::shared_ptr<const TutorialModelsContent> LoadContentFromDisk();  // null: the file is missing or damaged
  DESCRIBED(TutorialModelsContent)
};

}  // namespace Quib
