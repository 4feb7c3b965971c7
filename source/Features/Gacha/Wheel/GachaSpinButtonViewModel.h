#pragma once

#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Game/Catalogue/Models/GIGacha.h"

namespace Quib {

class GIRecipeOpenGacha;
struct ActionDialogContext;

// A button that spins the wheel, once or several times, for its price or for a video.
class GachaSpinButtonViewModel : public InitializableViewModel {
 public:
  PropertyBinding<bool> IsReadyToSpin;
  PropertyBinding<std::string> ResourceOwnedAmount;  // of what a spin costs
  PropertyBinding<std::string> ResourceCostAmount;   // "" for a video
  PropertyBinding<std::shared_ptr<GIModel>> ResourceIcon;
  PropertyBinding<std::string> ResourceIconPath;  // a picture that replaces ResourceIcon; empty: none
  PropertyBinding<bool> IsResourceAMaterial, IsAdButton;
  PropertyBinding<bool> BannerActive;
  PropertyBinding<std::string> BannerTextKey, TotalSpins;
  PropertyBinding<int32_t> ButtonBackgroundColorId;
  PropertyBinding<std::string> TutorialMarker;  // "GACHA_SPIN_BUTTON_0"

  void Initialize() override;
  void SetData(const Engine::Any& data) override;  // a MultiSpinButton
  void OnShow() override;
  void OnHide() override;
  void SpinGacha();

 private:
  template <class Message>
  void Handle(const Message&) {
    Refresh();
  }
  void HandleStates(const std::string&, const std::string&, int32_t, const Engine::Any&) { Refresh(); }
  void Refresh();
  void ShowPrice();
  void ShowTexts();
  void ShowQuestion(const ActionDialogContext& dialog);
  void WatchVideo() const;

  bool UseFirstButtonConfig = false;  // always shows the wheel's first button
  bool _showConfirmationDialogue = true;
  std::optional<MultiSpinButton> _button;
  std::shared_ptr<GIRecipeOpenGacha> _currentRecipe;  // none: not in the catalogue
  AssetHandleRef _requestedPicture;
  DESCRIBED(GachaSpinButtonViewModel)
};

}  // namespace Quib
