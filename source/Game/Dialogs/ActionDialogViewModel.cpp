#include "source/Game/Dialogs/ActionDialogViewModel.h"

#include "engine/render/Texture.h"
#include "engine/ui/Controls.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Dialogs/DialogMessages.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ActionDialogViewModel, ViewModel, TitleText, MessageText, ConfirmText, CancelText, ChoicesType,
         IsConfirmOrCancel, IsGemConfirm, IsGenericSprite, IsMaterialConfirm, HasCancelButton, CloseOnBackgroundClick,
         CostIsMaterial, GemAmount, GenericAmount, GenericSprite, CostItem, ConfirmAction, CancelAction, OnToggleAction,
         _yesButtonLocKey, _noButtonLocKey, toggle, toggleComponent);

using enum EActionDialogueType;

void ActionDialogViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&ActionDialogViewModel::HandleMission>(this);
}
void ActionDialogViewModel::HandleDestruction() {
  ReleaseIcon();
  ViewModel::HandleDestruction();
}
void ActionDialogViewModel::OnShow() {
  ViewModel::OnShow();
  // A link has opened the popup without a question.
  if (TitleText.Value().empty() && MessageText.Value().empty()) ClosePopup(*this);
}
void ActionDialogViewModel::OnHide() {
  ViewModel::OnHide();
  ReleaseIcon();
}

// ---- The question

static std::string Or(const std::string& key, const std::string& usual) { return key.empty() ? usual : key; }

void ActionDialogViewModel::SetData(const Engine::Any& data) {
  const auto* context = data.As<ActionDialogContext>();
  _context = context ? *context : ActionDialogContext();
  TitleText = _context.DialogueTitleLocKey;
  MessageText = _context.DialogueMessageLocKey;
  ConfirmText = Or(_context.DialogueConfirmLocKey, _yesButtonLocKey);
  IsConfirmOrCancel = _context.DialogueType == ConfirmOrCancel;
  HasCancelButton = _context.DialogueType != Confirm;
  CancelText = HasCancelButton ? Or(_context.DialogueCancelLocKey, _noButtonLocKey) : "";
  CloseOnBackgroundClick = _context.CloseOnBackgroundClick;
  ShowCost();
  ShowToggle();
}

void ActionDialogViewModel::ShowCost() {
  const EActionDialogueType type = _context.DialogueType;
  IsGemConfirm = type == GemConfirm;
  IsGenericSprite = type == EActionDialogueType::GenericSprite;
  IsMaterialConfirm = type == MaterialConfirm;
  ChoicesType = IsGemConfirm ? 1 : IsGenericSprite ? 2 : IsMaterialConfirm ? 3 : 0;
  GemAmount = _context.GemAmount;
  GenericAmount = IsMaterialConfirm ? _context.MaterialAmount : _context.GenericAmount;
  GenericSprite = _context.GenericSprite;
  CostIsMaterial = false;
  CostItem = nullptr;
  ReleaseIcon();
  if (IsMaterialConfirm) ShowMaterial();
}

void ActionDialogViewModel::ShowMaterial() {
  const auto item = std::dynamic_pointer_cast<GIBaseItem>(The<GameItemFacade>()->GetModelById(_context.MaterialId));
  CostIsMaterial = item && item->Type() == GameItemType::Material;
  CostItem = item;
  The<AssetFacade>()->LoadIcon(_iconHandle, item, _icon.MakeCallback([this](const AssetHandleRef& icon) {
    if (icon->Asset()) GenericSprite = AssetFacade::GetSpriteFromAssetHandle(icon);
  }));
}
void ActionDialogViewModel::ReleaseIcon() {
  _icon.Forget();
  AssetHandleHelper::Clear(_iconHandle->AssetHandle);
}

void ActionDialogViewModel::ShowToggle() const {
  if (toggle) toggle->SetActive(bool(_context.ToggleActionCallback));
  if (toggleComponent) toggleComponent->SetIsOn(_context.DefaultToggleIsOnValue, true);
}

// ---- The answer

void ActionDialogViewModel::HandleMission(const IdleMissionChangedMessage&) {
  if (_context.IsAboutIdleMission) CancelAction();
}

void ActionDialogViewModel::CloseWith(Engine::Callback<void()> ActionDialogContext::* callback) {
  const ActionDialogContext closed = std::exchange(_context, {});
  ClosePopup(*this);
  (closed.*callback)();
}

}  // namespace Quib
