#include "source/Features/Start/Loading/LoadingViewModel.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Start/ConnectionFailureManager.h"
#include "source/Features/Start/LoadingStepBuilder.h"
#include "source/Features/Start/StepComposites.h"

namespace Quib {

DESCRIBE(LoadingViewModel, ViewModel, LabelStatus, DownloadProgressInfo, ProgressInfo, IsDownloading,
         NormalizedProgress);

using Morvent::MessageRouter;

void LoadingViewModel::OnSceneStart() {
  MessageRouter::AddListener<LoadingStepStartedMessage>(Engine::Bind<&LoadingViewModel::HandleStep>(this));
  MessageRouter::AddListener<TryingToReconnectMessage>(Engine::Bind<&LoadingViewModel::HandleReconnect>(this));
  _loadingManager = Engine::MakeOwned<LoadingManager>(LoadingStepBuilder::Build());
  _loadingManager->OnLoadingFinished.Add(Engine::Bind<&LoadingViewModel::ClearLabel>(this));
  _loadingManager->OnLoadingError.Add(Engine::Bind<&LoadingViewModel::ClearLabel>(this));
  _loadingManager->Start();
}

void LoadingViewModel::HandleDestruction() {
  _loadingManager.reset();
  ViewModel::HandleDestruction();
}

// ---- The current step

void LoadingViewModel::HandleStep(const LoadingStepStartedMessage& message) {
  const ILoadingStep* step = message.Step.Get();
  bool isComposite = dynamic_cast<const SerialStepComposite*>(step) || dynamic_cast<const ParallelStepComposite*>(step);
  if (step && !isComposite) SetLabelState(Engine::ToLower(Engine::TypeName(typeid(*step))));
}

void LoadingViewModel::HandleReconnect(const TryingToReconnectMessage& message) {
  const std::string key = Engine::ToLower(Engine::TypeName<TryingToReconnectMessage>());
  const auto texts = Glidan::ServiceFactory::Instance().Resolve<LocalizationService>(true);
  const std::string phrase = texts ? texts->GetLocalize(key) : "";  // "": the texts haven't been loaded so far
  LabelStatus = (phrase.empty() ? "Trying again in " : phrase) + std::to_string(message.TimeToReconnect);
}

void LoadingViewModel::SetLabelState(const std::string& localizationKey) {
  static constexpr std::string_view unnamed[] = {"",
                                                 "getbackendversion",
                                                 "checkinternetconnection",
                                                 "initializestaticcontent",
                                                 "initializelocalization",
                                                 "updatestaticcontent",
                                                 "initializenotificationbadgemanager",
                                                 "termsofservicestep",
                                                 "gdprstep",
                                                 "trackingtransparencystep"};
  auto texts = Glidan::ServiceFactory::Instance().Resolve<LocalizationService>(true);
  if (!texts) return;
  bool isUnnamed = std::ranges::find(unnamed, localizationKey) != std::end(unnamed);
  LabelStatus = isUnnamed ? "" : texts->Localize(localizationKey);
}

// ---- Progress of the first download

void LoadingViewModel::HandleFrame() {
  const auto& bundles = AssetBundleManager::Instance();
  IsDownloading = bundles.ContainsInitialContent();
  if (!IsDownloading) return;
  int64_t total = bundles.GetInitialContentTotalDownloadSize();
  int64_t done = std::min(total, bundles.GetInitialContentCurrentDownloadedSize());
  if (total == _lastFullData && done == _lastDownloadedData) return;
  _lastFullData = total;
  _lastDownloadedData = done;
  float fraction = total > 0 ? float(double(done) / double(total)) : 0;
  DownloadProgressInfo = StringUtils::GetParsedSize(done) + " of " + StringUtils::GetParsedSize(total);
  ProgressInfo = StringUtils::TryFormat("{0:0}%", fraction * 100);
  NormalizedProgress = fraction;
}

}  // namespace Quib
