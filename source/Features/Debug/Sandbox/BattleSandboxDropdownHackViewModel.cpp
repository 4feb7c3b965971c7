#include "source/Features/Debug/Sandbox/BattleSandboxDropdownHackViewModel.h"

namespace Quib {

DESCRIBE(BattleSandboxInjectableSkillViewModel, InitializableViewModel, Label, IsOn);
DESCRIBE(BattleSandboxDropdownHackViewModel, ViewModel, Label, IsOpen, Options, OnClickToggleShow,
         OnItemToggleValueChange, OnFilterInjectableSkillValueChange);

void BattleSandboxInjectableSkillViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  Item = data.TryShare<ItemModel>();
  if (!Item) return;
  Label = Item->Value;
  IsOn = Item->IsSelected;
}

void BattleSandboxDropdownHackViewModel::SetOptions(const std::vector<std::string>& options,
                                                    std::vector<std::string>& selected) {
  _selectedSkills = &selected;
  _cachedModels.clear();
  for (const std::string& option : options) {
    const bool isSelected = std::ranges::find(selected, option) != selected.end();
    _cachedModels.push_back(std::make_shared<ItemModel>(option, isSelected));
  }
  Options = _cachedModels;
  UpdateLabel();
}

void BattleSandboxDropdownHackViewModel::OnItemToggleValueChange(
    Engine::Ref<BattleSandboxInjectableSkillViewModel> row) {
  ItemModel& item = *row->Item;
  item.IsSelected = !item.IsSelected;
  std::erase(*_selectedSkills, item.Value);
  if (item.IsSelected) _selectedSkills->push_back(item.Value);
  row->IsOn = item.IsSelected;
  UpdateLabel();
}

void BattleSandboxDropdownHackViewModel::OnFilterInjectableSkillValueChange(const std::string& text) {
  std::string needle = text;
  std::ranges::replace(needle, ' ', '_');  // ids have underscores in place of spaces
  auto found = _cachedModels;
  std::erase_if(found, [&](const auto& model) { return model->Value.find(needle) == std::string::npos; });
  Options = found;
}

void BattleSandboxDropdownHackViewModel::UpdateLabel() {
  std::string all;
  for (const std::string& skill : *_selectedSkills) all += (all.empty() ? "" : ",") + skill;
  Label = all.empty() ? "None selected" : all;
}

}  // namespace Quib
