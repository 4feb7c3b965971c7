#include "source/Features/Start/Loading/QuibApplicationInitializer.h"

#include "client/QuibPlatformFacade.h"
#include "engine/device/Device.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/core/KestrixPlatform.h"
#include "sdk/errorreporter/ErrorReporterPackage.h"
#include "source/Common/Environment/QuibServiceConfiguration.h"
#include "source/Common/Logging/EngineSystemConsoleRedirector.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Common/Sound/AudioMixerController.h"
#include "source/Common/Sound/AudioScheduler.h"
#include "source/Common/Sound/DoctorAudioPlayerFacade.h"
#include "source/Common/Storage/ClientDataStorage.h"
#include "source/Common/Util/DeviceUtility.h"
#include "source/Features/InAppMessages/QuibAttributesProvider.h"
#include "source/Features/Tutorial/TutorialRequestManager.h"
#include "source/Game/Account/DeviceService.h"
#include "source/Game/Account/FacebookService.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Device/MobileFacade.h"
#include "source/Game/Requests/EngineRequestExecutor.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Services/AnalyticsService.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

DESCRIBE(QuibApplicationInitializer, Engine::Component);

static Glidan::ServiceFactory& Locator() { return Glidan::ServiceFactory::Instance(); }

static void LogLaunchSource() {
  if constexpr (!QuibDebug::DebugEnabled) return;
  const std::vector<std::string>& arguments = Engine::Device().CommandLine;
  QuibDebug::LogFormat("command line args: {0}", int32_t(arguments.size()));
  for (size_t i = 0; i < arguments.size(); ++i) QuibDebug::LogFormat("args[{0}]: {1}", int32_t(i), arguments[i]);
  const auto& server = QuibServiceConfiguration::Instance();
  QuibDebug::LogFormat("[ENV SELECTED] {0} - {1}", server.EnvironmentName, server.APIEndpoint);
}

void QuibApplicationInitializer::HandleSceneStart() { StartRoutine(Start()); }

Engine::Routine QuibApplicationInitializer::Start() {
  AnalyticsManager::Initialize();
  DeviceUtility::Initialize();
  Locator().Reset();
  SetupServer();
  LogLaunchSource();
  EngineSystemConsoleRedirector::Redirect(EConsoleRedirect::Error);
  DeviceUtility::ApplyHighPerformanceMode(MobileFacade::EnableHighPerformance());
  co_await Engine::Until([] { return AnalyticsManager::FirebaseInitialized(); });

  Kestrix::KestrixPlatform::Instance();
  QuibAttributesProvider::Instance().Publish();
  RegisterServices();
  ApplySettings();
  AnalyticsManager::Instance().TrackSysAppOpen();
  Locator().Resolve<ClientServices>()->PreInit();
  Locator().Resolve<QuibStateManager>()->RequestStateChange(GameState::GameLoading);
  auto reporter = Kestrix::ErrorReporter::ErrorReporterPackage::ErrorReporterApi;
  if (reporter && !Kestrix::CommonConfig::GetConfig().IsProductionMode()) {
    reporter->SetCustomData("Environment", "environment", QuibServiceConfiguration::Instance().EnvironmentName,
                            Kestrix::ErrorReporter::ErrorReporterServiceFilter::ForAllServices());
  }
  FacebookService::Initialize();
}

void QuibApplicationInitializer::SetupServer() {
  auto executors = std::make_shared<EngineRequestExecutorFactory>(ExecutorType::EngineWebRequestExecutor);
  auto& server = Client::QuibPlatformFacade::Instance();
  server.Setup({QuibServiceConfiguration::Instance().APIEndpoint, executors});
  server.SetRequestQueueMode(Client::ERequestQueueMode::Unrestricted);
  Locator().RegisterSingleton<TutorialRequestManager>(Engine::MakeOwned<TutorialRequestManager>(executors));
}

void QuibApplicationInitializer::RegisterServices() {
  Locator().Resolve<QuibStateManager>();  // created before the scenes' manager, which follows its states
  Locator().Resolve<QuibSceneManager>();
  Locator().Resolve<ClientDataStorage>();
  Locator().Resolve<AnalyticsService>();
  Locator().Resolve<DeviceService>();
  Locator().Resolve<MobileFacade>();
  auto sounds = Locator().RegisterSingleton<IAudioScheduler>(
      Engine::MakeOwned<AudioScheduler>(std::make_unique<DoctorAudioPlayerFacade>(), 5.0f));
  Locator().RegisterSingleton<IAudioPlayerFacade>(Engine::Ref<IAudioPlayerFacade>(sounds));
}

void QuibApplicationInitializer::ApplySettings() {
  auto mixer = AudioMixerController::Instance();
  if (!mixer) return;
  auto settings = Locator().Resolve<MobileFacade>();
  mixer->SetSfxEnabled(settings->EnableSfx());
  mixer->SetMusicEnabled(settings->EnableMusic());
}

}  // namespace Quib
