#include "source/Features/BattleView/Loading/StageData.h"

namespace Quib {

DESCRIBE(NamedClips, void, Name, EyeCurves);
DESCRIBE(WeightedCharacterSkill, void, RequiredLevel, Weight, SkillId);
DESCRIBE(StatePair, void, StateId, Clip);
DESCRIBE(PropPair, void, PropId, States);
DESCRIBE(PropOverride, void, PropId, NewPropId);
DESCRIBE(CharacterImpl, void, ReactionStates, SkillStates, IdleStates, VadovSkill, PropAnimationOverrides,
         PropOverride);
DESCRIBE(CharacterImplAsset, Engine::DataAsset, Character);
DESCRIBE(SkillImplNew, Engine::DataAsset, ControlClips, Props);
DESCRIBE(PropAnimationNew, void, State, Clip);
DESCRIBE(PropImplNew, Engine::DataAsset, Template, AnimationStates);
DESCRIBE(VfxImplNew, Engine::DataAsset, Template);

IAnimationBuffer::Clips NamedClips::AllClips() const {
  IAnimationBuffer::Clips clips;
  for (const ClipEyePair& pair : EyeCurves) clips.push_back(pair.Clip);
  return clips;
}

}  // namespace Quib
