#include "source/Features/Missions/Screen/IdleMissionViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/Util/TimeFormat.h"
#include "source/Features/Home/Buttons/ButtonBackCloseViewModel.h"
#include "source/Features/Missions/Characters/MissionsCharacterSelectionViewModel.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/MissionsAnalyticsController.h"
#include "source/Features/Missions/MissionsFacade.h"
#include "source/Features/Missions/Screen/MissionsCurtainTransitionViewModel.h"
#include "source/Features/ResourceSearch/ResourceSearchFacade.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Scenes/SoundManager.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(IdleMissionViewModel, MissionViewModel, ShowQuickCollect, EnableQuickCollect, IsQuickCollectFree,
         HasNoCharacters, QuickCollectCost, QuickCollectCostItem, OnQuickCollectButtonClicked, CurtainTransition,
         _stage, _music);

void IdleMissionViewModel::OnShow() {
  MissionViewModel::OnShow();
  if (_stage) _stage->SetActive(true);
  AwaitHomeButton();
  MissionsAnalyticsController::Instance().TrackIdleMissionOnEnter();
  const auto sounds = SoundManager::Instance();
  if (_music && sounds) sounds->PlayBgm(_music);
}

void IdleMissionViewModel::OnHide() {
  _quickCollect.reset();
  if (_stage) _stage->SetActive(false);
  ButtonBackCloseViewModel::OnHomeButtonClickOverride = {};
  const auto sounds = SoundManager::Instance();
  if (_music && sounds) sounds->PlayDefaultBgm();
  MissionViewModel::OnHide();
}

// ---- Collecting at once

// An outdated mission is requested as soon as the player looks at it, not only with the next action.
void IdleMissionViewModel::UpdateMission() {
  if (!_idleMission) return;
  if (_idleMission->IsDirty()) _idleMission->Evaluate({});
  HasNoCharacters = !_idleMission->HasCharacterSelected();
  _quickCollect.emplace(*_idleMission);
  ShowQuickCollect = _quickCollect->HasQuickCollectCostCurve;
  IsQuickCollectFree = _quickCollect->QuickCollectIsFree;
  QuickCollectCostItem = _quickCollect->QuickCollectCostItem;
  EnableQuickCollect = !_idleMission->IsDirty() && _idleMission->HasUpdatedSeed && _idleMission->HasCharacterSelected();
  const std::string price = _quickCollect->QuickCollectCost();
  QuickCollectCost = EnableQuickCollect ? _quickCollect->PriceText(price) : price;
}

static std::string FormatTime(int64_t milliseconds) {
  return TimeFormat::FormatTime(int32_t(milliseconds / 1000), *The<LocalizationService>());
}

void IdleMissionViewModel::OnQuickCollectButtonClicked() {
  if (!EnableQuickCollect || !_quickCollect) return;
  const auto texts = The<LocalizationService>();
  const int64_t span =
      std::min(_idleMission->EventDuration, _idleMission->QuickClaimTimeWindow * (_idleMission->QuickClaimCount() + 1));
  ConfirmQuickCollect(
      texts->Localize("idle_show_fast_rewards"),
      StringUtils::TryFormat(texts->Localize("idle_show_fast_reward_popup_description"), FormatTime(span)));
}

void IdleMissionViewModel::ConfirmQuickCollect(const std::string& title, const std::string& description) const {
  ActionDialogContext dialog{.DialogueTitleLocKey = title,
                             .DialogueMessageLocKey = description,
                             .DialogueCancelLocKey = "bt_cancel",
                             .ConfirmActionCallback =
                                 [mission = _idleMission] {
                                   mission->QuickClaim([](const IdleMission::Drops& drops) {
                                     MissionsHelper::TryShowRewardScreen(drops,
                                                                         "idle_show_rewards_fast_rewards_subtitle");
                                   });
                                 },
                             .CloseOnBackgroundClick = true,
                             .UILayer = 1,
                             .IsAboutIdleMission = true};
  if (_quickCollect->QuickCollectIsFree) {
    dialog.DialogueConfirmLocKey = "idle_show_fast_reward_popup_collect_free_btn";
    return ActionDialogHelper::Show(dialog);
  }
  const GIQuantifiedGameItemReference& price = _quickCollect->CurrentCostItem;
  const std::string resets =
      StringUtils::TryFormat(The<LocalizationService>()->Localize("idle_show_fast_reward_popup_resets"),
                             FormatTime(_idleMission->GetEventRemainingTime() + 999));
  dialog.DialogueType = EActionDialogueType::MaterialConfirm;
  dialog.DialogueMessageLocKey = description + "\n\n<i>" + resets;
  dialog.MaterialId = price.ItemId;
  dialog.MaterialAmount = _quickCollect->PriceText(std::to_string(price.Amount));
  if (!_quickCollect->CanPurchase) {
    dialog.ConfirmActionCallback = [price] {
      The<ResourceSearchFacade>()->FindResources(FindResourcesContext{price.ItemId, price.Amount});
    };
  }
  ActionDialogHelper::Show(dialog);
}

// ---- The home button

void IdleMissionViewModel::AwaitHomeButton() {
  ButtonBackCloseViewModel::OnHomeButtonClickOverride = Engine::Bind<&IdleMissionViewModel::CurtainTransition>(this);
}

static void GoHome() { MissionsCurtainTransitionViewModel::StartTransition(UIStateConstants::HOME); }

void IdleMissionViewModel::CurtainTransition() {
  AwaitHomeButton();  // the override is called only once, and the player may decide to stay
  const bool isFull =
      !_idleMission || int32_t(_idleMission->GetSelectedCharactersCount()) >= _idleMission->AvailableSlots;
  if (isFull) return GoHome();
  _missionsFacade->ShowScreenExitPopupWithEmptySlot(&MissionsCharacterSelectionViewModel::OpenAtEmptySlot, &GoHome);
}

}  // namespace Quib
