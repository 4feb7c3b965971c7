/*
 * Declares the form behind both founding and editing an alliance. The public bindings hold what
 * the player sees and edits, while the private members hold the chosen flag ids and the parts
 * being loaded. OnTabSelected must run before the buttons are of use, as it fills both.
 */
#pragma once

#include "source/Common/Bindings/SliderBinding.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/Search/AlliancePage.h"
#include "source/Features/Alliance/Setup/AllianceFlagPart.h"

namespace Quib {

// Founds an alliance, or changes the player's own one: its name, its flag, and whom it lets in.
class AllianceSetupViewModel : public AlliancePage {
 public:
  using FlagParts = std::vector<std::shared_ptr<AllianceFlagPart>>;
  PropertyBinding<std::string> AllianceName, AllianceMessage;
  PropertyBinding<FlagParts> FlagSourceList, FlagPaletteList;
  // True means that only invited players get in.
  PropertyBinding<bool> InvitationOnlyToggle;
  PropertyBinding<std::string> InvitePolicy;                                              // a key
  PropertyBinding<SliderMinMaxValue> MinimumPlayerLevelSlider, MinimumTrophyCountSlider;  // trophies in hundreds
  PropertyBinding<std::string> MinimumPlayerLevelLabel, MinimumTrophyCountLabel;
  PropertyBinding<std::string> CreateCost;
  PropertyBinding<std::shared_ptr<GIModel>> CreateCostItem;
  PropertyBinding<bool> ActionButtonEnabled;

  void HandleCreation() override;
  int32_t GetTabId() const override { return int32_t(EAllianceJoinerTab::Create); }
  void OnTabSelected(const Engine::Any& context) override;
  void OnTabUnselected() override;

  // Flips InvitationOnlyToggle itself, so code that wants a certain value must set the opposite
  // first.
  void InvitationOnlyTogglePressed();
  void CreateButtonClicked();
  void SaveButtonClicked();
  void CloseButtonClicked();

 private:
  void ShowRequirements(const AllianceDetails& details);
  void ShowLabels();
  void ShowPrice();
  void UpdateActionButtonState();
  AllianceDetails Chosen() const;

  void LoadFlags();
  FlagParts PartsOf(const std::vector<std::string>& ids, std::string& chosen);
  void HandleFlagLoaded();
  void ShowFlag();

  std::string _allianceId;  // "": a new one
  // Ids of the chosen parts. Once loading ends, an id that isn't available is replaced by the
  // first one that is.
  std::string _flagSource, _flagPalette;
  // The same parts as in the bound lists, but filled earlier: they include parts that are still
  // loading or will be dropped.
  FlagParts _sources, _palettes;
  int32_t _missingFlags = 0;  // how many flag parts are still loading
  PropertyBinding<bool> _isRequesting;
  DESCRIBED(AllianceSetupViewModel)
};

}  // namespace Quib
