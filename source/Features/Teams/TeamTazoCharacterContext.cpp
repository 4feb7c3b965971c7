#include "source/Features/Teams/TeamTazoCharacterContext.h"

#include "source/Features/Characters/CharacterDataInfo.h"

namespace Quib {

TeamTazoCharacterContext::TeamTazoCharacterContext(std::shared_ptr<CharacterDataInfo> character)
    : Character(std::move(character)), CharacterAttributeData(Character ? Character->GetAttributes() : nullptr) {}

}  // namespace Quib
