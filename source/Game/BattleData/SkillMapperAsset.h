#pragma once

#include <string>
#include <vector>

#include "engine/assets/DataAsset.h"

namespace Quib {

// A dictionary that is stored as two lists.
class SkillMapping {
 public:
  Engine::OrderedMap<std::string, std::string> Dictionary;
  void HandleSaving();
  void HandleLoaded();  // if a key occurs twice, the first entry counts
  RECORD(SkillMapping)

 private:
  std::vector<std::string> _serializedKeys, _serializedValues;
};

// The group of each skill: the asset "_skill_mapper".
struct SkillMapperAsset : Engine::DataAsset {
  SkillMapping SkillMap;  // ids of skills to names of SkillDataAssets
  DESCRIBED(SkillMapperAsset)
};

}  // namespace Quib
