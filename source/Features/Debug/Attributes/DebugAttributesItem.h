#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"

namespace Quib {

class CharacterDataInfo;
class GICharacter;

// A character in the list, which developers can select.
class DebugAttributesItemData {
 public:
  Engine::Callback<void(bool)> EnableChanged, SelectedChanged;  // set by the row that shows the character
  std::shared_ptr<CharacterDataInfo> Character;
  std::string LocalizedName;

  bool Enabled() const { return _enabled; }  // the character passes the filters
  void SetEnabled(bool isEnabled);
  bool Selected() const { return _selected; }
  void SetSelected(bool isSelected);

 private:
  bool _enabled = true;
  bool _selected = false;
};

class DebugAttributesItem : public ViewModelOf<DebugAttributesItemData> {
 public:
  PropertyBinding<std::shared_ptr<GICharacter>> Item;
  PropertyBinding<bool> Selected;
  PropertyBinding<std::string> Name;

  void SetData(const Engine::Any& data) override;
  void ChangeSelection() { _data->SetSelected(!_data->Selected()); }

 private:
  void Show(bool isShown) { Owner().SetActive(isShown); }
  void ShowSelection(bool isSelected) { Selected = isSelected; }
  DESCRIBED(DebugAttributesItem)
};

}  // namespace Quib
