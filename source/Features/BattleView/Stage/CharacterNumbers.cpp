#include "source/Features/BattleView/Stage/CharacterNumbers.h"

#include "engine/core/Error.h"

namespace Quib {

CharacterNumbers::CharacterNumbers(std::string, float, std::string) {}
bool CharacterNumbers::IsInitialized() const { Engine::NotBuilt("CharacterNumbers::IsInitialized"); }
void CharacterNumbers::Initialize() { Engine::NotBuilt("CharacterNumbers::Initialize"); }
float CharacterNumbers::Of(const std::string&) const { Engine::NotBuilt("CharacterNumbers::Of"); }
std::string CharacterNumbers::GetFamilyKey(const std::string&) { Engine::NotBuilt("CharacterNumbers::GetFamilyKey"); }
void CharacterNumbers::Set(const std::string&, float) { Engine::NotBuilt("CharacterNumbers::Set"); }
void CharacterNumbers::Remove(const std::string&) { Engine::NotBuilt("CharacterNumbers::Remove"); }
void CharacterNumbers::Clear() { Engine::NotBuilt("CharacterNumbers::Clear"); }
void CharacterNumbers::DumpAllLoaded() const { Engine::NotBuilt("CharacterNumbers::DumpAllLoaded"); }

}  // namespace Quib
