/*
 * Converts between the dictionary and its two stored lists, where equal positions belong together.
 * HandleSaving has to run before the lists are written, HandleLoaded after they are read.
 */
#include "source/Game/BattleData/SkillMapperAsset.h"

namespace Quib {

DESCRIBE(SkillMapping, void, _serializedKeys, _serializedValues);
DESCRIBE(SkillMapperAsset, Engine::DataAsset, SkillMap);

void SkillMapping::HandleSaving() {
  _serializedKeys.clear();
  _serializedValues.clear();
  for (const auto& [key, value] : Dictionary) {
    _serializedKeys.push_back(key);
    _serializedValues.push_back(value);
  }
}

void SkillMapping::HandleLoaded() {
  Dictionary.clear();
  // Missing values become empty strings, and surplus ones are dropped.
  _serializedValues.resize(_serializedKeys.size());
  for (size_t i = 0; i < _serializedKeys.size(); ++i) Dictionary.emplace(_serializedKeys[i], _serializedValues[i]);
}

}  // namespace Quib
