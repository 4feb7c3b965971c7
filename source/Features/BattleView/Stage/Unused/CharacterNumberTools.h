#pragma once

#include "engine/animation/Animator.h"

namespace Quib {

// What the authors' tools remember in scenes in which characters' sizes …
class CharacterModelScaleTool : public Engine::Component {
 private:
  Engine::Ref<Engine::SceneObject> _targetTransform, _characterInstance;
  Engine::Vector3 _defaultScale;
  std::string _scaleFilePath = "UI/Prefabs/LoginCalendar/character_scales.bytes", _currentFamily, _currentCharacter;
  double _previousStartupTime = 0;
  DESCRIBED(CharacterModelScaleTool)
};

// … and the heights of their status bars are tuned. The game does nothing with it.
class LifeBarPosition : public Engine::Component {
 private:
  std::string _currentFamily, _currentCharacter;
  DESCRIBED(LifeBarPosition)
};

}  // namespace Quib
