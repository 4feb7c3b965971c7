#pragma once

#include <array>

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/Util/LatestResponse.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/GiftGrab/GiftGrabStatus.h"
#include "source/Game/Catalogue/AssetFacade.h"

namespace Engine {
struct ClipPlayer;
struct Sprite;
}  // namespace Engine

namespace Quib {

class GIBaseItem;
class GiftGrabCardViewModel;
class GiftGrabConfig;
class GiftGrabTable;
struct GiftGrabAnimationsContainer;
struct GiftGrabTableColorConfig;

// The table of the hidden gifts: the stages, the cards of the current one, and the loot of the run.
class GiftGrabViewModel : public InitializableViewModel {
 public:
  using Stage = std::shared_ptr<const GiftGrabStage>;

  PropertyBinding<std::vector<Stage>> Stages;
  PropertyBinding<int32_t> CurrentStageIndex, CurrentStageNumber;
  PropertyBinding<bool> IsFirstStage, IsCurrentStageJackpot, IsCurrentStageSuperJackpot;
  PropertyBinding<bool> IsCurrentStageJackpotOrSuperJackpot, IsNextStageJackpot;
  PropertyBinding<std::string> NextJackpot, BestRewardStage;
  PropertyBinding<bool> HasBustsOnStage, IsInBustState;
  PropertyBinding<bool> IsExitButtonActive;  // the player may leave with the loot
  PropertyBinding<bool> PlayJackpotAnimation, IsPlayingIntroAnimation, Autoplay;
  PropertyBinding<int32_t> RecoveryItemAmount;
  PropertyBinding<Engine::Ref<Engine::Sprite>> RecoveryItemIcon;
  PropertyBinding<RecyclerContext> ListPlayerLoot;

  GiftGrabViewModel();
  ~GiftGrabViewModel() override;
  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void HandleDestruction() override;

  void OnClickExitWithLoot();
  void OnClickGiveUp();
  void OnClickPayToRecover();
  void OnAutoplayClicked();
  void OnInfoButtonPressed();
  void OnSkipAnimation();
  void PlayAgain();

  // ---- Called by the table

  void ShowRun();                          // from the server's status
  void AddResult(const GiftGrabHit& hit);  // adds the result to the run's status
  void UpdatePlayerRewards();
  void UpdateNextStage();
  void UpdateNextJackpotLabels();
  void TurnOffAutoplay() { SetAutoplay(false); }
  bool IsGameOver() const { return _isGameOver; }
  std::shared_ptr<GIBaseItem> RecoveryItem() const;  // null: the price isn't known

 private:
  void AddBust(const GiftGrabHit& hit);
  void AddPrize(const GIItemDropEntity& gift);
  void ShowStage(const Stage& stage);
  void ShowCards();
  void SetRecoveryItem(std::optional<GIQuantifiedGameItemReference> item);
  void SetAutoplay(bool isAutoplay);
  int32_t StagesToJackpot() const;
  Stage StageAt(int32_t index) const;  // an index beyond the last stage gives the last one

  Engine::Ref<Engine::ClipPlayer> _animation;
  Engine::Ref<GiftGrabAnimationsContainer> _animationsContainer;
  Engine::Ref<GiftGrabTableColorConfig> _tableColorConfig;
  std::vector<Engine::Ref<GiftGrabCardViewModel>> _cards;  // by position

  std::shared_ptr<GiftGrabConfig> _config;
  std::shared_ptr<GiftGrabStatus> _status;
  Stage _stage, _nextStage;
  bool _isGameOver = false;
  std::optional<GIQuantifiedGameItemReference> _recoveryItem;
  std::shared_ptr<AssetFacade::AssetHandleWrapper> _recoveryIcon = std::make_shared<AssetFacade::AssetHandleWrapper>();
  LatestResponse _newestIcon;
  Engine::Owned<GiftGrabTable> _table;
  DESCRIBED(GiftGrabViewModel)
};

// One of the stages above the table.
class GiftGrabStageItemViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> StageNumber;
  PropertyBinding<bool> IsJackpot, IsSuperJackpot;
  PropertyBinding<bool> IsCurrent;  // the stage that is being played

  void SetData(const Engine::Any& data) override;
  DESCRIBED(GiftGrabStageItemViewModel)
};

}  // namespace Quib
