#pragma once

#include "engine/core/Type.h"

namespace Quib {

struct CurtainTransitionMessage {  // between two scenes of the idle missions
  NESTED_ENUM(ETransitionState, Started, Ended)
  ETransitionState State = ETransitionState::Started;
};

}  // namespace Quib
