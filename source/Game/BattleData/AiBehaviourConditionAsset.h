#pragma once

#include <vector>

#include "engine/assets/DataAsset.h"
#include "source/Battle/DataImport/AIBehavior.h"

namespace Quib {

// The behaviour of a computer-controlled fighter: an asset with the behaviour's name.
struct AiBehaviourConditionAsset : Engine::DataAsset {
  std::vector<Battle::JsonAIBehaviorConditionDataFile> Conditions;
  std::vector<Battle::VadovAICondition> GetConditions() const;  // fails for an unknown phrase
  DESCRIBED(AiBehaviourConditionAsset)
};

}  // namespace Quib
