#pragma once

#include <array>

#include "engine/core/EnumCount.h"
#include "source/Battle/Skills/Enumerations.h"
#include "source/Battle/Skills/OutcomeKinds.h"

namespace Quib::Battle {

struct Condition;
struct MomentValidator;

// What must have happened before a trigger can fire. Until then, running the trigger would only look up some fighters,
// which later effects use as their previous targets.
struct Precondition {
  static constexpr OutcomeKinds Anything = OutcomeKinds(1) << 63;  // no outcome has this bit
  OutcomeKinds Outcomes = 0;                        // outcomes of these classes; 0: the trigger never fires
  ETargetType LookedUpTargets = ETargetType::None;  // the fighters that it looks up; always a fixed type
  bool IsOwnTurn = false;                           // the trigger never fires in anybody else's turn

  bool IsMet(OutcomeKinds happened) const { return (Outcomes & (happened | Anything)) != 0; }
};

// The preconditions of a trigger or a skill, one for each moment.
class Preconditions {
 public:
  Preconditions() = default;
  Preconditions(const MomentValidator& momentValidator, const Condition& condition);
  static const Preconditions Always;
  const Precondition& operator[](EActivationMoment moment) const { return _atMoment[size_t(moment)]; }
  void Add(const Preconditions& next);  // next: of a trigger that runs after these

 private:
  std::array<Precondition, Engine::EnumCount<EActivationMoment>> _atMoment;
};

}  // namespace Quib::Battle
