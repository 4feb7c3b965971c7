#include "source/Features/Debug/Attributes/DebugAttributesItem.h"

#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Game/Catalogue/Models/GICharacter.h"

namespace Quib {

DESCRIBE(DebugAttributesItem, InitializableViewModel, Item, Selected, Name, ChangeSelection);

void DebugAttributesItemData::SetEnabled(bool isEnabled) {
  _enabled = isEnabled;
  if (EnableChanged) EnableChanged(isEnabled);
}
void DebugAttributesItemData::SetSelected(bool isSelected) {
  _selected = isSelected;
  if (SelectedChanged) SelectedChanged(isSelected);
}

void DebugAttributesItem::SetData(const Engine::Any& data) {
  if (_data) _data->EnableChanged = _data->SelectedChanged = {};  // the row shows another character now
  ViewModelOf::SetData(data);
  if (!_data) return;
  _data->EnableChanged = Engine::Bind<&DebugAttributesItem::Show>(this);
  _data->SelectedChanged = Engine::Bind<&DebugAttributesItem::ShowSelection>(this);
  Item = _data->Character->GameItem;
  Selected = _data->Selected();
  Name = _data->LocalizedName;
  Show(_data->Enabled());
}

}  // namespace Quib
