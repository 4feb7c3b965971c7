/*
 * Holds what the screen shows about a run: the stage, the loot, the price of a bust and the state
 * of the buttons. ShowRun takes the config and the status from the facade. The table then reports
 * each hit through AddResult, which prepares the next stage, and brings that stage up later
 * through UpdateNextStage. ShowStage derives the values of a stage and hands the cards their data.
 * Buttons that change the course of the game act through the table.
 */
#include "source/Features/GiftGrab/Table/GiftGrabViewModel.h"

#include "engine/animation/Clip.h"
#include "engine/render/Texture.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/GiftGrab/GiftGrabConfig.h"
#include "source/Features/GiftGrab/GiftGrabConstants.h"
#include "source/Features/GiftGrab/GiftGrabFacade.h"
#include "source/Features/GiftGrab/GiftGrabStates.h"
#include "source/Features/GiftGrab/Table/GiftGrabAssets.h"
#include "source/Features/GiftGrab/Table/GiftGrabCardViewModel.h"
#include "source/Features/GiftGrab/Table/GiftGrabHitBlockerOverlayViewModel.h"
#include "source/Features/GiftGrab/Table/GiftGrabTable.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GiftGrabViewModel, InitializableViewModel, Stages, CurrentStageIndex, CurrentStageNumber, IsFirstStage,
         IsCurrentStageJackpot, IsCurrentStageSuperJackpot, IsCurrentStageJackpotOrSuperJackpot, IsNextStageJackpot,
         NextJackpot, BestRewardStage, HasBustsOnStage, IsInBustState, IsExitButtonActive, PlayJackpotAnimation,
         IsPlayingIntroAnimation, Autoplay, RecoveryItemAmount, RecoveryItemIcon, ListPlayerLoot, OnClickExitWithLoot,
         OnClickGiveUp, OnClickPayToRecover, OnAutoplayClicked, OnInfoButtonPressed, OnSkipAnimation, PlayAgain,
         _animation, _animationsContainer, _tableColorConfig, _cards);
DESCRIBE(GiftGrabStageItemViewModel, ViewModel, StageNumber, IsJackpot, IsSuperJackpot, IsCurrent);

using Morvent::UIManager;
using Texts = GiftGrabConstants;

GiftGrabViewModel::GiftGrabViewModel() = default;
GiftGrabViewModel::~GiftGrabViewModel() = default;

// ---- Lifecycle

void GiftGrabViewModel::Initialize() {
  // The table must exist before ShowRun, which reaches _table->PlayClip through ShowStage and
  // UpdateNextJackpotLabels.
  _table = Engine::MakeOwned<GiftGrabTable>(*this, _animation, _animationsContainer, _cards);
  ShowRun();
  const auto start = [this] { _table->Start(); };
  Morvent::EventProxy::InvokeLater(Engine::Seconds(_animationsContainer->IntroAnimationDelay),
                                   Engine::Bind(this, start), *this);
}

void GiftGrabViewModel::OnShow() {
  InitializableViewModel::OnShow();
  // The table keeps the setting; the binding is a copy for the screen.
  Autoplay = _table->IsAutoplay();
}

void GiftGrabViewModel::OnHide() {
  InitializableViewModel::OnHide();
  // The time scale is global, so the faster one of autoplay must not outlast this screen.
  Engine::Time::SetScale(Texts::GIFT_GRAB_TIMESCALE);
}

void GiftGrabViewModel::HandleDestruction() {
  _table.reset();
  AssetHandleHelper::Clear(_recoveryIcon->AssetHandle);
  Engine::Time::SetScale(Texts::GIFT_GRAB_TIMESCALE);
  InitializableViewModel::HandleDestruction();
}

// ---- A run

void GiftGrabViewModel::ShowRun() {
  const auto facade = The<GiftGrabFacade>();
  _config = facade->CurrentConfig();
  _status = facade->CurrentStatus();
  _isGameOver = _status->CurrentState == EGiftGrabState::WAITING_CLAIM;
  SetRecoveryItem(_config->GetItemToRecoverFromBust(_status->BustsTaken));
  UpdatePlayerRewards();
  const auto stage = _config->Stages.find(_status->CurrentStageId);
  // If the config lacks the stage of the status, the run is shown at the first stage.
  _nextStage = stage == _config->Stages.end() ? StageAt(0) : stage->second;
  UpdateNextStage();
}

void GiftGrabViewModel::PlayAgain() {
  const auto deal = [this](const GiftGrabFacade::Status&) {
    const auto facade = The<GiftGrabFacade>();
    _status = facade->CurrentStatus();
    _isGameOver = false;
    // Only noted here. StartNewRun first lets the old cards leave, and UpdateStage then shows this
    // stage.
    _nextStage = StageAt(0);
    UpdatePlayerRewards();
    _table->StartNewRun();
  };
  The<GiftGrabFacade>()->TryToEnterGiftGrab(Engine::Bind(this, deal),
                                            Engine::Bind<&GiftGrabTable::HandleFailure>(_table.get()));
}

// ---- The gifts under the cards

void GiftGrabViewModel::AddResult(const GiftGrabHit& hit) {
  if (hit.HitResult == EHitResult::BUST) return AddBust(hit);
  _status->UpdateState(EGiftGrabState::WAITING_HIT);
  _isGameOver = _stage == _config->StagesList.back();
  _nextStage = StageAt(CurrentStageIndex + 1);
  if (hit.ItemDrop) AddPrize(*hit.ItemDrop);
}

void GiftGrabViewModel::AddBust(const GiftGrabHit& hit) {
  _status->UpdateState(EGiftGrabState::BUSTED);
  // Counted before the price is looked up, since the price depends on the number of busts
  // including this one.
  _status->UpdateBustsTaken();
  IsInBustState = true;
  SetRecoveryItem(hit.GetRecoveryItem(_status->BustsTaken));
  TurnOffAutoplay();
}

// Gifts of the same item share one entry: 5 pieces and then 3 give one entry of 8. A new entry is
// a copy, so later additions leave the hit that the table keeps unchanged. ListPlayerLoot is not
// refilled here; UpdatePlayerRewards does that.
void GiftGrabViewModel::AddPrize(const GIItemDropEntity& gift) {
  auto& loot = _status->PlayerDrops;
  const auto known = std::ranges::find_if(loot, [&](const auto& drop) { return drop->ItemId == gift.ItemId; });
  if (known == loot.end()) {
    loot.push_back(std::make_shared<GIItemDropEntity>(gift));
  } else {
    (*known)->Amount += gift.Amount;
  }
}

void GiftGrabViewModel::UpdatePlayerRewards() {
  const auto& loot = _status->PlayerDrops;
  // The target is the newest entry: index 3 for 4 entries, and 0 for an empty list.
  ListPlayerLoot = RecyclerContext{.Elements = loot,
                                   .TargetIndex = std::max(int32_t(loot.size()) - 1, 0),
                                   .Behavior = ERecyclerListBehavior::CenterAtTarget};
}

// ---- The stages

GiftGrabViewModel::Stage GiftGrabViewModel::StageAt(int32_t index) const {
  const auto& stages = _config->StagesList;
  return stages.empty() ? nullptr : stages[size_t(std::clamp(index, 0, int32_t(stages.size()) - 1))];
}

void GiftGrabViewModel::UpdateNextStage() {
  if (_nextStage) ShowStage(_nextStage);
}

// The stage must be an element of StagesList, as its index is found by comparing pointers. The
// order matters: UpdateNextJackpotLabels reads the index and the flags set before it.
void GiftGrabViewModel::ShowStage(const Stage& stage) {
  _stage = stage;
  _status->UpdateCurrentStage(*stage);
  const auto& stages = _config->StagesList;
  const auto index = int32_t(std::ranges::find(stages, stage) - stages.begin());
  CurrentStageIndex = index;
  CurrentStageNumber = index + 1;
  IsFirstStage = index == 0;
  IsCurrentStageJackpot = stage->IsJackpot();
  IsCurrentStageSuperJackpot = stage->IsSuperJackpot();
  IsCurrentStageJackpotOrSuperJackpot = stage->IsJackpotOrSuperJackpot();
  // On the last stage this looks at that stage itself; UpdateNextJackpotLabels therefore tests for
  // the last stage first.
  IsNextStageJackpot = StageAt(index + 1)->IsJackpotOrSuperJackpot();
  IsInBustState = _status->CurrentState == EGiftGrabState::BUSTED;
  HasBustsOnStage = stage->HasBustCard();
  // Leaving with loot is not offered on the first stage, nor on stages without a bust card.
  IsExitButtonActive = index > 0 && stage->HasBustCard();
  // CurrentStageIndex has to be set before the list, because the items compare themselves with it
  // in SetData.
  Stages = stages;
  BestRewardStage = std::to_string(std::ranges::find(stages, _config->BestRewardStage) - stages.begin() + 1);
  if (_tableColorConfig) _tableColorConfig->UpdateTableColor(stage->StageType);
  UpdateNextJackpotLabels();
  ShowCards();
}

// Counts the steps from the current stage: a jackpot at index 9 seen from index 4 is 5 stages
// away.
int32_t GiftGrabViewModel::StagesToJackpot() const {
  const auto& stages = _config->StagesList;
  const Stage next = _config->GetNextJackpotStage(CurrentStageIndex);
  return int32_t(std::ranges::find(stages, next) - stages.begin()) - CurrentStageIndex;
}

// On the first stage the distance to the jackpot is hidden, unless the jackpot is next.
void GiftGrabViewModel::UpdateNextJackpotLabels() {
  if (_stage == _config->StagesList.back() || (IsFirstStage && !IsNextStageJackpot)) {
    NextJackpot = "";
  } else if (IsNextStageJackpot) {
    NextJackpot = Localized(Texts::NEXT_STAGE);
  } else {
    NextJackpot = Localized(Texts::MORE_STAGES_TO, StagesToJackpot());
  }
  // Intro calls this method again for this clip, as its own clips have replaced the one started by
  // ShowStage.
  _table->PlayClip(_animationsContainer->JackpotInNextStage);
}

void GiftGrabViewModel::ShowCards() {
  for (size_t index = 0; index < _cards.size(); ++index) {
    // The index becomes CardPosition, which the table uses to find the card in its own list, so
    // both lists need the same order.
    _cards[index]->SetData(GiftGrabCardContext{int32_t(index), _status->InstanceId, _stage});
  }
}

void GiftGrabStageItemViewModel::SetData(const Engine::Any& data) {
  const auto* stage = data.As<GiftGrabStage>();
  const auto table = Owner().FindAbove<GiftGrabViewModel>();
  if (!stage || !table) return;
  const auto& stages = table->Stages.Value();
  // Found by Id rather than by pointer. The position gives both the number shown, which starts at
  // 1, and the comparison with the current stage.
  const auto index = std::ranges::find(stages, stage->Id, [](const auto& other) { return other->Id; }) - stages.begin();
  StageNumber = std::to_string(index + 1);
  IsJackpot = stage->IsJackpot();
  IsSuperJackpot = stage->IsSuperJackpot();
  IsCurrent = index == table->CurrentStageIndex;
}

// ---- The price of a bust

std::shared_ptr<GIBaseItem> GiftGrabViewModel::RecoveryItem() const {
  return _recoveryItem ? The<GameItemFacade>()->GetGameItemById<GIBaseItem>(_recoveryItem->ItemId) : nullptr;
}

// Without an item the old amount and icon stay, but OnClickPayToRecover then does nothing. An icon
// that loads without an asset also leaves the old one in place.
void GiftGrabViewModel::SetRecoveryItem(std::optional<GIQuantifiedGameItemReference> item) {
  _recoveryItem = std::move(item);
  if (!_recoveryItem) return;
  RecoveryItemAmount = _recoveryItem->Amount;
  const auto show = [this](const AssetHandleRef& icon) {
    if (icon->Asset()) RecoveryItemIcon = AssetFacade::GetSpriteFromAssetHandle(icon);
  };
  The<AssetFacade>()->LoadIcon(_recoveryIcon, RecoveryItem(), _newestIcon.MakeCallback(show), {},
                               AssetFacade::EIconType::Small);
}

void GiftGrabViewModel::OnClickPayToRecover() {
  // The dialog needs a price and a run that is still in its bust. Cancelling opens the bust popup
  // again, so the player can still choose.
  if (_status->CurrentState != EGiftGrabState::BUSTED || !_recoveryItem) return;
  The<GiftGrabFacade>()->CallGenericActionDialog(
      *_recoveryItem, {.DialogueTitleLocKey = Texts::RECOVER_POPUP_TITLE,
                       .DialogueMessageLocKey = Texts::RECOVER_POPUP_MESSAGE,
                       .DialogueConfirmLocKey = Texts::RECOVER_POPUP_CONFIRM,
                       .DialogueCancelLocKey = Texts::RECOVER_POPUP_CANCEL,
                       .ConfirmActionCallback = Engine::Bind<&GiftGrabTable::Recover>(_table.get()),
                       .CancelCallback = [] { UIManager::Instance().ChangeState(GiftGrabStates::GIFT_GRAB_BUST); }});
}

void GiftGrabViewModel::OnClickGiveUp() {
  if (_status->CurrentState != EGiftGrabState::BUSTED) return;
  // The text is filled in two steps: Localized puts in the number of stages, then TryFormat the
  // name of the jackpot's type. The jackpot is read without a null check, so the config must yield
  // one here.
  const std::string lost = Localized(Texts::BUST_POPUP_MESSAGE, StagesToJackpot());
  const Stage jackpot = _config->GetNextJackpotStage(CurrentStageIndex);
  UIManagerUtils::MessageBox(
      {.Title = Texts::BUST_POPUP_TITLE,
       .Message = StringUtils::TryFormat(lost, Engine::EnumName(jackpot->StageType)),
       .OkButtonText = Texts::BUST_POPUP_BTN_YES,
       .CancelButtonText = Texts::BUST_POPUP_BTN_NO,
       .OnOkButtonClick = Engine::Bind<&GiftGrabTable::GiveUp>(_table.get()),
       .OnCloseButtonClick = [] { UIManager::Instance().ChangeState(GiftGrabStates::GIFT_GRAB_BUST); },
       .HasCancelButton = true},
      2);
}

// ---- The other buttons

void GiftGrabViewModel::OnClickExitWithLoot() {
  // LeaveWithLoot stops the current state, so it is offered only while the table waits for a pick.
  // Autoplay is tested separately, because its SelectCard counts as waiting, too.
  if (!IsExitButtonActive || !_table->IsWaitingForPick() || _table->IsAutoplay()) return;
  UIManagerUtils::MessageBox({.Title = Texts::EXIT_POPUP_TITLE,
                              .Message = Localized(Texts::EXIT_POPUP_MESSAGE, StagesToJackpot()),
                              .OkButtonText = Texts::EXIT_POPUP_LEAVE_BUTTON,
                              .CancelButtonText = Texts::EXIT_POPUP_STAY_BUTTON,
                              .OnOkButtonClick = Engine::Bind<&GiftGrabTable::LeaveWithLoot>(_table.get()),
                              .HasCancelButton = true});
}

void GiftGrabViewModel::OnAutoplayClicked() { SetAutoplay(!_table->IsAutoplay()); }
void GiftGrabViewModel::SetAutoplay(bool isAutoplay) {
  // The table comes first: if it is waiting for a pick, it restarts SelectCard in the new mode.
  _table->SetAutoplay(isAutoplay);
  Autoplay = isAutoplay;
}

void GiftGrabViewModel::OnInfoButtonPressed() {
  if (!_table->IsAutoplay()) UIManager::Instance().ChangeState(GiftGrabStates::GIFT_GRAB_INFO_POPUP);
}

void GiftGrabViewModel::OnSkipAnimation() {
  // Works like a tap on the overlay, but with a HitCount of 0. The table's Skips reacts to the
  // message and ignores the count.
  Morvent::MessageRouter::RaiseMessage(GiftGrabHitBlockerOverlayViewModel::GiftGrabHitBlockerMessage());
}

}  // namespace Quib
