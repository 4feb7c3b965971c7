#include "source/Features/BattleView/Effects/SceneObjectSpawners.h"

#include "engine/core/Error.h"

namespace Quib {

DESCRIBE(LineObjectSpawner, Engine::Component, _first, _last, _defaultTemplate);
DESCRIBE(PositioningPreset, void, SpawnCenter, Positions);
DESCRIBE(PresetObjectSpawner, Engine::Component, _positioningPresets, _defaultTemplate);

Engine::Vector3 LineObjectSpawner::SpawnCenterPosition() const {
  Engine::NotBuilt("LineObjectSpawner::SpawnCenterPosition");
}
Engine::SceneObject& LineObjectSpawner::SpawnObject(int32_t, const Engine::Ref<Engine::SceneObject>&) {
  Engine::NotBuilt("LineObjectSpawner::SpawnObject");
}
void LineObjectSpawner::UpdateObjects() { Engine::NotBuilt("LineObjectSpawner::UpdateObjects"); }

Engine::Vector3 PresetObjectSpawner::SpawnCenterPosition() const {
  Engine::NotBuilt("PresetObjectSpawner::SpawnCenterPosition");
}
Engine::SceneObject& PresetObjectSpawner::SpawnObject(int32_t, const Engine::Ref<Engine::SceneObject>&) {
  Engine::NotBuilt("PresetObjectSpawner::SpawnObject");
}

}  // namespace Quib
