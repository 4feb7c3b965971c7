#pragma once

#include "engine/animation/Animator.h"

namespace Quib {

// Holds fields that the authors' tools store in the scenes for tuning the characters' sizes. The game doesn't use them.
class CharacterModelScaleTool : public Engine::Component {
 private:
  Engine::Ref<Engine::SceneObject> _targetTransform, _characterInstance;
  Engine::Vector3 _defaultScale;
  std::string _scaleFilePath = "UI/Prefabs/LoginCalendar/character_scales.bytes", _currentFamily, _currentCharacter;
  double _previousStartupTime = 0;
  DESCRIBED(CharacterModelScaleTool)
};

// Holds the same for the heights of the status bars.
class LifeBarPosition : public Engine::Component {
 private:
  std::string _currentFamily, _currentCharacter;
  DESCRIBED(LifeBarPosition)
};

}  // namespace Quib
