#include "source/Features/Gacha/Wheel/GachaSpinButtonViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Ads/PayingVideo.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Gacha/GachaMessages.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/Models/GIRecipes.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GachaSpinButtonViewModel, InitializableViewModel, IsReadyToSpin, ResourceOwnedAmount, ResourceCostAmount,
         ResourceIcon, ResourceIconPath, IsResourceAMaterial, IsAdButton, BannerActive, BannerTextKey, TotalSpins,
         ButtonBackgroundColorId, TutorialMarker, SpinGacha, UseFirstButtonConfig, _showConfirmationDialogue);

using Morvent::UIManager;

// ---- Lifecycle

void GachaSpinButtonViewModel::Initialize() {
  using Self = GachaSpinButtonViewModel;
  ListenWhileShown<&Self::Handle<GachaLockedMessage>, &Self::Handle<InventoryItemsMessage>,
                   &Self::Handle<UpdateSpinButtonDataMessage>>(this);
}

void GachaSpinButtonViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  if (const auto* button = data.As<MultiSpinButton>()) _button = *button;
}

void GachaSpinButtonViewModel::OnShow() {
  static int32_t opportunities = 0;
  InitializableViewModel::OnShow();
  The<GachaFacade>()->OnGachaRotated().Add(Engine::Bind<&GachaSpinButtonViewModel::Refresh>(this));
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&GachaSpinButtonViewModel::HandleStates>(this));
  TutorialMarker = "GACHA_SPIN_BUTTON_" + std::to_string(Owner().SiblingIndex());
  Refresh();
  if (IsAdButton) AdvertisementManager::SetVideoAdsOpportunity(EAdPlacement::Gacha, ++opportunities);
}

void GachaSpinButtonViewModel::OnHide() {
  The<GachaFacade>()->OnGachaRotated().Remove(Engine::Bind<&GachaSpinButtonViewModel::Refresh>(this));
  UIManager::Instance().OnAfterViewStateChange.Remove(Engine::Bind<&GachaSpinButtonViewModel::HandleStates>(this));
  AssetHandleHelper::Clear(_requestedPicture);
  InitializableViewModel::OnHide();
}

// ---- Texts and price

void GachaSpinButtonViewModel::Refresh() {
  const auto wheels = The<GachaFacade>();
  if (UseFirstButtonConfig) {
    const auto buttons =
        wheels->CurrentGacha() ? wheels->GetButtons(*wheels->CurrentGacha()) : std::vector<MultiSpinButton>();
    if (!buttons.empty()) _button = buttons.front();
  }
  if (!_button) return;
  _currentRecipe = wheels->GetRecipeForMultispinButton(*_button);
  ShowPrice();
  ShowTexts();
}

void GachaSpinButtonViewModel::ShowPrice() {
  const auto wheels = The<GachaFacade>();
  const auto price = _currentRecipe ? wheels->GetCostResourceForRecipe(*_currentRecipe) : nullptr;
  const std::string picture = The<AssetFacade>()->GetAssetEnginePath(_button->RecipeOverridePath);
  IsAdButton = _button->IsAdButton;
  IsReadyToSpin = wheels->CanSpin(_currentRecipe);
  IsResourceAMaterial = price && price->Type() == GameItemType::Material;
  ResourceIcon = picture.empty() ? price : nullptr;
  ResourceIconPath = picture;
  ResourceOwnedAmount = std::to_string(price ? The<InventoryFacade>()->GetItemQuantity(price->Id()) : 0);
  ResourceCostAmount = price && !_button->IsAdButton ? std::to_string(_currentRecipe->Ingredients()[0].Amount) : "";
}

void GachaSpinButtonViewModel::ShowTexts() {
  const bool isFree = _button->IsAdButton && AdvertisementManager::HasPendingAdDelivery(EAdPlacement::Gacha);
  TotalSpins = isFree ? Localized("video_ads_free_spin_message_loc_key")
                      : Localized("ui_text_gacha_screen_spin") + " x" + std::to_string(_button->AmountOfSpins);
  ButtonBackgroundColorId = _button->ButtonColorId;
  BannerTextKey = _button->BannerTextKey;
  BannerActive = !_button->BannerTextKey.empty();
}

// ---- Spinning

static void ClosePopupsAbove() { UIManager::Instance().DisableLayer(1); }
static void Spin(const MultiSpinButton& button) {
  if (The<GachaFacade>()->OpenGacha(button)) ClosePopupsAbove();
}

void GachaSpinButtonViewModel::SpinGacha() {
  const auto wheels = The<GachaFacade>();
  if (!_button || !wheels->CurrentGacha() || !IsReadyToSpin) return;
  if (_button->IsAdButton) return WatchVideo();
  if (!wheels->CheckIfHasCostResource(*_currentRecipe)) return;
  if (_button->AmountOfSpins == 1 || !_showConfirmationDialogue) return Spin(*_button);
  const auto price = wheels->GetCostResourceForRecipe(*_currentRecipe);
  const std::string text = Localized("gacha_multispin_confirmation_description");
  ShowQuestion({.DialogueType = EActionDialogueType::MaterialConfirm,
                .DialogueTitleLocKey = "gacha_multispin_confirmation_title",
                .DialogueMessageLocKey = StringUtils::TryFormat(text, _button->AmountOfSpins),
                .DialogueConfirmLocKey = "bt_confirm",
                .DialogueCancelLocKey = "bt_cancel",
                .ConfirmActionCallback =
                    [button = *_button, wheel = wheels->CurrentGacha()] {
                      // The wheel may have been replaced meanwhile.
                      if (The<GachaFacade>()->CurrentGacha() == wheel) Spin(button);
                    },
                .CloseOnBackgroundClick = true,
                .MaterialId = price ? price->Id() : "",
                .MaterialAmount = ResourceCostAmount,
                .UILayer = 1});
}

// The popup shows the price as the button does. If the button has a picture of its own, the popup opens once that is
// loaded.
void GachaSpinButtonViewModel::ShowQuestion(const ActionDialogContext& dialog) {
  if (ResourceIconPath->empty()) return ActionDialogHelper::Show(dialog);
  const auto show = [dialog](const AssetHandleRef& loaded) {
    ActionDialogContext shown = dialog;
    shown.GenericSprite = AssetFacade::GetSpriteFromAssetHandle(loaded);
    shown.GenericAmount = dialog.MaterialAmount;
    if (shown.GenericSprite) shown.DialogueType = EActionDialogueType::GenericSprite;
    ActionDialogHelper::Show(shown);
  };
  AssetHandleHelper::Clear(_requestedPicture);
  _requestedPicture = The<AssetFacade>()->GetAssetByIdAsync(_button->RecipeOverridePath, show);
}

// Doesn't capture this button: the reward may arrive after the screen has closed.
void GachaSpinButtonViewModel::WatchVideo() const {
  const auto extras =
      AdvertisementManager::GachaExtras(The<GachaFacade>()->CurrentGacha()->Id(), _button->ButtonId, _button->RecipeId);
  PayingVideo::Watch(EAdPlacement::Gacha, extras, [extras, button = *_button] {
    if (The<GachaFacade>()->OpenAdsGacha(extras, button)) ClosePopupsAbove();
  });
}

}  // namespace Quib
