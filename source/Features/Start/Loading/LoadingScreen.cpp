#include "source/Features/Start/Loading/LoadingScreen.h"

#include <charconv>

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/game_models.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Start/Loading/LoadingAnimationViewModel.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Scenes/LoadingScreenFadeOutMessage.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(LoadingScreenViewModel, ViewModel, Background, ShowDefaultBackground);
DESCRIBE(LoadingScreenTipsViewModel, ViewModel, Tip, OnClick);

static const InitializeInventoryFacade::Entry<LoadingScreenSO> _entry(5);

// ---- Pictures

LoadingScreenSO::LoadingScreenSO(Engine::Ref<GameItemService> gameItemService)
    : _gameItemService(std::move(gameItemService)) {
  if (!_gameItemService) return;
  _gameItemService->OnListModelsReceived.Add(Engine::Bind<&LoadingScreenSO::HandleCatalogue>(this));
  HandleCatalogue();
}
LoadingScreenSO::~LoadingScreenSO() {
  AssetHandleHelper::Clear(_currentImage);
  AssetHandleHelper::Clear(_nextImage);
}

void LoadingScreenSO::HandleCatalogue() {
  if (auto response = _gameItemService->Response()) {
    SetupLoadingScreen(response->ListLoadingScreensResponse->LoadingScreens);
  }
}

void LoadingScreenSO::SetupLoadingScreen(std::vector<Client::TLoadingScreen> loadingScreens) {
  std::ranges::stable_sort(loadingScreens, {}, [](const auto& screen) -> int32_t { return screen.Priority; });
  std::vector<std::string> paths;
  for (const auto& screen : loadingScreens) {
    const std::string path = The<AssetFacade>()->GetAssetEnginePath(screen.AssetId);
    if (Engine::ToLower(path).ends_with(".png")) {
      paths.push_back(path);
    } else {
      QuibDebug::LogError("This asset (" + path.substr(path.rfind('/') + 1) + ") isn't an image.");
    }
  }
  if (paths == _loadingScreens) return;
  _loadingScreens = std::move(paths);
  _nextLoadingScreenIndex = 0;
  AssetHandleHelper::Clear(_currentImage);
  AssetHandleHelper::Clear(_nextImage);
  if (_loadingScreens.empty()) return;
  LoadNextImage();
  _currentImage = std::move(_nextImage);
  if (_loadingScreens.size() > 1) LoadNextImage();
}

void LoadingScreenSO::LoadNextImage() {
  _nextImage = AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(_loadingScreens[_nextLoadingScreenIndex]);
  _nextLoadingScreenIndex = (_nextLoadingScreenIndex + 1) % _loadingScreens.size();
}

Engine::Ref<Engine::Sprite> LoadingScreenSO::GetCurrentImage() const {
  return AssetFacade::GetSpriteFromAssetHandle(_currentImage);
}

void LoadingScreenSO::RefreshLoadingScreenImage() {
  if (_loadingScreens.size() < 2) return;
  std::swap(_currentImage, _nextImage);
  if (_loadingScreens.size() == 2) return;  // both pictures are loaded already
  AssetHandleHelper::Clear(_nextImage);
  LoadNextImage();
}

void LoadingScreenViewModel::OnShow() {
  ViewModel::OnShow();
  auto pictures = The<LoadingScreenSO>();
  Background = pictures ? pictures->GetCurrentImage() : nullptr;
  ShowDefaultBackground = !Background.Value();
}
void LoadingScreenViewModel::OnHide() {
  ViewModel::OnHide();
  if (auto pictures = The<LoadingScreenSO>()) pictures->RefreshLoadingScreenImage();
  // During the start the animation still covers everything, and announces its own end.
  if (!LoadingAnimationViewModel::IsThere()) Morvent::MessageRouter::RaiseMessage(LoadingScreenFadeOutMessage());
}

// ---- Tips

static constexpr float _tipChangeTime = 4;

void LoadingScreenTipsViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  const std::string count = Localized("LOADING_SCREEN_TIP_COUNT");
  std::from_chars(count.data(), count.data() + count.size(), _numTips);
}
void LoadingScreenTipsViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  const bool* isBattle = data.As<bool>();
  _loadingBattle = isBattle && *isBattle;
}

void LoadingScreenTipsViewModel::OnShow() {
  AnalyticsManager::Instance().StartSnappinessMeasure(Measure());
  ViewModel::OnShow();
  _isVisible = true;
  _tipAge = _tipChangeTime;
}
void LoadingScreenTipsViewModel::OnHide() {
  ViewModel::OnHide();
  if (std::exchange(_isVisible, false)) AnalyticsManager::Instance().EndSnappinessMeasure(Measure());
}

void LoadingScreenTipsViewModel::HandleFrame() {
  ViewModel::HandleFrame();
  if (!_isVisible) return;
  if (_tipAge >= _tipChangeTime) {
    _tipAge = 0;
    OnClick();
  }
  _tipAge += Engine::Time::Delta();
}

void LoadingScreenTipsViewModel::OnClick() {
  if (_numTips <= 0) return;
  _tip = (_tip + Engine::Random::Range(1, std::max(2, _numTips))) % _numTips;  // any but the current one
  const std::string key = StringUtils::TryFormat("LOADING_SCREEN_TIP_{0}", _tip);
  Tip = Localized(key);
}

}  // namespace Quib
