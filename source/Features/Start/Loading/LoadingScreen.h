#pragma once

#include <vector>

#include "engine/render/Texture.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

namespace Client {
struct TLoadingScreen;
}
class GameItemService;

// The pictures behind the loading screen. They take turns, in the server's order; the next one is always loaded in
// advance.
class LoadingScreenSO : public Engine::Object {
 public:
  explicit LoadingScreenSO(Engine::Ref<GameItemService> gameItemService);
  ~LoadingScreenSO() override;

  void SetupLoadingScreen(std::vector<Client::TLoadingScreen> loadingScreens);
  Engine::Ref<Engine::Sprite> GetCurrentImage() const;  // null: the screen's own one
  std::string GetCurrentImagePath() const { return _currentImage ? _currentImage->AssetPath() : ""; }
  void RefreshLoadingScreenImage();  // changes to the next picture; called when the current one has been seen

 private:
  void HandleCatalogue();
  void LoadNextImage();

  Engine::Ref<GameItemService> _gameItemService;
  std::vector<std::string> _loadingScreens;  // paths
  size_t _nextLoadingScreenIndex = 0;
  AssetHandleRef _currentImage, _nextImage;  // with a single path there is no next one
};

class LoadingScreenViewModel : public ViewModel {
 public:
  PropertyBinding<Engine::Ref<Engine::Sprite>> Background;
  PropertyBinding<bool> ShowDefaultBackground;

  void OnShow() override;
  void OnHide() override;
  DESCRIBED(LoadingScreenViewModel)
};

// Shows another tip every few seconds, and with each tap.
class LoadingScreenTipsViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Tip;

  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void HandleFrame() override;
  void OnClick();

 private:
  const char* Measure() const { return _loadingBattle ? "load_battle" : "unload_battle"; }

  int32_t _numTips = 0, _tip = 0;
  float _tipAge = 0;  // seconds; goes on when a tap brings another tip
  bool _isVisible = false, _loadingBattle = false;
  DESCRIBED(LoadingScreenTipsViewModel)
};

}  // namespace Quib
