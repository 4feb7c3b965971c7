#pragma once

#include "engine/assets/DataAsset.h"

namespace Quib {

// An empty asset, to which the designers' tools for skills are attached.
struct SkillImporter : Engine::DataAsset {
  DESCRIBED(SkillImporter)
};

}  // namespace Quib
