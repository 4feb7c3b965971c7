#include "source/Features/AllianceWars/Map/AllianceVfxPooler.h"

#include <algorithm>

#include "engine/render/Renderer.h"

namespace Quib {

DESCRIBE(OneShotAllianceVfx, Engine::Component, _particleLifetime);
DESCRIBE(AllianceVfxPool, void, Template, Type);
DESCRIBE(AllianceVfxPoolAsset, Engine::DataAsset, Vfxs);
DESCRIBE(AllianceVfxPoolItem, void, vfxType, amountToPool);
DESCRIBE(AllianceVfxPooler, Engine::Component, _vfxsToPool, _poolAsset);

// ---- One effect

void OneShotAllianceVfx::Play(EAllianceVfxType type, Finished vfxFinished) {
  _type = type;
  _vfxFinished = std::move(vfxFinished);
  _timeToDeactivate = Lifetime();
  Owner().SetActive(true);
}

float OneShotAllianceVfx::Lifetime() const {
  const auto particles = Owner().FindBelow<Engine::ParticleSystem>(true);
  if (!particles) return _particleLifetime;
  return particles->Duration + (_particleLifetime > 0 ? _particleLifetime : particles->StartLifetimeMultiplier);
}

void OneShotAllianceVfx::HandleFrame() {
  _timeToDeactivate -= Engine::Time::Delta();
  if (_timeToDeactivate <= 0) Stop();
}

void OneShotAllianceVfx::Stop() {
  Owner().SetActive(false);
  _vfxFinished(_type);
}

// ---- The pool

Engine::Ref<Engine::SceneObject> AllianceVfxPoolAsset::GetVfxByType(EAllianceVfxType type) const {
  const auto found = std::ranges::find(Vfxs, type, &AllianceVfxPool::Type);
  return found == Vfxs.end() ? nullptr : found->Template;
}

void AllianceVfxPooler::HandleCreation() {
  _instance = this;
  for (const AllianceVfxPoolItem& item : _vfxsToPool) {
    const auto original = _poolAsset ? _poolAsset->GetVfxByType(item.vfxType) : nullptr;
    for (int32_t i = 0; original && i < item.amountToPool; ++i) {
      Engine::SceneObject& copy = Engine::Copy(original, Owner());
      copy.SetActive(false);
      _pooledVfxs[item.vfxType].push_back(copy.Find<OneShotAllianceVfx>());
    }
  }
}

Engine::Ref<OneShotAllianceVfx> AllianceVfxPooler::GetVfxByType(EAllianceVfxType type) const {
  const auto pool = _pooledVfxs.find(type);
  if (pool == _pooledVfxs.end()) return {};
  const auto idle = std::ranges::find_if(
      pool->second, [](const auto& effect) { return effect && !effect->Owner().IsActiveInScene(); });
  return idle == pool->second.end() ? nullptr : *idle;
}

}  // namespace Quib
