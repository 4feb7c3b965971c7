#pragma once

#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/Util/IScrollRectTarget.h"
#include "source/Common/Util/NewestAnswer.h"
#include "source/Common/ViewModels/CardOf.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Game/Catalogue/AssetFacade.h"

namespace Quib {

struct InventoryItemsMessage;
struct StoreContextUpdate;

// A boss's stage: who waits there, how far the player is, what an attack costs and what it may bring.
class ZaphStageCardViewModel : public CardOf<ZaphEventStageInfo>, public IScrollRectTarget {
 public:
  PropertyBinding<std::string> Title, Subtitle, Difficulty;  // keys of texts
  PropertyBinding<std::string> LockedDescription;
  PropertyBinding<bool> ShowAsInsaneMode;

  // ---- Who waits there
  PropertyBinding<int32_t> TotalPower;
  PropertyBinding<bool> ShowSingleDefender, ShowSingleDefenderTotem;  // the boss alone; a thing in his place
  PropertyBinding<ZaphEventStageInfo::Strengths> Defenders;
  PropertyBinding<std::string> TotemImagePath;

  // ---- How far the player is
  PropertyBinding<bool> Locked, JustUnlocked, ShowElectricity, IsBeaten, ShowHighScore;
  PropertyBinding<bool> ShowNewHighScoreRibbon;  // it is the best of the event
  PropertyBinding<std::string> HighScore;
  PropertyBinding<RawImageBindingSetup> HighScoreIcon;

  // ---- What it costs and may bring
  PropertyBinding<std::string> BattleCostAmount;
  PropertyBinding<Engine::Color> BatlleCostColor;
  PropertyBinding<Engine::Ref<Engine::Sprite>> CostIcon;
  PropertyBinding<bool> IsLoadingRewards;
  PropertyBinding<RewardInfoList::Items> Rewards;  // one of each item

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
  NewestAnswer _newestCostIcon;
  std::string _energyId;  // whose changes it hears of; "": none
  Engine::Color _enoughEnergyColor{1, 1, 1, 1}, _notEnoughEnergyColor{1, 0, 0, 1};
  DESCRIBED(ZaphStageCardViewModel)
};

}  // namespace Quib
