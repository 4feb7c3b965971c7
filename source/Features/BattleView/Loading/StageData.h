#pragma once

#include "engine/assets/DataAsset.h"
#include "source/Common/Animation/AnimationBuffer.h"
#include "source/Features/BattleView/OrderedNameMap.h"
#include "source/Features/Characters/Figures/EyeAnimationCurveData.h"

namespace Quib {

struct NamedClips {
  std::string Name;  // of the state: "idle", "defeated"
  std::vector<ClipEyePair> EyeCurves;
  IAnimationBuffer::Clips AllClips() const;
  RECORD(NamedClips)
};
struct WeightedCharacterSkill {
  int32_t RequiredLevel = 0, Weight = 0;  // for the authors' tools
  std::string SkillId;
  RECORD(WeightedCharacterSkill)
};
struct StatePair {
  std::string StateId;
  Engine::Ref<Engine::Clip> Clip;
  RECORD(StatePair)
};
struct PropPair {
  std::string PropId;
  std::vector<StatePair> States;
  RECORD(PropPair)
};
struct PropOverride {
  std::string PropId, NewPropId;
  RECORD(PropOverride)
};
struct CharacterImpl {
  std::vector<NamedClips> ReactionStates, SkillStates, IdleStates;
  std::vector<WeightedCharacterSkill> VadovSkill;
  std::vector<PropPair> PropAnimationOverrides;  // how props move with this fighter
  std::vector<Quib::PropOverride> PropOverride;  // which props this fighter uses in place of a skill's own
  RECORD(CharacterImpl)
};
class CharacterImplAsset : public Engine::DataAsset {
 public:
  CharacterImpl Character;
  DESCRIBED(CharacterImplAsset)
};

class SkillImplNew : public Engine::DataAsset {
 public:
  IAnimationBuffer::Clips ControlClips;  // played one after the other
  std::vector<std::string> Props;
  DESCRIBED(SkillImplNew)
};

struct PropAnimationNew {
  std::string State;
  Engine::Ref<Engine::Clip> Clip;
  RECORD(PropAnimationNew)
};
class PropImplNew : public Engine::DataAsset {
 public:
  Engine::Ref<Engine::SceneObject> Template;
  std::vector<PropAnimationNew> AnimationStates;
  DESCRIBED(PropImplNew)
};
class VfxImplNew : public Engine::DataAsset {
 public:
  Engine::Ref<Engine::SceneObject> Template;
  DESCRIBED(VfxImplNew)
};

// A prop as a certain fighter uses it.
struct PropData {
  std::string Id;
  Engine::Ref<Engine::SceneObject> PropTemplate;
  OrderedNameMap<IAnimationBuffer::Clips> PropAnimations;  // by the names of states
};

}  // namespace Quib
