#include "source/Features/BattleView/Director/VadovViewConstants.h"

#include "engine/assets/Scenes.h"

namespace Quib {

int32_t VadovViewConstants::AttackerSceneLayer() { return Engine::Scenes::Layer("VadovAttacker"); }
int32_t VadovViewConstants::DefenderSceneLayer() { return Engine::Scenes::Layer("VadovDefender"); }
int32_t VadovViewConstants::ParticleAttackerSceneLayer() { return Engine::Scenes::Layer("VadovParticle"); }
int32_t VadovViewConstants::ParticleDefenderSceneLayer() { return Engine::Scenes::Layer("VadovParticleMirror"); }
int32_t VadovViewConstants::UISceneLayer() { return Engine::Scenes::Layer("UI"); }

}  // namespace Quib
