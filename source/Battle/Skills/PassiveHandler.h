#pragma once

#include <vector>

#include "source/Battle/Model/VadovCharacter.h"
#include "source/Battle/Skills/Precondition.h"
#include "source/Battle/Skills/VadovContext.h"

namespace Quib::Battle {

// Lets every passive of every fighter react to a moment, and then to the results of these reactions, until nothing new
// happens.
class PassiveHandler {
 public:
  void RunPassives(VadovContext& context, EActivationMoment moment);

  // Change the current run: a passive that is granted meanwhile still runs, a removed one no longer does.
  void AddPassiveToList(VadovPassiveSkill& skill, VadovCharacter& owner);
  void RemovePassiveFromList(const VadovPassiveSkill& skill, const VadovCharacter& owner);  // all passives of its id

 private:
  struct SkillInfo {
    VadovPassiveSkill* Skill = nullptr;  // null: removed, keeps its place
    VadovCharacter* Owner = nullptr;
    const Preconditions* When = nullptr;
    bool RunsWhileDisabled = false;
  };
  // What a passive did. The others react to it.
  struct Reaction {
    const VadovPassiveSkill* Skill;
    OutcomeList Outcomes;
  };
  void CollectPassives(const VadovModel& model);
  void RunRound(OutcomeView seen, EActivationMoment moment, VadovContext& context);
  static bool SkipIfIdle(const SkillInfo& passive, EActivationMoment moment, const VadovContext& reaction);
  std::string DescribeLoop(const VadovContext& context, EActivationMoment moment, size_t firstRemaining) const;

  static constexpr size_t _maxRounds = 1000;
  std::vector<SkillInfo> _passiveList;
  int32_t _skillChangeCount = -1;  // of all fighters, when the list was made
  std::vector<Reaction> _reactions;
};

struct LostHpHandler {
  static void ApplyLostHp(VadovContext& context);  // health lost in earlier battles
};

}  // namespace Quib::Battle
