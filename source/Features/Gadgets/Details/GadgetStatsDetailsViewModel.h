#pragma once

#include "source/Features/Gadgets/Details/GadgetPanelViewModel.h"
#include "source/Features/Gadgets/GadgetDescriptions.h"
#include "source/Features/Rewards/GadgetLook.h"

namespace Quib {

class GadgetChoice;
class GIModel;
struct GIQuantifiedGameItemReference;

// What a gadget is, and what the player can do with it. On the left it is the one that the character wears in the slot in
// hand, on the right the one that is picked in the list.
class GadgetStatsDetailsViewModel : public GadgetPanelViewModel {
 public:
  PropertyBinding<std::string> GadgetSetTiTle, GadgetInfo, PrimaryStatDescription;
  PropertyBinding<std::string> VfxText;  // the key of who alone may use a part of its set
  PropertyBinding<bool> HasRestrictedSkill;
  PropertyBinding<std::vector<SubStatContext>> SubStats;
  PropertyBinding<std::vector<GadgetSetDescriptionContext>> GadgetSetDescriptionContexts;
  PropertyBinding<Engine::Ref<Engine::Sprite>> RarityFrame, PrimaryStatIcon;
  PropertyBinding<std::string> SetIconPath;
  PropertyBinding<int32_t> Level;
  PropertyBinding<bool> IsMaxLevel, ShowLevelUpBadge;
  PropertyBinding<bool> IsFavorite, ShowFavoriteButton;
  PropertyBinding<bool> IsEquipped;
  PropertyBinding<std::shared_ptr<GIModel>> CharacterIconPath;  // who wears it; null: nobody

  PropertyBinding<bool> ShowEquipButton, ShowRemoveButton, ShowRemoveAndEquipButton;  // of these one at most
  PropertyBinding<int32_t> CostToUnequip, CostToSwitch;
  PropertyBinding<std::shared_ptr<GIModel>> PayToUnequipIcon;
  PropertyBinding<int32_t> OtherCostToSwitch;  // two gadgets come off, which cost different goods
  PropertyBinding<std::shared_ptr<GIModel>> OtherPayToSwitchIcon;

  PropertyBinding<bool> ShowBlockedGadgetMessage;  // in place of these buttons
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
  std::vector<Gadget> ComingOff() const;
  Price PriceToTakeOff() const;
  void AskToTakeOff(bool isSwitch, Engine::Callback<void()> confirmed);

  Engine::Ref<GadgetChoice> _choice;
  Gadget _gadget;  // null: none
  GadgetLook _look;
  bool _showsWorn = false;  // on the left
  bool _hasActions = true;  // none while he recycles
  DESCRIBED(GadgetStatsDetailsViewModel)
};

// A line about one of its lesser stats.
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
