#include "source/Features/Tutorial/TutorialModelsContent.h"

#include "engine/core/Log.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Features/Tutorial/TutorialContentConstants.h"

namespace Quib {

DESCRIBE(MarkerConfig, void, Marker, TutorialStep, ActivationCondition);
DESCRIBE(FeatureMarkerConfig, void, Marker, TutorialStep, TutorialStepConfig);
DESCRIBE(TutorialModelsContent, Engine::DataAsset, TutorialVersion, StepConfigList, MarkerConfig, FeatureMarkerConfig,
         RequestData);

std::shared_ptr<const TutorialModelsContent> TutorialModelsContent::LoadContentFromDisk() {
  DataBundle bundle(AssetBundleManager::Instance().FileSystem(), AssetBundlePaths::FTUE_ASSETS_FOLDER_NAME,
                    AssetBundlePaths::FTUE_BUNDLE_PATH, "Fail to load tutorial from bundle {0}");
  const auto opened = bundle.GetOrLoad();
  if (!opened) return nullptr;
  const auto asset = opened->Load<TutorialModelsContent>(TutorialContentConstants::BaseFilenameSO);
  const auto content = asset ? std::make_shared<const TutorialModelsContent>(*asset) : nullptr;
  if (!content) Engine::Log::Error("The tutorial's bundle has no usable tutorial.");
  bundle.Unload();
  return content;
}

}  // namespace Quib
