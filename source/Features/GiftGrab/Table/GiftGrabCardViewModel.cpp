#include "source/Features/GiftGrab/Table/GiftGrabCardViewModel.h"

#include "engine/animation/Animator.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Components/CardMaterials.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/GiftGrab/GiftGrabConfig.h"
#include "source/Features/GiftGrab/GiftGrabConstants.h"
#include "source/Features/GiftGrab/GiftGrabFacade.h"
#include "source/Features/GiftGrab/Table/GiftGrabAssets.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GiftGrabCardViewModel, GiftGrabGiftViewModel, UnselectedItemDrop, UnselectedItemAmount, CardMaterial,
         CardInputEnabled, IsBust, OnClick, _cardBendHelper);

using Names = GiftGrabConstants;

// ---- Lifecycle

void GiftGrabCardViewModel::Initialize() {
  _animator = Owner().Find<Engine::Animator>();
  ListenWhileShown<&GiftGrabCardViewModel::HandleSkip>(this);
  PlayWaitAnimation();
}

void GiftGrabCardViewModel::SetData(const Engine::Any& data) {
  _context = data.TryShare<GiftGrabCardContext>();
  GiftGrabGiftViewModel::SetData(data);
  ShowLook();
}

void GiftGrabCardViewModel::OnShow() {
  GiftGrabGiftViewModel::OnShow();
  The<GiftGrabFacade>()->OnGiftGrabHit.Add(Engine::Bind<&GiftGrabCardViewModel::HandleHit>(this));
  if (!_look) LoadLook();
}

void GiftGrabCardViewModel::OnHide() {
  The<GiftGrabFacade>()->OnGiftGrabHit.Remove(Engine::Bind<&GiftGrabCardViewModel::HandleHit>(this));
  GiftGrabGiftViewModel::OnHide();
}

void GiftGrabCardViewModel::HandleDestruction() {
  AssetHandleHelper::Clear(_lookHandle);
  GiftGrabGiftViewModel::HandleDestruction();
}

// ---- Face down

void GiftGrabCardViewModel::LoadLook() {
  AssetHandleHelper::Clear(_lookHandle);
  const auto rules = The<GiftGrabFacade>()->CurrentConfig();
  if (!rules) return;
  const auto applyLook = [this](const AssetHandleRef& handle) {
    _look = handle->Asset().As<GiftGrabCardConfigAsset>();
    ShowLook();
  };
  _lookHandle = The<AssetFacade>()->GetAssetByIdAsync(rules->AssetsMap[EAssetType::GiftGrabCardBackground],
                                                      _newestLook.MakeCallback(applyLook));
}

void GiftGrabCardViewModel::ShowLook() {
  if (!_look || !_context || !_context->Stage) return;
  CardMaterial = _look->Of(_context->Stage->StageType);
  if (_cardBendHelper) _cardBendHelper->ReAssignMaterial(CardMaterial);
}

// ---- After a pick

void GiftGrabCardViewModel::OnClick() {
  if (CardInputEnabled) Pick();
}

void GiftGrabCardViewModel::Pick() {
  if (!_context) return;
  WasSelected = true;
  Play(Names::CARD_CLICKED_ANIM_TRIGGER, true);
  The<GiftGrabFacade>()->InvokeCardSelected(*_context);
}

// A card that was revealed as a bust before doesn't change any more.
void GiftGrabCardViewModel::HandleHit(const GiftGrabHit& hit) {
  const bool isPrize = hit.HitResult == EHitResult::PRIZE;
  if (WasSelected) {
    if (std::exchange(CardRevealed, true)) return;
    ShowContent(isPrize ? hit.ItemDrop.get() : nullptr);
    Play(Names::CARD_REVEAL_ANIM_TRIGGER, true);
  } else if (isPrize) {  // after a bust the other cards stay covered
    const auto gift = hit.UnselectedItemDrops.find(CardPosition());
    ShowContent(gift == hit.UnselectedItemDrops.end() ? nullptr : gift->second.get());
  }
}

void GiftGrabCardViewModel::ShowContent(const GIItemDropEntity* gift) {
  IsBust = !gift;
  UnselectedItemAmount = gift ? StringUtils::ToUnitPresentationCommaOnly(gift->Amount) : "";
  if (gift) {
    UnselectedItemDrop = ShowGift(*gift, _context ? _context->Stage.get() : nullptr);
  } else {
    ShowNoGift();
    UnselectedItemDrop.Clear();
  }
}

void GiftGrabCardViewModel::ShowPickedBust() {
  WasSelected = CardRevealed = true;
  ShowContent(nullptr);
  Play(Names::CARD_REVEAL_ANIM_TRIGGER, true);
}

// ---- Animations

void GiftGrabCardViewModel::Play(const char* state, bool isOnTable) {
  _isOnTable = isOnTable;
  if (_animator) _animator->Play(state);
}

void GiftGrabCardViewModel::PlayWaitAnimation() { Play(Names::CARD_WAIT_ANIM_TRIGGER, false); }
void GiftGrabCardViewModel::PlayTurnAnimation() { Play(Names::CARD_TURN_ANIM_TRIGGER, true); }
void GiftGrabCardViewModel::PlayLeaveAnimation() { Play(Names::CARD_LEAVE_ANIM_TRIGGER, false); }
void GiftGrabCardViewModel::PlayIdleAnimation() {
  ClearSkipTrigger();
  Play(Names::CARD_IDLE_ANIM_TRIGGER, true);
}
void GiftGrabCardViewModel::PlayDealAnimation() {
  ClearSkipTrigger();
  Play(Names::CARD_DEAL_ANIM_TRIGGER, true);
}

void GiftGrabCardViewModel::SkipAnimation() {
  if (_animator) _animator->SetTrigger(Names::CARD_SKIP_ANIM_TRIGGER);
}
void GiftGrabCardViewModel::ClearSkipTrigger() {
  if (_animator) _animator->ResetTrigger(Names::CARD_SKIP_ANIM_TRIGGER);
}

Engine::Routine GiftGrabCardViewModel::EndOfAnimation() const {
  // The animator enters its new state only with its next update.
  for (int32_t i = 0; i < 2; ++i) co_await Engine::NextFrame();
  co_await Engine::Until(
      [this] { return !_animator || !_animator->IsActiveAndEnabled() || _animator->State().NormalizedTime >= 1; });
}

}  // namespace Quib
