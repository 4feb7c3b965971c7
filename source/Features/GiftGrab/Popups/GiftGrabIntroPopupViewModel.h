#pragma once

#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/Util/LatestResponse.h"
#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Engine {
struct SceneObject;
}

namespace Quib {

class GIBaseItem;
struct GiftGrabIntroLoginPopupConfig;

// Explains the game of the hidden gifts.
class GiftGrabInfoPopupViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::string> Title, Description;  // keys

  void OnShow() override;
  virtual void ClosePopup();
  DESCRIBED(GiftGrabInfoPopupViewModel)
};

// Invites the player to the game: from the campaign, and at the first login of a period.
class GiftGrabIntroPopupViewModel : public GiftGrabInfoPopupViewModel {
 public:
  PropertyBinding<std::string> CostToEnter;
  PropertyBinding<bool> HasCostToPlay;
  PropertyBinding<std::shared_ptr<GIBaseItem>> PlayAgainItem;
  PropertyBinding<RawImageBindingSetup> BackgroundImage;
  PropertyBinding<Engine::Ref<Engine::Texture>> CharacterImage, ForegroundImage;

  void SetData(const Engine::Any& data) override;  // the layer on which the popup opens
  void OnShow() override;
  void HandleDestruction() override;
  void OnClickEnterGiftGrab();
  void ClosePopup() override;

 private:
  void ShowCost();
  void LoadArt();
  void ShowArt(const GiftGrabIntroLoginPopupConfig& art);

  Engine::Ref<Engine::SceneObject> _parent;  // the parent of the art's objects
  int32_t _layer = 1;                        // unless SetData gets another one
  AssetHandleRef _art;
  LatestResponse _newestArt;
  bool _hasParticles = false, _hasSpecialObject = false;  // they are created only once
  DESCRIBED(GiftGrabIntroPopupViewModel)
};

}  // namespace Quib
