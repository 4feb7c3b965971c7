#include "source/Features/Characters/CharacterCityBuilderBehavior.h"

namespace Quib {

DESCRIBE(IdleBehavior, void, Name, Weight, Behavior, IdleMinTime, IdleRandomTime, WalkMinDistance, WalkMaxDistance);
DESCRIBE(CharacterBehaviorData, void, _walkSpeed, _characterSelectedRotation, _idleBehavior);
DESCRIBE(CharacterCityBuilderBehavior, Engine::DataAsset, _itemId, _internalName, _characterBehavior);

}  // namespace Quib
