#pragma once

#include <optional>

#include "source/Common/Bindings/SliderBinding.h"
#include "source/Features/Gadgets/Details/GadgetStatsDetailsViewModel.h"
#include "source/Features/Gadgets/GadgetLevelUpRateTable.h"
#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"

namespace Quib {

struct InventoryItemsMessage;

// A gadget grows for materials. The player chooses how far and sees what that may bring; then he sees what it has brought,
// and how lucky he was.
class GadgetLevelUpViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> GadgetName, SetIconPath;
  PropertyBinding<Engine::Ref<Engine::Sprite>> RarityFrame, PrimaryStatIcon;
  PropertyBinding<std::string> MaxLevelText, CurrentLevelText, CurrentPrimaryStatDescription;
  PropertyBinding<std::vector<SubStatContext>> SubStats;
  PropertyBinding<bool> IsMaxLevel;

  // ---- The level that he chooses, and what it brings

  PropertyBinding<int32_t> GadgetLevel, MinLevel, MaxLevel;
  PropertyBinding<SliderMinMaxValue> LevelUpSlider;
  PropertyBinding<int32_t> SliderValue;
  PropertyBinding<bool> ShowSlider;  // there is a choice
  PropertyBinding<bool> ShowBalloonAnimation;
  PropertyBinding<bool> ShowNextLevel;  // there is one, or it has just come so far
  PropertyBinding<std::string> NextLevelText, NextPrimaryStatDescription;
  PropertyBinding<std::vector<LevelUpSubStatContext>> NextSubStats;
  PropertyBinding<bool> ShowNextRandomUpgradeRibbon;  // one of the lesser stats grows
  PropertyBinding<std::vector<GIQuantifiedGameItemReference>> RequiredMaterials;
  PropertyBinding<bool> ShowLevelUpButton;      // he can pay it
  PropertyBinding<std::string> FindButtonText;  // else: a key

  // ---- What it has brought

  PropertyBinding<bool> IsLevelingUp;  // until he sees it
  PropertyBinding<bool> TriggerLevelUp;
  PropertyBinding<bool> ShowResult;  // until he goes on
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
  void UpdateBindings();  // to what he can choose now
  void ClosePopup();

  // How a rise of the primary stat by so many ten-thousandths is called.
  static ELevelUpRollRate EvaluateRollRate(const GIGadgetRarity& rarity, Battle::EStatBoostType stat, int32_t levels,
                                           int64_t rise);

 private:
  using Price = std::vector<GIQuantifiedGameItemReference>;

  std::shared_ptr<PlayerItemGadget> Shown() const;  // null: he has it no more
  void ShowGadget();
  void HandleLook();
  void HandleItems(const InventoryItemsMessage&);
  Price PriceOf(int32_t level) const;
  int32_t HighestAffordableLevel() const;
  void ShowLevel(int32_t level);
  void ShowGains(const PlayerItemGadget& gadget, const GIGadgetRarity& rarity, int32_t level);
  Engine::Routine Reveal(Held waiting);
  void SetReceivedGadgetDetailsBindings();

  std::string _gadgetId;
  std::optional<PlayerItemGadget> _before;  // it was levelled up the last time
  GadgetLook _look;
  Held _topBar;
  float _feedbackSeconds = 0.5f;  // before he sees what he has got
  DESCRIBED(GadgetLevelUpViewModel)
};

// A line about one of the lesser stats, as it will be or has become.
class GadgetLevelUpSubStatViewModel : public GadgetSubStatViewModel {
 public:
  PropertyBinding<bool> WillUnlockOnLevelUp, ShowPreviousSubStat;
  PropertyBinding<std::string> PreviousSubStat;

  void SetData(const Engine::Any& data) override;  // a LevelUpSubStatContext
  DESCRIBED(GadgetLevelUpSubStatViewModel)
};

}  // namespace Quib
