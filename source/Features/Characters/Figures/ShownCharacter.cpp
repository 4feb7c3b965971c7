#include "source/Features/Characters/Figures/ShownCharacter.h"

namespace Quib {

void ShownCharacter::Show(CharacterObjectFactoryBase&, const std::string&, const FigurePlace&, int32_t, int32_t,
                          Engine::Callback<void(const Handle&)>) {
  Engine::NotBuilt("ShownCharacter::Show");
}
void ShownCharacter::Clear() { Engine::NotBuilt("ShownCharacter::Clear"); }
bool ShownCharacter::IsAskedFor(const std::string&, int32_t) const { Engine::NotBuilt("ShownCharacter::IsAskedFor"); }
Engine::Ref<Engine::SceneObject> ShownCharacter::Instance() const { Engine::NotBuilt("ShownCharacter::Instance"); }
Engine::Ref<Engine::Animator> ShownCharacter::Animator() const { Engine::NotBuilt("ShownCharacter::Animator"); }

}  // namespace Quib
