#include "source/Game/Dialogs/ActionDialogViewModel.h"

#include "engine/render/Texture.h"
#include "engine/ui/Controls.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Dialogs/DialogMessages.h"
#include "source/Game/Services/Collaborator.h"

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
  const auto* question = data.As<ActionDialogContext>();
  _question = question ? *question : ActionDialogContext();
  TitleText = _question.DialogueTitleLocKey;
  MessageText = _question.DialogueMessageLocKey;
  ConfirmText = Or(_question.DialogueConfirmLocKey, _yesButtonLocKey);
  IsConfirmOrCancel = _question.DialogueType == ConfirmOrCancel;
  HasCancelButton = _question.DialogueType != Confirm;
  CancelText = HasCancelButton ? Or(_question.DialogueCancelLocKey, _noButtonLocKey) : "";
  CloseOnBackgroundClick = _question.CloseOnBackgroundClick;
  ShowCost();
  ShowToggle();
}

void ActionDialogViewModel::ShowCost() {
  const EActionDialogueType type = _question.DialogueType;
  IsGemConfirm = type == GemConfirm;
  IsGenericSprite = type == EActionDialogueType::GenericSprite;
  IsMaterialConfirm = type == MaterialConfirm;
  ChoicesType = IsGemConfirm ? 1 : IsGenericSprite ? 2 : IsMaterialConfirm ? 3 : 0;
  GemAmount = _question.GemAmount;
  GenericAmount = IsMaterialConfirm ? _question.MaterialAmount : _question.GenericAmount;
  GenericSprite = _question.GenericSprite;
  CostIsMaterial = false;
  CostItem = nullptr;
  ReleaseIcon();
  if (IsMaterialConfirm) ShowMaterial();
}

void ActionDialogViewModel::ShowMaterial() {
  const auto item = std::dynamic_pointer_cast<GIBaseItem>(The<GameItemFacade>()->GetModelById(_question.MaterialId));
  CostIsMaterial = item && item->Type() == GameItemType::Material;
  CostItem = item;
  The<AssetFacade>()->LoadIcon(_iconHandle, item, _icon.Only([this](const AssetHandleRef& icon) {
    if (icon->Asset()) GenericSprite = AssetFacade::GetSpriteFromAssetHandle(icon);
  }));
}
void ActionDialogViewModel::ReleaseIcon() {
  _icon.Forget();
  AssetHandleHelper::Clear(_iconHandle->AssetHandle);
}

void ActionDialogViewModel::ShowToggle() const {
  if (toggle) toggle->SetActive(bool(_question.ToggleActionCallback));
  if (toggleComponent) toggleComponent->SetIsOn(_question.DefaultToggleIsOnValue, true);
}

// ---- The answer

void ActionDialogViewModel::HandleMission(const IdleMissionChangedMessage&) {
  if (_question.IsAboutIdleMission) CancelAction();
}

void ActionDialogViewModel::Answer(Engine::Callback<void()> ActionDialogContext::* callback) {
  const ActionDialogContext answered = std::exchange(_question, {});
  ClosePopup(*this);
  (answered.*callback)();
}

}  // namespace Quib
