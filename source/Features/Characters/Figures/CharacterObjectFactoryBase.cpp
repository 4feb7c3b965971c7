#include "source/Features/Characters/Figures/CharacterObjectFactoryBase.h"

namespace Quib {

int32_t CharacterObjectFactoryBase::UILayer() { Engine::NotBuilt("CharacterObjectFactoryBase::UILayer"); }
int32_t CharacterObjectFactoryBase::CharacterLayer() { Engine::NotBuilt("CharacterObjectFactoryBase::CharacterLayer"); }

CharacterObjectFactoryBase::Handle CharacterObjectFactoryBase::BuildCharacter(const std::string&,
                                                                              Engine::Callback<void(const Handle&)>,
                                                                              const FigurePlace&, int32_t, int32_t) {
  Engine::NotBuilt("CharacterObjectFactoryBase::BuildCharacter");
}

void CharacterObjectFactoryBase::ProcessInstance(CharacterInstanceHandle&, Engine::Callback<void()> ready) { ready(); }
void CharacterObjectFactoryBase::OverrideAnimations(CharacterInstanceHandle&, EAnimationContext,
                                                    Engine::Callback<void()>) {
  Engine::NotBuilt("CharacterObjectFactoryBase::OverrideAnimations");
}

}  // namespace Quib
