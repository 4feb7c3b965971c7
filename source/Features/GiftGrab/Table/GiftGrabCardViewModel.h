#pragma once

#include "engine/core/Routine.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Util/LatestResponse.h"
#include "source/Features/GiftGrab/GiftGrabStatus.h"
#include "source/Features/GiftGrab/Table/GiftGrabGiftViewModel.h"
#include "source/Features/GiftGrab/Table/GiftGrabHitBlockerOverlayViewModel.h"

namespace Engine {
struct Animator;
struct Material;
}  // namespace Engine

namespace Quib {

class CardBendHelper;
struct GiftGrabCardConfigAsset;

// One of the four cards on the table. They lie face down until the player has picked one.
class GiftGrabCardViewModel : public GiftGrabGiftViewModel {
 public:
  PropertyBinding<RewardIconContext> UnselectedItemDrop;  // the gift under this card
  PropertyBinding<std::string> UnselectedItemAmount;
  PropertyBinding<Engine::Ref<Engine::Material>> CardMaterial;
  PropertyBinding<bool> CardInputEnabled, IsBust;

  bool WasSelected = false;   // by the player, on this stage
  bool CardRevealed = false;  // its content is known

  void Initialize() override;
  void SetData(const Engine::Any& data) override;  // a GiftGrabCardContext
  void OnShow() override;
  void OnHide() override;
  void HandleDestruction() override;
  void OnClick();

  int32_t CardPosition() const { return _context ? _context->CardPosition : -1; }
  void Pick();  // picks the card, even while taps are disabled
  void SetSelectionEnabled(bool isEnabled) { CardInputEnabled = isEnabled; }
  void ShowPickedBust();  // a bust from before the player left and came back

  // ---- Animations

  void PlayWaitAnimation();
  void PlayIdleAnimation();
  void PlayDealAnimation();
  void PlayTurnAnimation();
  void PlayLeaveAnimation();
  void SkipAnimation();
  void ClearSkipTrigger();
  bool IsOnTable() const { return _isOnTable; }
  Engine::Routine EndOfAnimation() const;  // doesn't wait for an animator that is switched off

 private:
  void Play(const char* state, bool isOnTable);
  void LoadLook();
  void ShowLook();
  void HandleHit(const GiftGrabHit& hit);
  void HandleSkip(const GiftGrabHitBlockerOverlayViewModel::GiftGrabHitBlockerMessage&) { SkipAnimation(); }
  void ShowContent(const GIItemDropEntity* gift);  // null: a bust

  Engine::Ref<CardBendHelper> _cardBendHelper;  // may be missing
  Engine::Ref<Engine::Animator> _animator;
  std::shared_ptr<const GiftGrabCardContext> _context;
  Engine::Ref<GiftGrabCardConfigAsset> _look;
  AssetHandleRef _lookHandle;
  LatestResponse _newestLook;
  bool _isOnTable = false;
  DESCRIBED(GiftGrabCardViewModel)
};

}  // namespace Quib
