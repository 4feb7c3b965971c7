/*
 * Describes the stored fields of two components to the engine; neither class has methods of its
 * own here.
 */
#include "source/Features/BattleView/Stage/Unused/CharacterNumberTools.h"

namespace Quib {

DESCRIBE(CharacterModelScaleTool, Engine::Component, _targetTransform, _characterInstance, _defaultScale,
         _scaleFilePath, _currentFamily, _currentCharacter, _previousStartupTime);
DESCRIBE(LifeBarPosition, Engine::Component, _currentFamily, _currentCharacter);

}  // namespace Quib
