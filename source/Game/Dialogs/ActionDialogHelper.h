#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Type.h"

namespace Engine {
struct Sprite;
}

namespace Quib {

ENUM(EActionDialogueType, ConfirmOrCancel = 0, Confirm = 1, GemConfirm = 2, GenericSprite = 3, MaterialConfirm = 4);

// A question to the player. Texts are keys or final texts. A button without a text shows the dialog's default.
struct ActionDialogContext {
  EActionDialogueType DialogueType = EActionDialogueType::ConfirmOrCancel;
  std::string DialogueTitleLocKey, DialogueMessageLocKey, DialogueConfirmLocKey, DialogueCancelLocKey;
  Engine::Callback<void()> ConfirmActionCallback, ToggleActionCallback, CancelCallback;  // a toggle needs its callback
  bool DefaultToggleIsOnValue = false;
  std::string GemAmount;
  bool CloseOnBackgroundClick = false;
  std::string GenericAmount;
  Engine::Ref<Engine::Sprite> GenericSprite;
  std::string MaterialId, MaterialAmount;
  int32_t UILayer = 0;
  bool IsAboutIdleMission = false;  // answered with no as soon as the mission changes
};

// Asks the player, on layer 1 or 2.
struct ActionDialogHelper {
  static std::string GetUIState(int32_t layer);
  static void Show(const ActionDialogContext& context);
  static void ShowDialog(Engine::Callback<void()> confirmActionCallback, EActionDialogueType dialogueType,
                         const std::string& dialogueTitleLocKey, const std::string& dialogueMessageLocKey,
                         bool closeOnBackgroundClick, int32_t layer) {
    ShowDialog(std::move(confirmActionCallback), dialogueType, dialogueTitleLocKey, dialogueMessageLocKey, "", "",
               closeOnBackgroundClick, {}, layer);
  }
  static void ShowDialog(Engine::Callback<void()> confirmActionCallback, EActionDialogueType dialogueType,
                         const std::string& dialogueTitleLocKey, const std::string& dialogueMessageLocKey,
                         const std::string& btnConfirmLocKey, const std::string& btnCancelLocKey,
                         bool closeOnBackgroundClick, Engine::Callback<void()> cancelCallback, int32_t layer);
  // For an action that costs gems; {0} in the message is their number.
  static void ShowGemDialog(Engine::Callback<void()> confirmActionCallback, EActionDialogueType dialogueType,
                            const std::string& dialogueMessageLocKey, const std::string& gemAmount,
                            bool closeOnBackgroundClick, Engine::Callback<void()> cancelCallback, int32_t layer);
  // Whether to ask before a price is paid: if it is in gems, the player has enough, and the first tutorial is over.
  static bool ShouldShowGemDialog(int32_t gemCost, const std::string& itemCostId);  // "": gems
  static void ShowMaterialDialog(Engine::Callback<void()> confirmActionCallback, const std::string& dialogueTitleLocKey,
                                 const std::string& dialogueMessageLocKey, const std::string& materialId,
                                 const std::string& materialAmount, bool closeOnBackgroundClick, int32_t layer);
  // For a price in anything but gems: shows its picture and amount.
  static void ShowGenericWithAmountDialogue(Engine::Callback<void()> confirmActionCallback,
                                            const Engine::Ref<Engine::Sprite>& sprite, const std::string& amount,
                                            const std::string& dialogueTitleLocKey,
                                            const std::string& dialogueMessageLocKey,
                                            const std::string& btnConfirmLocKey, const std::string& btnCancelLocKey,
                                            bool closeOnBackgroundClick, Engine::Callback<void()> cancelCallback,
                                            int32_t layer);
  static void ShowToggleDialog(Engine::Callback<void()> toggleActionCallback,
                               Engine::Callback<void()> confirmActionCallback, EActionDialogueType dialogueType,
                               const std::string& dialogueTitleLocKey, const std::string& dialogueMessageLocKey,
                               const std::string& btnConfirmLocKey, const std::string& btnCancelLocKey,
                               bool defaultToggleIsOnValue, bool closeOnBackgroundClick, int32_t layer);
};

}  // namespace Quib
