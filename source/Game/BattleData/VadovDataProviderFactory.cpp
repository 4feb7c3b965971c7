/*
 * Keeps the current VadovDataProvider and replaces it when the content changes. GetFactory returns
 * it or starts a routine that waits for the stats and skills to be up to date and then creates it.
 * Content updates and new stats bundles lead into the same routine, while a new skills bundle only
 * clears the skill cache. A missing skill file causes the skills' version file to be deleted and,
 * during loading, a critical error.
 */
#include "source/Game/BattleData/VadovDataProviderFactory.h"

#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Assets/AssetBundleQueueManager.h"
#include "source/Common/Content/OnlineBundleContentManager.h"
#include "source/Common/Content/QuibStaticContentManager.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Game/BattleData/VadovDataProvider.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using ProviderRef = VadovDataProviderFactory::ProviderRef;

VadovDataProviderFactory::VadovDataProviderFactory() {
  AssetBundleManager::Instance();  // created first, so that it closes the old bundle before this class gets the new one
  AssetBundleQueueManager::Instance().OnDownloadComplete.Add(
      Engine::Bind<&VadovDataProviderFactory::HandleBundleDownloaded>(this));
  QuibStaticContentManager::Instance().UpdateStaticContentFinished.Add(
      Engine::Bind<&VadovDataProviderFactory::StaticContentUpdated>(this));
}

ProviderRef VadovDataProviderFactory::GetFactory() {
  VadovDataProviderFactory& factory = Instance();
  if (ProviderRef provider = factory._dataProvider) {
    // The listener removes itself after the first missing skill, so each request for the data
    // registers it again.
    factory.ListenForMissingSkills(provider);
    return provider;
  }
  factory.LoadFactoryData();
  // Can still be null, as the routine may have to wait for the content. Callers must be ready to
  // ask again later.
  return factory._dataProvider;
}

// ---- Making the provider

// Creates the provider as soon as the content is up to date. Logs an error if the data can't be read.
void VadovDataProviderFactory::LoadFactoryData() {
  // Only one routine runs at a time. A request during the wait needs no second one, since the
  // provider is created only after the wait ends.
  if (!_updateDataRoutine.IsRunning()) {
    _updateDataRoutine = Morvent::EventProxy::StartCoroutine(LoadFactoryDataCR());
  }
}

Engine::Routine VadovDataProviderFactory::LoadFactoryDataCR() {
  const QuibStaticContentManager& content = QuibStaticContentManager::Instance();
  auto stats = content.GetStatsManager();
  auto skills = content.GetSkillManager();
  co_await Engine::Until([=] { return stats->IsUpToDate() && skills->IsUpToDate(); });
  CreateDataProvider();
}

void VadovDataProviderFactory::CreateDataProvider() {
  auto provider = std::make_shared<VadovDataProvider>();
  ListenForMissingSkills(provider);
  // Set last: if the constructor throws, the previous provider stays in use.
  _dataProvider = provider;
}

// ---- New content

void VadovDataProviderFactory::StaticContentUpdated(IQuibStaticContentManager&, const UpdateStaticContentEventArgs& e) {
  // One update can cover several managers; a single one for skills or stats is enough to rebuild
  // the provider.
  bool isOurs = std::ranges::any_of(e.UpdatedContentManagers, [](const auto& manager) {
    return manager.template As<IVadovSkillContentManager>() || manager.template As<IVadovStatsContentManager>();
  });
  if (isOurs) LoadFactoryData();
}

void VadovDataProviderFactory::HandleBundleDownloaded(const BundleEntryRef& bundle) {
  ProviderRef provider = _dataProvider;
  // Without a provider there is nothing to refresh; GetFactory will create one when it is asked.
  if (!provider) return;
  // Skills are read on demand, so clearing their cache is enough. Stats need a new provider,
  // because the global variables are read while it is constructed.
  if (bundle->Type == BundleEntry::Types::SkillsBundles) provider->GetSkillDataProvider()->ClearCache();
  if (bundle->Type == BundleEntry::Types::StatsBundles) LoadFactoryData();
}

// ---- Skills that are missing

void VadovDataProviderFactory::ListenForMissingSkills(const ProviderRef& provider) {
  auto& missing = provider->GetSkillDataProvider()->OnErrorSkillFileNotFound();
  auto listener = Engine::Bind<&VadovDataProviderFactory::OnErrorSkillFileNotFound>(this);
  // Removing before adding keeps one registration however often GetFactory is called; otherwise
  // one missing skill would run the handler several times.
  missing.Remove(listener);
  missing.Add(listener);
}

// Makes the next content update fetch the skills again. Called only for the first missing skill, until the data is
// requested again.
void VadovDataProviderFactory::OnErrorSkillFileNotFound(const std::string&) {
  if (ProviderRef provider = _dataProvider) {
    provider->GetSkillDataProvider()->OnErrorSkillFileNotFound().Remove(
        Engine::Bind<&VadovDataProviderFactory::OnErrorSkillFileNotFound>(this));
  }
  QuibStaticContentManager::Instance().DeleteVersionFile<IVadovSkillContentManager>();
  // In other UI states the missing skill raises no message here, and only the version file is
  // deleted.
  if (UIManagerUtils::IsAtUIState(UIStateConstants::LOADING_01)) RaiseCriticalError();
}

// Sends the error through the message router, so what the player sees is up to the receivers of
// the message.
void VadovDataProviderFactory::RaiseCriticalError() {
  ErrorNotificationMessage message;
  message.Behaviour = EErrorBehaviour::CriticalError;
  message.Message = "critical_error_message";
  message.Title = "critical_error_title";
  message.Code = -9003;
  Morvent::MessageRouter::RaiseMessage(message);
}

}  // namespace Quib
