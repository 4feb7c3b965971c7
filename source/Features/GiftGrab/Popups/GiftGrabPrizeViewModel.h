#pragma once

#include <optional>

#include "engine/core/Routine.h"
#include "source/Features/GiftGrab/GiftGrabStatus.h"
#include "source/Features/GiftGrab/Table/GiftGrabGiftViewModel.h"
#include "source/Features/GiftGrab/Table/GiftGrabHitBlockerOverlayViewModel.h"

namespace Engine {
struct Animator;
}

namespace Quib {

class GiftGrabViewModel;

// Shows the gift that the player has just won. The popup closes at the end of its clip, or at a tap.
class GiftGrabPrizeViewModel : public GiftGrabGiftViewModel {
 public:
  PropertyBinding<RewardIconContext> RewardItem;
  PropertyBinding<std::string> AmountText;
  PropertyBinding<bool> SkipTrigger;

  void Initialize() override;
  void SetData(const Engine::Any& data) override;  // a GiftGrabHit
  void OnShow() override;
  void OnHide() override;
  void UpdatePlayerLoot();  // called as the gift flies to the loot; counts once each time that the popup opens

 private:
  void HandleSkip(const GiftGrabHitBlockerOverlayViewModel::GiftGrabHitBlockerMessage&) { SkipTrigger = true; }
  Engine::Routine CloseInTheEnd();

  Engine::Ref<GiftGrabViewModel> _table;
  Engine::Ref<Engine::Animator> _animator;
  bool _isLootUpdated = false;
  Engine::RoutineHandle _end;
  DESCRIBED(GiftGrabPrizeViewModel)
};

}  // namespace Quib
