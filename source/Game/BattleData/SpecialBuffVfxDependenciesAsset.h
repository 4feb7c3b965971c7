#pragma once

#include <string>
#include <vector>

#include "engine/assets/DataAsset.h"

namespace Quib {

// What a battle has to load to show the special buffs of one skill.
struct SpecialBuffVFXDependency {
  std::string SkillId;
  std::vector<std::string> VfxNames, IconNames, SideIconNames, AmbianceNames;
  RECORD(SpecialBuffVFXDependency)
};

// The asset "_SpecialBuffVfxDependencies".
struct SpecialBuffVfxDependenciesAsset : Engine::DataAsset {
  std::vector<SpecialBuffVFXDependency> Dependencies;
  DESCRIBED(SpecialBuffVfxDependenciesAsset)
};

}  // namespace Quib
