#pragma once

#include "source/Game/Services/BaseLoadingStep.h"

namespace Quib {

class IQuibStaticContentManager;
struct InitializeStaticContentEventArgs;
struct UpdateStaticContentEventArgs;

class InitializeStaticContent : public BaseLoadingStep {
 protected:
  Engine::Routine StartStep() override;

 private:
  void HandleFinished(IQuibStaticContentManager& content, const InitializeStaticContentEventArgs& result);
};

class UpdateStaticContent : public BaseLoadingStep {
 public:
  // Returns whether the host hasn't responded, and the start has continued with the existing content. New bundles
  // aren't needed then.
  static bool HasContinuedWithoutUpdate();

 protected:
  Engine::Routine StartStep() override;

 private:
  void HandleFinished(IQuibStaticContentManager& content, const UpdateStaticContentEventArgs& result);
  bool _isFinished = false;
};

class InitializeLocalization : public BaseLoadingStep {
 protected:
  Engine::Routine StartStep() override;
};

class InitializeAssetBundleManager : public BaseLoadingStep {
 protected:
  Engine::Routine StartStep() override;
};

class CheckInitialContent : public BaseLoadingStep {  // the bundles that the game needs from its beginning
 protected:
  Engine::Routine StartStep() override;

 private:
  void HandleDownloaded();
  Engine::Routine FetchNeeded();
  bool _isDone = false;
};

class InitializeAssetBundleLoader : public BaseLoadingStep {
 protected:
  Engine::Routine StartStep() override;
};

class InitializeVadovDataProviderFactory : public BaseLoadingStep {  // loads the data of battles
 protected:
  Engine::Routine StartStep() override;
};

}  // namespace Quib
