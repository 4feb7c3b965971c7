#pragma once

#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Features/Gadgets/Details/GadgetPanelViewModel.h"
#include "source/Features/Gadgets/GadgetDescriptions.h"
#include "source/Features/Rewards/GadgetLook.h"

namespace Quib {

class GadgetChoice;
class GIModel;
struct GIQuantifiedGameItemReference;

// Describes a gadget, with buttons for what can be done with it. The left panel shows the gadget in the selected slot,
// the right one the gadget selected in the grid.
class GadgetStatsDetailsViewModel : public GadgetPanelViewModel {
 public:
  PropertyBinding<std::string> GadgetSetTiTle, GadgetInfo, PrimaryStatDescription;
  PropertyBinding<std::string> VfxText;  // a key: the characters that may use the set's restricted effect
  PropertyBinding<bool> HasRestrictedSkill;
  PropertyBinding<std::vector<SubStatContext>> SubStats;
  PropertyBinding<std::vector<GadgetSetDescriptionContext>> GadgetSetDescriptionContexts;
  PropertyBinding<Engine::Ref<Engine::Sprite>> RarityFrame, PrimaryStatIcon;
  PropertyBinding<std::string> SetIconPath;
  PropertyBinding<int32_t> Level;
  PropertyBinding<bool> IsMaxLevel, ShowLevelUpBadge;
  PropertyBinding<bool> IsFavorite, ShowFavoriteButton;
  PropertyBinding<bool> IsEquipped;
  PropertyBinding<std::shared_ptr<GIModel>> CharacterIconPath;  // the character that wears it; null: none
  PropertyBinding<Indexed2DValue> TazoIndex;                    // of that character's portrait

  PropertyBinding<bool> ShowEquipButton, ShowRemoveButton, ShowRemoveAndEquipButton;  // at most one at a time
  PropertyBinding<int32_t> CostToUnequip, CostToSwitch;
  PropertyBinding<std::shared_ptr<GIModel>> PayToUnequipIcon;
  // For the second gadget that is taken off, if its price is in another item.
  PropertyBinding<int32_t> OtherCostToSwitch;
  PropertyBinding<std::shared_ptr<GIModel>> OtherPayToSwitchIcon;

  PropertyBinding<bool> ShowBlockedGadgetMessage;  // replaces the buttons
  PropertyBinding<std::string> GadgetBlockDescription;

  void HandleCreation() override;
  void OnHide() override;
  void OnEquipButtonClick();
  void OnRemoveButtonClick();
  void OnRemoveAndEquipButtonClick();
  void OnLevelUpButtonClick();
  void OnBlockedGadgetInfoClick();
  void ToggleFavorite();

 private:
  using Gadget = std::shared_ptr<PlayerItemGadget>;
  using Price = std::vector<GIQuantifiedGameItemReference>;

  void Refresh();
  void ShowGadget();
  void ShowActions();
  void ShowPrice();
  void HandleLook();
  std::string BlockDescription() const;
  std::vector<Gadget> GadgetsToUnequip() const;
  Price PriceToUnequip() const;
  void ConfirmUnequip(bool isSwitch, Engine::Callback<void()> confirmed);

  Engine::Ref<GadgetChoice> _choice;
  Gadget _gadget;  // null if there is none
  GadgetLook _look;
  bool _showsWorn = false;  // this is the left panel
  bool _hasActions = true;  // false on the recycling screen
  DESCRIBED(GadgetStatsDetailsViewModel)
};

// A line about one of the gadget's secondary stats.
class GadgetSubStatViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsLocked;
  PropertyBinding<std::string> LevelText, Description;

  void SetData(const Engine::Any& data) override;  // a SubStatContext

 protected:
  void ShowLine(const SubStatContext& line);
  DESCRIBED(GadgetSubStatViewModel)
};

}  // namespace Quib
