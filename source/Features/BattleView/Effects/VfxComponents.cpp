#include "source/Features/BattleView/Effects/VfxComponents.h"

#include "engine/render/Renderer.h"

namespace Quib {

DESCRIBE(OneShotVfxComponent, Engine::Component, _particleLifetime);
DESCRIBE(PersistentVfxComponent, Engine::Component, _activationDuration, _endDuration);

// ---- One-shot effects

void OneShotVfxComponent::Play() {
  _timeToDeactivate = Lifetime();
  Owner().SetActive(true);
}

float OneShotVfxComponent::Lifetime() const {
  const auto particles = Owner().FindBelow<Engine::ParticleSystem>();
  if (!particles) return _particleLifetime;
  return particles->Duration + (_particleLifetime > 0 ? _particleLifetime : particles->StartLifetimeMultiplier);
}

void OneShotVfxComponent::HandleFrame() {
  _timeToDeactivate -= Engine::Time::Delta();
  if (_timeToDeactivate <= 0) Stop();
}

void OneShotVfxComponent::Stop() {
  Owner().SetActive(false);
  VfxFinished.Raise();
}

// ---- Persistent effects

void PersistentVfxComponent::Play() {
  constexpr float shortest = 0.0001f;
  Owner().SetActive(true);
  const auto animator = Owner().Find<Engine::Animator>();
  if (!animator) return;
  animator->SetFloat("ActivationSpeed", 1 / std::max(_activationDuration, shortest));
  animator->SetFloat("EndSpeed", 1 / std::max(_endDuration, shortest));
}

void PersistentVfxComponent::Stop() {
  const auto animator = Owner().Find<Engine::Animator>();
  if (animator && Owner().IsActiveInScene()) {
    animator->SetTrigger("End");
  } else {
    VfxFinished.Raise();  // without an active animator nothing would report the end
  }
}

void PersistentVfxComponent::OnStateExit(Engine::Animator&, const Engine::StateInfo& stateInfo, int32_t) {
  if (stateInfo.IsNamed("End")) VfxFinished.Raise();
}

}  // namespace Quib
