#pragma once

#include <atomic>

#include "engine/core/Routine.h"
#include "framework/Locator/Singleton.h"
#include "source/Common/Assets/BundleEntry.h"

namespace Quib {

namespace Battle {
struct IVadovDataProvider;
}
class IQuibStaticContentManager;
struct UpdateStaticContentEventArgs;

// Provides the designers' battle data to the game. The provider is created once the content with the data is up to
// date, and replaced by each new version. A running battle keeps the provider with which it began.
class VadovDataProviderFactory : public Engine::Object, public Morvent::Singleton<VadovDataProviderFactory> {
 public:
  using ProviderRef = std::shared_ptr<Battle::IVadovDataProvider>;

  static bool IsInitialized() { return Instance()._dataProvider.load() != nullptr; }
  // Replaces the provider at each start of the game, because that of a failed start may have no data.
  static void Initialize() { Instance().LoadFactoryData(); }
  static ProviderRef GetFactory();  // null until it is ready; then any thread may call it
  static bool IsCurrent(const ProviderRef& provider) { return provider && provider == Instance()._dataProvider.load(); }

 private:
  friend Morvent::Singleton<VadovDataProviderFactory>;
  VadovDataProviderFactory();
  void LoadFactoryData();
  Engine::Routine LoadFactoryDataCR();
  void CreateDataProvider();
  void ListenForMissingSkills(const ProviderRef& provider);
  void StaticContentUpdated(IQuibStaticContentManager& sender, const UpdateStaticContentEventArgs& e);
  void HandleBundleDownloaded(const BundleEntryRef& bundle);
  void OnErrorSkillFileNotFound(const std::string& errorMessage);
  static void RaiseCriticalError();

  std::atomic<ProviderRef> _dataProvider;
  Engine::RoutineHandle _updateDataRoutine;
};

}  // namespace Quib
