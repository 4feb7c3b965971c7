#include "source/Features/Characters/Entities/CharacterEntityViewModel.h"

#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"

namespace Quib {

DESCRIBE(CharacterEntityViewModel, InitializableViewModel, HasData);
DESCRIBE(CharacterComponentViewModel, InitializableViewModel, _entityViewModel);
DESCRIBE(CharacterEntityBinding, Binding, _characterEntity);

bool CharacterEntityViewModel::TryToGetData(const Engine::Any& data,
                                            std::shared_ptr<GICharacterAttributeData>& result) {
  const auto character = data.TryShare<CharacterDataInfo>();
  result = character ? character->GetAttributes() : data.TryShare<GICharacterAttributeData>();
  return result != nullptr;
}

void CharacterEntityBinding::SetValue(const Engine::Any& value) {
  Binding::SetValue(value);
  if (!value.IsNone() && !value.TryShare<GICharacterAttributeData>()) return;
  if (!_characterEntity) _characterEntity = Owner().Find<CharacterEntityViewModel>();
  if (_characterEntity) _characterEntity->SetData(value);
}

}  // namespace Quib
