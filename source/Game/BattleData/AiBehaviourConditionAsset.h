#pragma once

#include <vector>

#include "engine/assets/DataAsset.h"
#include "source/Battle/DataImport/AIBehavior.h"

namespace Quib {

// How a computer's fighter chooses: an asset named like the behaviour.
struct AiBehaviourConditionAsset : Engine::DataAsset {
  std::vector<Battle::JsonAIBehaviorConditionDataFile> Conditions;
  std::vector<Battle::VadovAICondition> GetConditions() const;  // fails for an unknown phrase
  DESCRIBED(AiBehaviourConditionAsset)
};

}  // namespace Quib
