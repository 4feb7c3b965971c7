#include "source/Game/Dialogs/ActionDialogHelper.h"

#include "engine/render/Texture.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

std::string ActionDialogHelper::GetUIState(int32_t layer) {
  return layer == 2 ? UIStateConstants::ACTION_DIALOGUE_LAYER_2 : UIStateConstants::ACTION_DIALOGUE;
}

void ActionDialogHelper::Show(const ActionDialogContext& context) {
  Morvent::UIManager::Instance().ChangeState(GetUIState(context.UILayer), Engine::Any(context));
}

static ActionDialogContext MakeContext(EActionDialogueType type, const std::string& title, const std::string& message,
                                       const std::string& confirm, const std::string& cancel,
                                       bool closeOnBackgroundClick, int32_t layer) {
  return {.DialogueType = type,
          .DialogueTitleLocKey = title,
          .DialogueMessageLocKey = message,
          .DialogueConfirmLocKey = confirm,
          .DialogueCancelLocKey = cancel,
          .CloseOnBackgroundClick = closeOnBackgroundClick,
          .UILayer = layer};
}

void ActionDialogHelper::ShowDialog(Engine::Callback<void()> confirmActionCallback, EActionDialogueType dialogueType,
                                    const std::string& dialogueTitleLocKey, const std::string& dialogueMessageLocKey,
                                    const std::string& btnConfirmLocKey, const std::string& btnCancelLocKey,
                                    bool closeOnBackgroundClick, Engine::Callback<void()> cancelCallback,
                                    int32_t layer) {
  ActionDialogContext context = MakeContext(dialogueType, dialogueTitleLocKey, dialogueMessageLocKey, btnConfirmLocKey,
                                            btnCancelLocKey, closeOnBackgroundClick, layer);
  context.ConfirmActionCallback = std::move(confirmActionCallback);
  context.CancelCallback = std::move(cancelCallback);
  Show(context);
}

void ActionDialogHelper::ShowGemDialog(Engine::Callback<void()> confirmActionCallback, EActionDialogueType dialogueType,
                                       const std::string& dialogueMessageLocKey, const std::string& gemAmount,
                                       bool closeOnBackgroundClick, Engine::Callback<void()> cancelCallback,
                                       int32_t layer) {
  const auto texts = Glidan::ServiceFactory::Instance().Resolve<LocalizationService>();
  ActionDialogContext context = MakeContext(dialogueType, "gem_confirmation_confirm",
                                            StringUtils::TryFormat(texts->Localize(dialogueMessageLocKey), gemAmount),
                                            "", "", closeOnBackgroundClick, layer);
  context.ConfirmActionCallback = std::move(confirmActionCallback);
  context.CancelCallback = std::move(cancelCallback);
  context.GemAmount = gemAmount;
  Show(context);
}

bool ActionDialogHelper::ShouldShowGemDialog(int32_t gemCost, const std::string& itemCostId) {
  if (gemCost < 1 || !TutorialStatus::IsOnRailsCompleted()) return false;
  const auto& money = Glidan::ServiceFactory::Instance().Resolve<InventoryFacade>()->Currency;
  return (itemCostId.empty() || itemCostId == money.GemId) && money.Gem >= gemCost;
}

void ActionDialogHelper::ShowMaterialDialog(Engine::Callback<void()> confirmActionCallback,
                                            const std::string& dialogueTitleLocKey,
                                            const std::string& dialogueMessageLocKey, const std::string& materialId,
                                            const std::string& materialAmount, bool closeOnBackgroundClick,
                                            int32_t layer) {
  ActionDialogContext context = MakeContext(EActionDialogueType::MaterialConfirm, dialogueTitleLocKey,
                                            dialogueMessageLocKey, "", "", closeOnBackgroundClick, layer);
  context.ConfirmActionCallback = std::move(confirmActionCallback);
  context.MaterialId = materialId;
  context.MaterialAmount = materialAmount;
  Show(context);
}

void ActionDialogHelper::ShowGenericWithAmountDialogue(
    Engine::Callback<void()> confirmActionCallback, const Engine::Ref<Engine::Sprite>& sprite,
    const std::string& amount, const std::string& dialogueTitleLocKey, const std::string& dialogueMessageLocKey,
    const std::string& btnConfirmLocKey, const std::string& btnCancelLocKey, bool closeOnBackgroundClick,
    Engine::Callback<void()> cancelCallback, int32_t layer) {
  ActionDialogContext context =
      MakeContext(EActionDialogueType::GenericSprite, dialogueTitleLocKey, dialogueMessageLocKey, btnConfirmLocKey,
                  btnCancelLocKey, closeOnBackgroundClick, layer);
  context.ConfirmActionCallback = std::move(confirmActionCallback);
  context.CancelCallback = std::move(cancelCallback);
  context.GenericSprite = sprite;
  context.GenericAmount = amount;
  Show(context);
}

void ActionDialogHelper::ShowToggleDialog(Engine::Callback<void()> toggleActionCallback,
                                          Engine::Callback<void()> confirmActionCallback,
                                          EActionDialogueType dialogueType, const std::string& dialogueTitleLocKey,
                                          const std::string& dialogueMessageLocKey, const std::string& btnConfirmLocKey,
                                          const std::string& btnCancelLocKey, bool defaultToggleIsOnValue,
                                          bool closeOnBackgroundClick, int32_t layer) {
  ActionDialogContext context = MakeContext(dialogueType, dialogueTitleLocKey, dialogueMessageLocKey, btnConfirmLocKey,
                                            btnCancelLocKey, closeOnBackgroundClick, layer);
  context.ToggleActionCallback = std::move(toggleActionCallback);
  context.ConfirmActionCallback = std::move(confirmActionCallback);
  context.DefaultToggleIsOnValue = defaultToggleIsOnValue;
  Show(context);
}

}  // namespace Quib
