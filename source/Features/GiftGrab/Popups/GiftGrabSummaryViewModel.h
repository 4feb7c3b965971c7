#pragma once

#include "engine/core/Routine.h"
#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Rewards/RewardViewModel.h"

namespace Engine {
struct ClipPlayer;
}

namespace Quib {

class GIBaseItem;
class GIItemDropEntity;
class GiftGrabViewModel;

// A gift that the run has brought.
struct GiftGrabDrop {
  std::shared_ptr<GIBaseItem> BaseItem;
  std::shared_ptr<GIItemDropEntity> DropItem;
  Engine::Callback<void()> OnPrizePopIn;  // none: nobody sees it
  bool IsIn = false;                      // its turn has come
};

// The end of a run: all that it has brought, and the way to another one or home.
class GiftGrabSummaryViewModel : public InitializableViewModel {
 public:
  PropertyBinding<RecyclerContext> GiftGrabDrops;
  PropertyBinding<std::string> CostToEnter;
  PropertyBinding<std::shared_ptr<GIBaseItem>> PlayAgainItem;
  PropertyBinding<bool> ShowPlayAgainButton;

  void SetData(const Engine::Any& data) override;  // the gifts; none: those that the status knows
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

// One of these gifts. It stays hidden until its turn has come.
class GiftGrabSummaryRewardItemViewModel : public RewardViewModel {
 public:
  PropertyBinding<std::string> WonAmount;
  PropertyBinding<std::string> AmountInInventory;
  PropertyBinding<Engine::Color> AmountInInventoryColor;  // bright: a character can take his next step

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
