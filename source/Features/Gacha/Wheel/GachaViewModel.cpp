#include "source/Features/Gacha/Wheel/GachaViewModel.h"

#include <algorithm>

#include "engine/render/Texture.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Animation/Play.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Gacha/GachaDrop.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Gacha/GachaImpl.h"
#include "source/Features/Gacha/GachaMessages.h"
#include "source/Features/Gacha/Wheel/GachaSideButtonData.h"
#include "source/Features/Gacha/Wheel/GachaSideButtonSpawner.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/Items/PlayerItem.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GachaViewModel, InitializableViewModel, HideSpinButton, GachaReady, WheelMissing, CharacterReady, HasRotation,
         RefreshMessage, SideButtons, SingleSpinButtonPremium, MultiSpinButtons, SpinButtons, SpinnigGacha,
         SkipAllRewardsButton, OnInfoButtonClick, SkipRewardAnimation, SkipAllRewardsAnimations, _gachaPlaceHolder,
         _characterPlaceHolder);

using Morvent::MessageRouter;
using Morvent::UIManager;

GachaViewModel::GachaViewModel() = default;
GachaViewModel::~GachaViewModel() = default;

// ---- Lifecycle

void GachaViewModel::Initialize() {
  _wheels = The<GachaFacade>();
  _assets = Engine::MakeOwned<GachaAssetsProvider>(FigurePlace::OnPodium(_characterPlaceHolder));
  _sideButtons = Engine::MakeOwned<GachaSideButtonSpawner>(*_assets);
  _sideButtons->OnButtonClick.Add(Engine::Bind<&GachaViewModel::SelectedGacha>(this));
  using Self = GachaViewModel;
  ListenWhileShown<&Self::HandleSpin, &Self::HandleResults, &Self::HandleFinished, &Self::HandleFailed,
                   &Self::HandleItems>(this);
}

void GachaViewModel::OnShow() {
  InitializableViewModel::OnShow();
  _wheels->OnGachaRotated().Add(Engine::Bind<&GachaViewModel::HandleRotated>(this));
  _wheels->StartGachaRotationTimer();
  SideButtons = _sideButtons->RefreshButtonsAssets();
  SpinnigGacha = SkipAllRewardsButton = false;
  WheelMissing = !_wheels->CurrentGacha();  // without any wheel FollowChoice has nothing to do
  _following = StartRoutine(FollowChoice());
}

void GachaViewModel::OnHide() {
  StopRoutine(_following);
  _untilRotation.Clear();
  _topBar.reset();
  _wheels->OnGachaRotated().Remove(Engine::Bind<&GachaViewModel::HandleRotated>(this));
  _wheels->StopGachaRotationTimer();
  HideCharacter();
  CloseWheel();
  _currentGachaTag = "";
  _currentGachaImpl = nullptr;
  InitializableViewModel::OnHide();
}

void GachaViewModel::HandleDestruction() {
  if (_assets) _assets->UnloadTemporaryAssets(nullptr);
  InitializableViewModel::HandleDestruction();
}

// ---- Which wheel is shown

bool GachaViewModel::ShowsChosen() const {
  return _currentGachaTag == _wheels->CurrentGachaTag() && _currentGacha == _wheels->CurrentGacha();
}

// Shows the selected wheel. A link may select another one while this one turns: the change waits until all prizes have
// been shown.
Engine::Routine GachaViewModel::FollowChoice() {
  while (true) {
    co_await Engine::Until([this] { return !ShowsChosen() && _wheels->CanChangeGachaSelection(); });
    co_await HideWheel();
    co_await ShowWheel();
    co_await Engine::NextFrame();
  }
}

Engine::Routine GachaViewModel::HideWheel() {
  const SharedGuard lock = _wheels->LockGacha();
  HideCharacter();
  EnableSpinButtons(false);
  if (_wheel) co_await Play(_wheel->Find<Engine::Animator>(), "gatcha_out", "Out");
  CloseWheel();
}

void GachaViewModel::CloseWheel() {
  GachaReady = WheelMissing = false;
  HideSpinButton = true;
  const auto wheel = std::exchange(_wheel, {});
  if (!wheel) return;
  if (const auto roulette = wheel->Find<ViewModel>()) roulette->OnHide();
  wheel->SetActive(false);
}

// While the wheel loads the player may leave the screen, or select another wheel.
Engine::Routine GachaViewModel::ShowWheel() {
  _currentGachaTag = _wheels->CurrentGachaTag();
  _currentGacha = _wheels->CurrentGacha();
  _currentGachaImpl = _wheels->GetGachaImplByTag(_currentGachaTag);
  _topBar = _wheels->HoldTopBar();
  ShowRotation();
  SpinButtons = _currentGacha ? _wheels->GetButtons(*_currentGacha) : std::vector<MultiSpinButton>();
  if (!_currentGacha || !_currentGachaImpl) {
    WheelMissing = true;
    co_return;
  }
  LoadCharacter();
  _isWheelLoaded = false;
  _assets->LoadWheelObject(_currentGachaImpl, Engine::Bind<&GachaViewModel::ApplyWheel>(this));
  co_await Engine::Until([this] { return _isWheelLoaded || !ShowsChosen(); });
  if (!_isWheelLoaded) co_return;
  WheelMissing = !_wheel;
  if (!_wheel) co_return;

  const SharedGuard lock = _wheels->LockGacha();
  _wheel->SetParent(_gachaPlaceHolder, false);
  _wheel->SetActive(true);
  if (const auto roulette = _wheel->Find<ViewModel>()) roulette->OnShow();
  GachaReady = true;
  co_await Play(_wheel->Find<Engine::Animator>(), "gatcha_in", "In");
  HideSpinButton = false;
  EnableSpinButtons(true);
  ShowCharacter();
}

void GachaViewModel::ApplyWheel(const Look& look, const Engine::Ref<Engine::SceneObject>& wheel) {
  if (look != _currentGachaImpl) return;
  _isWheelLoaded = true;
  _wheel = wheel;
}

void GachaViewModel::SelectedGacha(const std::string& tag) {
  if (!_wheels->CanChangeGachaSelection()) return;
  if (tag != _wheels->CurrentGachaTag()) {
    _wheels->SelectGacha(tag);
  } else if (WheelMissing) {
    _currentGachaTag = "";  // FollowChoice then loads the wheel once more
  }
}
void GachaViewModel::HandleRotated() {
  _wheels->SelectGacha(_wheels->CurrentGachaTag());
  ShowRotation();
}
void GachaViewModel::ShowRotation() {
  HasRotation = _wheels->CurrentGachaHasRotation();
  if (_wheels->TimeLeftToNextRotation() > 0) return _untilRotation.Set(_wheels->NextRotationTime());
  _untilRotation.Clear();
  RefreshMessage = Localized("gacha_refreshing");
}

void GachaViewModel::HandleItems(const InventoryItemsMessage& message) {
  const auto isOffer = [](const auto& item) { return item->Type == EPlayerItemType::Gacha; };
  if (std::ranges::any_of(message.Items, isOffer)) SideButtons = _sideButtons->RefreshButtonsAssets();
}

// ---- The wheel's character

void GachaViewModel::LoadCharacter() {
  if (_currentGachaImpl->CharacterGameItemId.empty()) return;
  const auto handleCharacter = [this](const Look& loaded, const auto& character) {
    if (!character) return;
    character->SetActive(false);
    if (loaded != _currentGachaImpl) return;
    _character = character;
    if (!HideSpinButton) ShowCharacter();
  };
  _assets->LoadCharacter(_currentGachaImpl, Engine::Bind(this, handleCharacter));
}

void GachaViewModel::ShowCharacter() {
  if (!_character) return;
  CharacterReady = true;
  _character->SetActive(true);
  const auto animator = _character->FindBelow<Engine::Animator>();
  if (_currentGachaImpl->IsCharacterSpecialAnimation && animator) animator->SetTrigger("special");
}

void GachaViewModel::HideCharacter() {
  CharacterReady = false;
  if (_character) _character->SetActive(false);
  _character = {};
}

// ---- A spin

void GachaViewModel::EnableSpinButtons(bool isEnabled) {
  const bool hasSeveral = SpinButtons.Value().size() > 1;
  MultiSpinButtons = isEnabled && hasSeveral;
  SingleSpinButtonPremium = isEnabled && !hasSeveral;
  if (!isEnabled) return;
  SpinButtons.ForceBindingNotification();  // a hidden list has lost its rows, which must be created again
  MessageRouter::RaiseMessage(UpdateSpinButtonDataMessage());
}

void GachaViewModel::HandleSpin(const GachaSpinMessage& message) {
  SpinnigGacha = message.Spinned;
  EnableSpinButtons(false);
}
void GachaViewModel::HandleResults(const GachaResultsMessage& message) {
  SkipAllRewardsButton = SpinnigGacha && message.IsMultiSpin();
}
void GachaViewModel::HandleFinished(const GachaDropFeedbackFinished&) {
  EndSpin();
  UIManager::Instance().DisableLayer(1);
  const auto& result = _wheels->LatestGachaResult();
  if (result && result->IsMultiSpin()) _wheels->ShowDropSummary();
}
void GachaViewModel::HandleFailed(const GachaDropFeedbackFailed&) { EndSpin(); }  // a popup shows the reason
void GachaViewModel::EndSpin() {
  SpinnigGacha = SkipAllRewardsButton = false;
  EnableSpinButtons(true);
}

void GachaViewModel::SkipRewardAnimation() {
  const auto& result = _wheels->LatestGachaResult();
  if (result && result->IsMultiSpin()) MessageRouter::RaiseMessage(SkipRewardAnimationMessage());
}
void GachaViewModel::SkipAllRewardsAnimations() {
  const auto result = _wheels->LatestGachaResult();
  if (!result || result->GachaDrops.empty()) return;
  _wheels->SkipPendingDropFeedbacks();
  MessageRouter::RaiseMessage(
      SkipRewardAnimationMessage{.SkipAll = true, .LastWedgeIndex = result->GachaDrops.back()->Index});
}

void GachaViewModel::OnInfoButtonClick() {
  if (_currentGacha) The<InfoButtonFacade>()->ShowInfoPopup(_currentGacha);
}

}  // namespace Quib
