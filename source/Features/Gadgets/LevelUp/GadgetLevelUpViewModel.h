#pragma once

#include <optional>

#include "source/Common/Bindings/SliderBinding.h"
#include "source/Features/Gadgets/Details/GadgetStatsDetailsViewModel.h"
#include "source/Features/Gadgets/GadgetLevelUpRateTable.h"
#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"

namespace Quib {

struct InventoryItemsMessage;

// Levels a gadget up for materials. The player chooses the new level and sees its possible gains, then the actual ones,
// and how lucky the level-up was.
class GadgetLevelUpViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> GadgetName, SetIconPath;
  PropertyBinding<Engine::Ref<Engine::Sprite>> RarityFrame, PrimaryStatIcon;
  PropertyBinding<std::string> MaxLevelText, CurrentLevelText, CurrentPrimaryStatDescription;
  PropertyBinding<std::vector<SubStatContext>> SubStats;
  PropertyBinding<bool> IsMaxLevel;

  // ---- The chosen level, and what it brings

  PropertyBinding<int32_t> GadgetLevel, MinLevel, MaxLevel;
  PropertyBinding<SliderMinMaxValue> LevelUpSlider;
  PropertyBinding<int32_t> SliderValue;
  PropertyBinding<bool> ShowSlider;  // there is more than one level to choose from
  PropertyBinding<bool> ShowBalloonAnimation;
  PropertyBinding<bool> ShowNextLevel;  // there is a higher level, or it has just been reached
  PropertyBinding<std::string> NextLevelText, NextPrimaryStatDescription;
  PropertyBinding<std::vector<LevelUpSubStatContext>> NextSubStats;
  PropertyBinding<bool> ShowNextRandomUpgradeRibbon;  // an existing secondary stat grows
  PropertyBinding<std::vector<GIQuantifiedGameItemReference>> RequiredMaterials;
  PropertyBinding<bool> ShowLevelUpButton;      // the player can pay the price
  PropertyBinding<std::string> FindButtonText;  // a key; of the button that otherwise takes its place

  // ---- What the level-up has brought

  PropertyBinding<bool> IsLevelingUp;  // until the result is shown
  PropertyBinding<bool> TriggerLevelUp;
  PropertyBinding<bool> ShowResult;  // until the player continues
  PropertyBinding<bool> ShowLevelUpRollBadge;
  PropertyBinding<ELevelUpRollRate> LevelUpRollRate;
  PropertyBinding<bool> ShowPreviousPrimaryStat;
  PropertyBinding<std::string> PreviousPrimaryStat;

  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;  // a PlayerItemGadget
  void ResetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void OnLevelupSliderChanged(float value);
  void OnSliderPointerDown() { ShowBalloonAnimation = true; }
  void OnSliderPointerUp() { ShowBalloonAnimation = false; }
  void OnLevelUpButtonClick();
  void OnFindButtonClick();
  void UpdateBindings();  // shows the current levels and prices
  void ClosePopup();

  // The name for a rise of the primary stat, in ten-thousandths, by its luck.
  static ELevelUpRollRate EvaluateRollRate(const GIGadgetRarity& rarity, Battle::EStatBoostType stat, int32_t levels,
                                           int64_t rise);

 private:
  using Price = std::vector<GIQuantifiedGameItemReference>;

  std::shared_ptr<PlayerItemGadget> Shown() const;  // null: the player no longer has the gadget
  void ShowGadget();
  void HandleLook();
  void HandleItems(const InventoryItemsMessage&);
  Price PriceOf(int32_t level) const;
  int32_t HighestAffordableLevel() const;
  void ShowLevel(int32_t level);
  void ShowGains(const PlayerItemGadget& gadget, const GIGadgetRarity& rarity, int32_t level);
  Engine::Routine Reveal(SharedGuard waiting);
  void SetReceivedGadgetDetailsBindings();

  std::string _gadgetId;
  std::optional<PlayerItemGadget> _before;  // as it was before the last level-up
  GadgetLook _look;
  SharedGuard _topBar;
  float _feedbackSeconds = 0.5f;  // until the result is shown
  DESCRIBED(GadgetLevelUpViewModel)
};

// A line about a secondary stat, before or after the level-up.
class GadgetLevelUpSubStatViewModel : public GadgetSubStatViewModel {
 public:
  PropertyBinding<bool> WillUnlockOnLevelUp, ShowPreviousSubStat;
  PropertyBinding<std::string> PreviousSubStat;

  void SetData(const Engine::Any& data) override;  // a LevelUpSubStatContext
  DESCRIBED(GadgetLevelUpSubStatViewModel)
};

}  // namespace Quib
