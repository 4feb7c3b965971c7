#include "source/Common/Content/QuibStaticContentManager.h"

#include "client/QuibPlatformFacade.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "framework/Locator/ServiceFactory.h"
#include "protocol/content_versions.h"
#include "protocol/endpoints/platform.h"
#include "sdk/errorreporter/ErrorReporterPackage.h"
#include "source/Common/Content/ArenaBattleHistoryManager.h"
#include "source/Common/Content/BaseStaticContentManager.h"
#include "source/Common/Content/OnlineBundleContentManager.h"
#include "source/Common/Content/OnlineTutorialContentManager.h"
#include "source/Common/Errors/ServiceErrorFactory.h"
#include "source/Common/Errors/ServiceErrorNotifier.h"
#include "source/Common/Localization/BaseLocalizationContentManager.h"

namespace Quib {

bool UpdateStaticContentEventArgs::HasAnyRequiredManagers() const {
  return std::any_of(UpdatedContentManagers.begin(), UpdatedContentManagers.end(),
                     [](const auto& manager) { return manager && manager->IsRequiredManager(); });
}

// ---- Trackers: they wait until every manager has reported

class QuibStaticContentManager::InitializationTracker : public Engine::Object {
 public:
  explicit InitializationTracker(Engine::Callback<void(bool)> onFinished) : _onFinished(std::move(onFinished)) {}

  void Track(IStaticContentManager& manager) {
    _initializationSet.insert(&manager);
    manager.InitializationFinished.Add(Engine::Bind<&InitializationTracker::HandleFinished>(this));
    bool isThere = manager.IsInitialized();
    manager.Initialize();
    if (isThere) HandleFinished(manager, {.Success = true});  // since an earlier start: some don't report again
  }
  void StartTracking() {  // only now: some report at once
    _isTrackingStarted = true;
    Check();
  }
  bool IsFinished() const { return _isTrackingStarted && _initializationSet.empty(); }

 private:
  void HandleFinished(IStaticContentManager& manager, const InitializationEventArgs& args) {
    manager.InitializationFinished.Remove(Engine::Bind<&InitializationTracker::HandleFinished>(this));
    _initializationSet.erase(&manager);
    _wasInitializationSuccessful &= args.Success;
    Check();
  }
  void Check() {
    if (IsFinished()) _onFinished(_wasInitializationSuccessful);
  }

  std::set<IStaticContentManager*> _initializationSet;
  Engine::Callback<void(bool)> _onFinished;
  bool _isTrackingStarted = false, _wasInitializationSuccessful = true;
};

class QuibStaticContentManager::UpdateTracker : public Engine::Object {
 public:
  using ManagerList = std::vector<Engine::Ref<IStaticContentManager>>;
  using Finished = Engine::Callback<void(bool, const ManagerList&)>;
  explicit UpdateTracker(Finished onFinished) : _onFinished(std::move(onFinished)) {}

  void Track(IStaticContentManager& manager, const Client::TGetGameContentVersionConfigResponse& response) {
    Try(manager, [&] {
      IStaticContentCdnConfig cdnConfig = _cdnMap[&manager] = manager.GetConfig(response);
      manager.SetVersion(cdnConfig.Version);
      manager.MatchVersionFinished.Add(Engine::Bind<&UpdateTracker::HandleMatched>(this));
      manager.MatchVersion(cdnConfig);
    });
  }
  void StartTracking() {
    _isTrackingStarted = true;
    Check();
  }
  bool IsFinished() const { return _isTrackingStarted && _cdnMap.empty(); }

 private:
  void HandleMatched(IStaticContentManager& manager, const MatchVersionEventArgs& args) {
    manager.MatchVersionFinished.Remove(Engine::Bind<&UpdateTracker::HandleMatched>(this));
    if (!args.Success || args.MatchesVersion) return Finish(manager, args.Success);
    manager.UpdateFilesFinished.Add(Engine::Bind<&UpdateTracker::HandleUpdated>(this));
    Try(manager, [&] { manager.UpdateFiles(IStaticContentCdnConfig(_cdnMap[&manager])); });
  }
  void HandleUpdated(IStaticContentManager& manager, const UpdateFilesEventArgs& args) {
    manager.UpdateFilesFinished.Remove(Engine::Bind<&UpdateTracker::HandleUpdated>(this));
    _updatedList.emplace_back(manager);
    Finish(manager, args.Success || !args.IsRequired);
  }
  // If a manager can't even begin, tells the player and goes on with the others.
  template <class F>
  void Try(IStaticContentManager& manager, F step) {
    try {
      step();
    } catch (const Engine::Error& error) {
      Engine::Log::Warning("/content/getGameContentVersionConfig: " + error.Text());
      manager.MatchVersionFinished.Remove(Engine::Bind<&UpdateTracker::HandleMatched>(this));
      manager.UpdateFilesFinished.Remove(Engine::Bind<&UpdateTracker::HandleUpdated>(this));
      Glidan::ServiceFactory::Instance().Resolve<ServiceErrorNotifier>()->NotifyServiceError(
          ClientError(EServiceErrorGroup::Content, EClientErrorType::UnexpectedError, error.Text()));
      _updatedList.emplace_back(manager);
      Finish(manager, !manager.IsRequiredManager());
    }
  }
  void Finish(IStaticContentManager& manager, bool wasSuccessful) {
    _cdnMap.erase(&manager);
    _wasUpdateSuccessful &= wasSuccessful;
    Check();
  }
  void Check() {
    if (IsFinished()) _onFinished(_wasUpdateSuccessful, _updatedList);
  }

  std::map<IStaticContentManager*, IStaticContentCdnConfig> _cdnMap;  // of the unfinished ones
  ManagerList _updatedList;                                           // in the order in which they ended
  Finished _onFinished;
  bool _isTrackingStarted = false, _wasUpdateSuccessful = true;
};

// ---- The content

QuibStaticContentManager::QuibStaticContentManager() {
  auto core = Engine::MakeOwned<CoreLocalizationContentManager>();
  auto liveOps = Engine::MakeOwned<LiveOpsLocalizationContentManager>(*core);
  auto bundles = Engine::MakeOwned<OnlineBundleContentManager>(
      Client::TEGameContentType::BUNDLE, Engine::Device().ShippedFolder, Engine::Device().DataFolder, nullptr, true);
  _staticContentManagers.push_back(std::move(core));
  _staticContentManagers.push_back(std::move(liveOps));
  _staticContentManagers.push_back(Engine::MakeOwned<ArenaBattleHistoryManager>());
  _staticContentManagers.push_back(std::move(bundles));  // before those that are OnlineBundleContentManagers, too
  _staticContentManagers.push_back(Engine::MakeOwned<OnlineVadovSkillContentManager>());
  _staticContentManagers.push_back(Engine::MakeOwned<OnlineVadovStatsContentManager>());
  _staticContentManagers.push_back(Engine::MakeOwned<OnlineTutorialContentManager>());
}
QuibStaticContentManager::~QuibStaticContentManager() = default;

bool QuibStaticContentManager::IsInitialized() {
  return _isInitialized = _isInitialized || std::all_of(_staticContentManagers.begin(), _staticContentManagers.end(),
                                                        [](const auto& manager) { return manager->IsInitialized(); });
}
bool QuibStaticContentManager::IsUpToDate() {
  return _isUpToDate = _isUpToDate || std::all_of(_staticContentManagers.begin(), _staticContentManagers.end(),
                                                  [](const auto& manager) { return manager->IsUpToDate(); });
}

void QuibStaticContentManager::Initialize() {
  _updates.clear();  // otherwise failures of earlier updates would count for the next one
  Engine::Callback<void(bool)> finish = Engine::Bind<&QuibStaticContentManager::HandleInitialized>(this);
  std::erase_if(_initializations, [](const auto& earlier) { return earlier->IsFinished(); });
  auto& tracker = *_initializations.emplace_back(Engine::MakeOwned<InitializationTracker>(finish));
  for (auto& manager : _staticContentManagers) tracker.Track(*manager);
  tracker.StartTracking();
}

void QuibStaticContentManager::HandleInitialized(bool wasSuccessful) {
  ForgetFinishedTrackers();
  _instanceInitialized = wasSuccessful;
  InitializeStaticContentFinished.Raise(*this, {wasSuccessful});
}

void QuibStaticContentManager::UpdateStaticContent(const std::string& clientVersion, Engine::Callback<void()> failed) {
  if (!_instanceInitialized) {
    throw Engine::InvalidOperationError("[QuibStaticContentManager::UpdateStaticContent] Instance not initialized!");
  }
  auto request = std::make_shared<Client::TGetGameContentVersionConfigRequest>();
  request->ClientVersion = clientVersion;
  using Response = Client::TGetGameContentVersionConfigResponse;
  auto update = [this](const std::shared_ptr<const Response>& response) {
    UpdateStaticContent(response ? *response : Response::None());
  };
  auto handleFailure = [request, failed = std::move(failed)](const Client::ErrorResponse& error) {
    Glidan::ServiceFactory::Instance().Resolve<ServiceErrorNotifier>()->NotifyServiceError(
        *ServiceErrorFactory::GetServiceErrorByContext(EServiceErrorGroup::Content, &error, request.get()));
    failed();
  };
  Client::QuibPlatformFacade::Instance().MakeRequest(
      std::make_shared<Client::GetGameContentVersionConfig>(request, Engine::Bind(this, update), handleFailure),
      Client::QuibPlatformFacade::RequestQueue::High);
}

static void ReportContentVersions(const Client::TGetGameContentVersionConfigResponse& response) {
  auto reporter = Kestrix::ErrorReporter::ErrorReporterPackage::ErrorReporterApi;
  if (!reporter) return;
  for (const auto& [type, version] : response.GameContentInfo->GameContentVersion) {
    reporter->SetCustomData("Environment", "GCV_" + Engine::EnumName(type), version);
  }
}

void QuibStaticContentManager::UpdateStaticContent(const Client::TGetGameContentVersionConfigResponse& response) {
  ReportContentVersions(response);
  UpdateTracker::Finished finish = Engine::Bind<&QuibStaticContentManager::HandleUpdated>(this);
  auto& tracker = *_updates.emplace_back(Engine::MakeOwned<UpdateTracker>(finish));
  for (auto& manager : _staticContentManagers) tracker.Track(*manager, response);
  tracker.StartTracking();
}

void QuibStaticContentManager::HandleUpdated(bool wasSuccessful,
                                             const std::vector<Engine::Ref<IStaticContentManager>>& updatedManagers) {
  ForgetFinishedTrackers();
  UpdateStaticContentFinished.Raise(*this, {wasSuccessful, updatedManagers});
}

void QuibStaticContentManager::ForgetFinishedTrackers() {  // next frame: one of them is calling
  auto forget = [this] {
    std::erase_if(_initializations, [](const auto& tracker) { return tracker->IsFinished(); });
    std::erase_if(_updates, [](const auto& tracker) { return tracker->IsFinished(); });
  };
  Engine::RunOnMainThread(Engine::Bind(this, forget), true);
}

// ---- Single managers

Engine::Ref<IVadovSkillContentManager> QuibStaticContentManager::GetSkillManager() const {
  return GetManager<OnlineVadovSkillContentManager>();
}
Engine::Ref<IVadovStatsContentManager> QuibStaticContentManager::GetStatsManager() const {
  return GetManager<OnlineVadovStatsContentManager>();
}

void QuibStaticContentManager::DeleteVersionFileOf(IStaticContentManager& manager) {
  if (auto* packed = dynamic_cast<BaseStaticContentManager*>(&manager)) packed->DeleteVersionFile();
  if (auto* online = dynamic_cast<OnlineContentManager*>(&manager)) online->DeleteVersionFile();
}

}  // namespace Quib
