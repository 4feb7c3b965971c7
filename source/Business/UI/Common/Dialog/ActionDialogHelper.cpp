#include "source/Business/UI/Common/Dialog/ActionDialogHelper.h"

#include "engine/render/Texture.h"
#include "framework/UI/UIManager.h"
#include "source/Business/UI/Core/UIStateConstants.h"

namespace Quib {

std::string ActionDialogHelper::GetUIState(int32_t layer) {
  return layer == 2 ? UIStateConstants::ACTION_DIALOGUE_LAYER_2 : UIStateConstants::ACTION_DIALOGUE;
}

static void Show(const ActionDialogContext& context) {
  Morvent::UIManager::Instance().ChangeState(ActionDialogHelper::GetUIState(context.UILayer), Engine::Any(context));
}

void ActionDialogHelper::ShowDialog(Engine::Callback<void()> confirmActionCallback, EActionDialogueType dialogueType,
                                    const std::string& dialogueTitleLocKey, const std::string& dialogueMessageLocKey,
                                    const std::string& btnConfirmLocKey, const std::string& btnCancelLocKey,
                                    bool closeOnBackgroundClick, Engine::Callback<void()> cancelCallback,
                                    int32_t layer) {
  Show({.DialogueType = dialogueType,
        .DialogueTitleLocKey = dialogueTitleLocKey,
        .DialogueMessageLocKey = dialogueMessageLocKey,
        .DialogueConfirmLocKey = btnConfirmLocKey,
        .DialogueCancelLocKey = btnCancelLocKey,
        .ConfirmActionCallback = std::move(confirmActionCallback),
        .CancelCallback = std::move(cancelCallback),
        .CloseOnBackgroundClick = closeOnBackgroundClick,
        .UILayer = layer});
}

void ActionDialogHelper::ShowToggleDialog(Engine::Callback<void()> toggleActionCallback,
                                          Engine::Callback<void()> confirmActionCallback,
                                          EActionDialogueType dialogueType, const std::string& dialogueTitleLocKey,
                                          const std::string& dialogueMessageLocKey, const std::string& btnConfirmLocKey,
                                          const std::string& btnCancelLocKey, bool defaultToggleIsOnValue,
                                          bool closeOnBackgroundClick, int32_t layer) {
  Show({.DialogueType = dialogueType,
        .DialogueTitleLocKey = dialogueTitleLocKey,
        .DialogueMessageLocKey = dialogueMessageLocKey,
        .DialogueConfirmLocKey = btnConfirmLocKey,
        .DialogueCancelLocKey = btnCancelLocKey,
        .ConfirmActionCallback = std::move(confirmActionCallback),
        .ToggleActionCallback = std::move(toggleActionCallback),
        .DefaultToggleIsOnValue = defaultToggleIsOnValue,
        .CloseOnBackgroundClick = closeOnBackgroundClick,
        .UILayer = layer});
}

}  // namespace Quib
