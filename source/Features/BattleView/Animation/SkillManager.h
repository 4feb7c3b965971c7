#pragma once

#include <map>
#include <memory>

#include "engine/core/Type.h"
#include "source/Features/BattleView/Director/StagePart.h"
#include "source/Features/BattleView/Loading/StageData.h"

namespace Quib {

ENUM(ESkillReaction, Hit, Miss, Critical)

using ReactionStates = std::map<ESkillReaction, std::string>;  // the animation state of each reaction

// A skill as the stage shows it.
struct SkillInfo {
  std::string VadovId, VadovName;  // of its file
  IAnimationBuffer::Clips ControlClips;
  OrderedNameMap<PropData> UsedProps;  // by the names that its clips use
  // Empty, because no skill's file names any reactions: the command "reaction" in clips does nothing.
  ReactionStates AttackerReactions, DefendersReactions;
};

// The skills of each fighter, as the stage shows them.
class SkillManager : public StagePart {
 public:
  using StagePart::StagePart;

  void RegisterCharacterSkill(const std::string& sceneObjectId, std::shared_ptr<const SkillInfo> skillInfo);
  std::shared_ptr<const SkillInfo> GetSkillInfo(const std::string& sceneObjectId, const std::string& vadovId) const;
  std::shared_ptr<const SkillInfo> GetCurrentSkillInfo() const { return _selectedSkill; }  // the last one; null: none
  void PlaySkillAnimation(const std::string& sceneObjectId, const std::string& vadovId);

 private:
  OrderedNameMap<std::vector<std::shared_ptr<const SkillInfo>>> _characterSkills;
  std::shared_ptr<const SkillInfo> _selectedSkill;
};

}  // namespace Quib
