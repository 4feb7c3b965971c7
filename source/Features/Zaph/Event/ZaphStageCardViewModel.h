#pragma once

#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/Util/IScrollRectTarget.h"
#include "source/Common/Util/LatestResponse.h"
#include "source/Common/ViewModels/CardOf.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Game/Catalogue/AssetFacade.h"

namespace Quib {

struct InventoryItemsMessage;
struct StoreContextUpdate;

// The card of a stage: its defenders, the player's progress, what a battle costs and what it may bring.
class ZaphStageCardViewModel : public CardOf<ZaphEventStageInfo>, public IScrollRectTarget {
 public:
  PropertyBinding<std::string> Title, Subtitle, Difficulty;  // keys of texts
  PropertyBinding<std::string> LockedDescription;
  PropertyBinding<bool> ShowAsInsaneMode;

  // ---- The defenders
  PropertyBinding<int32_t> TotalPower;
  PropertyBinding<bool> ShowSingleDefender, ShowSingleDefenderTotem;  // the boss alone; an object as the boss
  PropertyBinding<ZaphEventStageInfo::Strengths> Defenders;
  PropertyBinding<std::string> TotemImagePath;

  // ---- The player's progress
  PropertyBinding<bool> Locked, JustUnlocked, ShowElectricity, IsBeaten, ShowHighScore;
  PropertyBinding<bool> ShowNewHighScoreRibbon;  // the score is the player's best in the whole event
  PropertyBinding<std::string> HighScore;
  PropertyBinding<RawImageBindingSetup> HighScoreIcon;

  // ---- The cost and the rewards
  PropertyBinding<std::string> BattleCostAmount;
  PropertyBinding<Engine::Color> BatlleCostColor;
  PropertyBinding<Engine::Ref<Engine::Sprite>> CostIcon;
  PropertyBinding<bool> IsLoadingRewards;
  PropertyBinding<RewardInfoList::Items> Rewards;  // each item is listed once

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  bool IsTarget(const Engine::Any& element) const override;
  void OnAttackButtonPressed();
  void OnInfoButtonPressed();

 private:
  void HandleInventory(const InventoryItemsMessage&) { ShowCost(); }
  void HandleStore(const StoreContextUpdate&) { ShowStatus(); }
  void ShowTexts();
  void ShowDefenders();
  void ShowStatus();
  void ShowCost();
  void ShowCostIcon();
  void ShowRewards();
  int32_t OwnedEnergy() const;

  const std::shared_ptr<AssetFacade::AssetHandleWrapper> _costIcon =
      std::make_shared<AssetFacade::AssetHandleWrapper>();
  LatestResponse _newestCostIcon;
  std::string _energyId;  // the energy whose changes update the card; "": none
  Engine::Color _enoughEnergyColor{1, 1, 1, 1}, _notEnoughEnergyColor{1, 0, 0, 1};
  DESCRIBED(ZaphStageCardViewModel)
};

}  // namespace Quib
