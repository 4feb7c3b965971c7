/*
 * Unwraps the untyped data of a view into a CharacterDataInfo for the typed base class.
 */
#include "source/Features/Characters/Entities/Unused/CharacterDataInfoViewModels.h"

#include "source/Features/Characters/CharacterDataInfo.h"

namespace Quib {

DESCRIBE(CharacterDataInfoEntityViewModel, InitializableViewModel, HasData);
DESCRIBE(CharacterDataInfoComponentViewModel, InitializableViewModel, _entityViewModel);

// `result` is overwritten in either case: data of another type makes it null and returns false.
bool CharacterDataInfoEntityViewModel::TryToGetData(const Engine::Any& data,
                                                    std::shared_ptr<CharacterDataInfo>& result) {
  result = data.TryShare<CharacterDataInfo>();
  return result != nullptr;
}

}  // namespace Quib
