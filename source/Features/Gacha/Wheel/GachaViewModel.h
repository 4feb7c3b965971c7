#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Gacha/Wheel/GachaAssetsProvider.h"
#include "source/Game/Catalogue/Models/GIGacha.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class GachaFacade;
class GachaSideButtonSpawner;
struct GachaDropFeedbackFailed;
struct GachaDropFeedbackFinished;
struct GachaResultsMessage;
struct GachaSideButtonData;
struct GachaSpinMessage;
struct InventoryItemsMessage;

// The screen of the wheels: the selected one with its character, the buttons of the others, and the price of a spin.
class GachaViewModel : public InitializableViewModel {
 public:
  PropertyBinding<bool> HideSpinButton;            // there is no wheel to spin
  PropertyBinding<bool> GachaReady, WheelMissing;  // neither: the wheel is still loading
  PropertyBinding<bool> CharacterReady;
  PropertyBinding<bool> HasRotation;
  PropertyBinding<std::string> RefreshMessage;  // the time until another wheel replaces this one
  PropertyBinding<std::vector<std::shared_ptr<GachaSideButtonData>>> SideButtons;
  PropertyBinding<bool> SingleSpinButtonPremium, MultiSpinButtons;
  PropertyBinding<std::vector<MultiSpinButton>> SpinButtons;
  PropertyBinding<bool> SpinnigGacha;
  PropertyBinding<bool> SkipAllRewardsButton;

  GachaViewModel();
  ~GachaViewModel() override;
  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void HandleDestruction() override;
  void OnInfoButtonClick();
  void SkipRewardAnimation();
  void SkipAllRewardsAnimations();

 private:
  using Look = GachaAssetsProvider::Gacha;

  // ---- The wheel on the screen follows the selected one, also if a link has selected it

  Engine::Routine FollowChoice();
  bool ShowsChosen() const;
  Engine::Routine HideWheel();
  Engine::Routine ShowWheel();
  void CloseWheel();
  void ApplyWheel(const Look& look, const Engine::Ref<Engine::SceneObject>& wheel);  // none: the wheel can't be loaded
  void SelectedGacha(const std::string& tag);
  void HandleRotated();
  void ShowRotation();
  void HandleItems(const InventoryItemsMessage& message);

  void LoadCharacter();
  void ShowCharacter();
  void HideCharacter();

  void EnableSpinButtons(bool isEnabled);
  void HandleSpin(const GachaSpinMessage& message);
  void HandleResults(const GachaResultsMessage& message);
  void HandleFinished(const GachaDropFeedbackFinished& message);
  void HandleFailed(const GachaDropFeedbackFailed& message);
  void EndSpin();

  Engine::Ref<Engine::SceneObject> _gachaPlaceHolder, _characterPlaceHolder;
  Engine::Ref<GachaFacade> _wheels;
  Engine::Owned<GachaAssetsProvider> _assets;
  Engine::Owned<GachaSideButtonSpawner> _sideButtons;
  Engine::RoutineHandle _following;

  // ---- Of the wheel that is shown, or still loading
  std::string _currentGachaTag;
  std::shared_ptr<GIGacha> _currentGacha;
  Look _currentGachaImpl;
  Engine::Ref<Engine::SceneObject> _wheel, _character;  // none: not loaded yet
  bool _isWheelLoaded = false;                          // also true after a failure
  SharedGuard _topBar;
  ServerCountdown _untilRotation{RefreshMessage, Engine::Bind<&GachaViewModel::ShowRotation>(this),
                                 "gacha_refresh_timer_dynamic"};
  DESCRIBED(GachaViewModel)
};

}  // namespace Quib
