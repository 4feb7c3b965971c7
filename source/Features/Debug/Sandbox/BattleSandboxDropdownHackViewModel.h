#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"

namespace Quib {

// A skill that can be selected.
class BattleSandboxInjectableSkillViewModel : public InitializableViewModel {
 public:
  struct ItemModel {
    std::string Value;  // its id
    bool IsSelected = false;
  };
  PropertyBinding<std::string> Label;
  PropertyBinding<bool> IsOn;
  std::shared_ptr<ItemModel> Item;

  void SetData(const Engine::Any& data) override;
  DESCRIBED(BattleSandboxInjectableSkillViewModel)
};

// The skills that the player's team gets: a drop-down list in which several can be selected.
class BattleSandboxDropdownHackViewModel : public ViewModel {
 public:
  using ItemModel = BattleSandboxInjectableSkillViewModel::ItemModel;

  PropertyBinding<std::string> Label;
  PropertyBinding<bool> IsOpen;
  PropertyBinding<std::vector<std::shared_ptr<ItemModel>>> Options;

  // `selected` is kept up to date.
  void SetOptions(const std::vector<std::string>& options, std::vector<std::string>& selected);
  void OnClickToggleShow() { IsOpen = !IsOpen.Value(); }
  void OnItemToggleValueChange(Engine::Ref<BattleSandboxInjectableSkillViewModel> row);
  void OnFilterInjectableSkillValueChange(const std::string& text);

 private:
  void UpdateLabel();

  std::vector<std::string>* _selectedSkills = nullptr;  // in the order in which they were selected
  std::vector<std::shared_ptr<ItemModel>> _cachedModels;
  DESCRIBED(BattleSandboxDropdownHackViewModel)
};

}  // namespace Quib
