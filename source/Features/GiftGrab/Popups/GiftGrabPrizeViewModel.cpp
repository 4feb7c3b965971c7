#include "source/Features/GiftGrab/Popups/GiftGrabPrizeViewModel.h"

#include "engine/animation/Animator.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/GiftGrab/GiftGrabConfig.h"
#include "source/Features/GiftGrab/GiftGrabConstants.h"
#include "source/Features/GiftGrab/GiftGrabFacade.h"
#include "source/Features/GiftGrab/Table/GiftGrabViewModel.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GiftGrabPrizeViewModel, GiftGrabGiftViewModel, RewardItem, AmountText, SkipTrigger, UpdatePlayerLoot, _table,
         _animator);

void GiftGrabPrizeViewModel::Initialize() { ListenWhileShown<&GiftGrabPrizeViewModel::HandleSkip>(this); }

static std::shared_ptr<const GiftGrabStage> CurrentStage() {
  const auto facade = The<GiftGrabFacade>();
  const auto& stages = facade->CurrentConfig()->Stages;
  const auto stage = stages.find(facade->CurrentStatus()->CurrentStageId);
  return stage == stages.end() ? nullptr : stage->second;
}

void GiftGrabPrizeViewModel::SetData(const Engine::Any& data) {
  GiftGrabGiftViewModel::SetData(data);
  const auto* hit = data.As<GiftGrabHit>();
  if (!hit || !hit->ItemDrop) return;
  const auto stage = CurrentStage();
  RewardItem = ShowGift(*hit->ItemDrop, stage.get());
  AmountText = StringUtils::ToUnitPresentationCommaOnly(hit->ItemDrop->Amount);
  if (_animator && stage) {
    _animator->SetInt(GiftGrabConstants::CARD_REVEAL_TYPE_ANIM_TRIGGER, int32_t(stage->StageType));
  }
}

void GiftGrabPrizeViewModel::OnShow() {
  _isLootUpdated = false;
  GiftGrabGiftViewModel::OnShow();
  _end = StartRoutine(CloseInTheEnd());
}

void GiftGrabPrizeViewModel::OnHide() {
  StopRoutine(_end);
  UpdatePlayerLoot();
  SkipTrigger = false;
  GiftGrabGiftViewModel::OnHide();
}

void GiftGrabPrizeViewModel::UpdatePlayerLoot() {
  if (!std::exchange(_isLootUpdated, true) && _table) _table->UpdatePlayerRewards();
}

Engine::Routine GiftGrabPrizeViewModel::CloseInTheEnd() {
  constexpr int32_t firstFrames = 3;  // the animator needs them to start the clip
  for (int32_t i = 0; i < firstFrames; ++i) co_await Engine::NextFrame();
  co_await Engine::Until([this] {
    return SkipTrigger || !_animator || !_animator->IsActiveAndEnabled() || _animator->State().NormalizedTime >= 1;
  });
  ClosePopup(*this);
}

}  // namespace Quib
