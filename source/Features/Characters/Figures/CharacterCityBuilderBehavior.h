#pragma once

#include <vector>

#include "engine/assets/DataAsset.h"

namespace Quib {

ENUM(IdleBehaviorChoices, None, RandomBehavior, GoIdle, GoSpecialIdle, GoRandomPlace);

struct IdleBehavior {
  std::string Name;
  int32_t Weight = 0;  // against the others'
  IdleBehaviorChoices Behavior = IdleBehaviorChoices::None;
  float IdleMinTime = 0, IdleRandomTime = 0;  // in seconds; the latter: at most as much more
  float WalkMinDistance = 0, WalkMaxDistance = 0;
  RECORD(IdleBehavior)
};

struct CharacterBehaviorData {
  float _walkSpeed = 1;
  float _characterSelectedRotation = 170;  // to which he turns when he is selected, in degrees
  std::vector<IdleBehavior> _idleBehavior;
  RECORD(CharacterBehaviorData)
};

// How a character behaves at home and on missions.
class CharacterCityBuilderBehavior : public Engine::DataAsset {
 public:
  static constexpr const char* Path = "data/character_configurations";  // a file a character, by his name

  const std::string& ItemId() const { return _itemId; }
  const std::string& InternalName() const { return _internalName; }
  const CharacterBehaviorData& CharacterBehavior() const { return _characterBehavior; }

 private:
  std::string _itemId, _internalName;  // the character's, in the catalogue
  CharacterBehaviorData _characterBehavior;
  DESCRIBED(CharacterCityBuilderBehavior)
};

}  // namespace Quib
