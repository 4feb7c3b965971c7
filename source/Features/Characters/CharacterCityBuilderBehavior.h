#pragma once

#include <vector>

#include "engine/assets/DataAsset.h"

namespace Quib {

ENUM(IdleBehaviorChoices, None, RandomBehavior, GoIdle, GoSpecialIdle, GoRandomPlace);

struct IdleBehavior {
  std::string Name;
  int32_t Weight = 0;  // its chance against the others
  IdleBehaviorChoices Behavior = IdleBehaviorChoices::None;
  float IdleMinTime = 0, IdleRandomTime = 0;  // seconds; IdleRandomTime is the most that is added
  float WalkMinDistance = 0, WalkMaxDistance = 0;
  RECORD(IdleBehavior)
};

// The game uses only the speed.
struct CharacterBehaviorData {
  float _walkSpeed = 1;
  float _characterSelectedRotation = 170;  // degrees
  std::vector<IdleBehavior> _idleBehavior;
  RECORD(CharacterBehaviorData)
};

// The behaviour of a character at home and on missions.
class CharacterCityBuilderBehavior : public Engine::DataAsset {
 public:
  static constexpr const char* Path = "data/character_configurations";  // one file for each character, by its name

  const std::string& ItemId() const { return _itemId; }
  const std::string& InternalName() const { return _internalName; }
  const CharacterBehaviorData& CharacterBehavior() const { return _characterBehavior; }

 private:
  std::string _itemId, _internalName;  // of the catalogue's character
  CharacterBehaviorData _characterBehavior;
  DESCRIBED(CharacterCityBuilderBehavior)
};

}  // namespace Quib
