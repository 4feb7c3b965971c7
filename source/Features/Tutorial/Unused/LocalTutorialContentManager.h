#pragma once

#include "source/Common/Content/OnlineBundleContentManager.h"
#include "source/Features/Tutorial/TutorialContentConstants.h"
#include "source/Features/Tutorial/TutorialModelsContent.h"

namespace Quib {

// Reads the tutorial's content from the folder that is used while the game is developed.
class LocalTutorialContentManager : public LocalVadovContentManager {
 public:
  using Content = std::shared_ptr<const TutorialModelsContent>;

  LocalTutorialContentManager()
      : LocalVadovContentManager(std::string(TutorialContentConstants::EDITOR_EXPORTED_BUNDLES_FOLDER)) {}
  bool IsEssentialManager() const override { return true; }
  void Initialize() override {
    if (!IsInitialized()) _models = TutorialModelsContent::LoadContentFromDisk();
    LocalVadovContentManager::Initialize();
  }
  const Content& Models() const { return _models; }  // none: it can't be read, or was unloaded
  std::string ContentVersion() const { return "local_debug_version"; }
  std::string TutorialVersion() const { return _models ? _models->TutorialVersion : ""; }
  void Unload() { _models = nullptr; }

 private:
  Content _models;
};

}  // namespace Quib
