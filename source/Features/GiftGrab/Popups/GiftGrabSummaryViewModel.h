#pragma once

#include "engine/core/Routine.h"
#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Rewards/Items/RewardViewModel.h"

namespace Engine {
struct ClipPlayer;
}

namespace Quib {

class GIBaseItem;
class GIItemDropEntity;
class GiftGrabViewModel;

// One gift of the run.
struct GiftGrabDrop {
  std::shared_ptr<GIBaseItem> BaseItem;
  std::shared_ptr<GIItemDropEntity> DropItem;
  Engine::Callback<void()> OnPrizePopIn;  // empty while no cell shows the gift
  bool IsIn = false;                      // the gift may be visible
};

// The end of a run: all its gifts, and the buttons to play again or go home.
class GiftGrabSummaryViewModel : public InitializableViewModel {
 public:
  PropertyBinding<RecyclerContext> GiftGrabDrops;
  PropertyBinding<std::string> CostToEnter;
  PropertyBinding<std::shared_ptr<GIBaseItem>> PlayAgainItem;
  PropertyBinding<bool> ShowPlayAgainButton;

  void SetData(const Engine::Any& data) override;  // the gifts; without them those of the status are shown
  void OnShow() override;
  void OnHide() override;
  void OnPlayAgain();
  void OnCloseButton();

 private:
  void ShowGifts(const std::vector<std::shared_ptr<GIItemDropEntity>>& gifts);
  Engine::Routine PopIn();
  Engine::Routine Leave();

  Engine::Ref<GiftGrabViewModel> _table;
  std::vector<std::shared_ptr<GiftGrabDrop>> _drops;
  Engine::RoutineHandle _popIn, _exit;
  DESCRIBED(GiftGrabSummaryViewModel)
};

// One of the gifts. It stays hidden until its turn.
class GiftGrabSummaryRewardItemViewModel : public RewardViewModel {
 public:
  PropertyBinding<std::string> WonAmount;
  PropertyBinding<std::string> AmountInInventory;
  // Bright if the pieces are enough for the character's next step.
  PropertyBinding<Engine::Color> AmountInInventoryColor;

  void SetData(const Engine::Any& data) override;  // a GiftGrabDrop
  void OnHide() override;
  void PlayPopInAnimation();
  void OnRewardInfoPopupClick();

 private:
  void ShowStock();
  void Forget();

  Engine::Ref<Engine::SceneObject> _popInObject;
  Engine::Ref<Engine::ClipPlayer> _popInAnimation;
  std::shared_ptr<GiftGrabDrop> _drop;
  DESCRIBED(GiftGrabSummaryRewardItemViewModel)
};

}  // namespace Quib
