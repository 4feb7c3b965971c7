#include "source/Battle/DataImport/ConditionPhrases.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

Condition NewVadovConditionFactory::CreateCondition(std::string_view condition, std::string_view conditionSubject,
                                                    std::string_view conditionParameter) {
  Engine::NotBuilt("NewVadovConditionFactory::CreateCondition");
}
Condition NewVadovConditionFactory::CreateSingleCondition(std::string_view condition, ETargetType subjectType,
                                                          std::string_view conditionParameter) {
  Engine::NotBuilt("NewVadovConditionFactory::CreateSingleCondition");
}

}  // namespace Quib::Battle
