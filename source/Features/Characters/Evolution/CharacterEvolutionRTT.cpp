#include "source/Features/Characters/Evolution/CharacterEvolutionRTT.h"

#include "engine/render/Renderer.h"

namespace Quib {

DESCRIBE(CharacterEvolutionRTT, Engine::Component, _lockedColor, _unlockedColor);

void CharacterEvolutionRTT::ShowLocked(bool isLocked) {
  for (auto* part : Owner().FindAllBelow<Engine::Renderer>()) {
    for (const auto& material : part->Materials()) material->Set("_FXColor", isLocked ? _lockedColor : _unlockedColor);
  }
}

}  // namespace Quib
