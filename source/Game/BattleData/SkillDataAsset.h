#pragma once

#include <memory>
#include <vector>

#include "engine/assets/DataAsset.h"
#include "source/Battle/DataImport/SkillRecords.h"

namespace Quib {

namespace Battle {
struct ISkill;
}

// A group of skills: the asset "ac_<group>".
struct SkillDataAsset : Engine::DataAsset {
  std::vector<Battle::JsonSkillData> SkillList;
  std::vector<std::shared_ptr<const Battle::ISkill>> GetSkillData() const;  // new objects at each call
  DESCRIBED(SkillDataAsset)
};

}  // namespace Quib
