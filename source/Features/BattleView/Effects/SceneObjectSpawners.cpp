#include "source/Features/BattleView/Effects/SceneObjectSpawners.h"

#include "source/Features/BattleView/Director/VadovViewExceptions.h"

namespace Quib {

DESCRIBE(LineObjectSpawner, Engine::Component, _first, _last, _defaultTemplate);
DESCRIBE(PositioningPreset, void, SpawnCenter, Positions);
DESCRIBE(PresetObjectSpawner, Engine::Component, _positioningPresets, _defaultTemplate);

static Engine::SceneObject& Make(const Engine::Component& spawner, const Engine::Ref<Engine::SceneObject>& original) {
  auto& made = original ? Engine::Copy(original, spawner.Owner()) : Engine::SceneObject::Create("", spawner.Owner());
  made.Layer = spawner.Owner().Layer;
  return made;
}

// ---- On a line

Engine::Vector3 LineObjectSpawner::SpawnCenterPosition() const {
  return Engine::Lerp(_first->Position(), _last->Position(), 0.5f);
}

Engine::SceneObject& LineObjectSpawner::SpawnObject(int32_t order,
                                                    const Engine::Ref<Engine::SceneObject>& objectToSpawn) {
  auto& spawned = Make(*this, objectToSpawn ? objectToSpawn : _defaultTemplate);
  const auto slot = size_t(order);
  if (slot >= _spawnedObjects.size()) _spawnedObjects.resize(slot + 1);
  _spawnedObjects[slot] = spawned;
  UpdateObjects();
  return spawned;
}

void LineObjectSpawner::UpdateObjects() {
  for (size_t slot = 0; slot < _spawnedObjects.size(); ++slot) {
    const auto& object = _spawnedObjects[slot];
    if (!object) continue;
    object->SetPosition(PlaceOf(slot));
    object->SetSiblingIndex(int32_t(slot));
  }
}

Engine::Vector3 LineObjectSpawner::PlaceOf(size_t slot) const {
  const float share = float(slot + 1) / float(_spawnedObjects.size() + 1);
  return Engine::Lerp(_first->Position(), _last->Position(), share);
}

// ---- By presets

const PositioningPreset* PresetObjectSpawner::CurrentPreset() const {
  for (const PositioningPreset& preset : _positioningPresets) {
    if (preset.Positions.size() == _spawnedObjects.size()) return &preset;
  }
  return nullptr;
}

Engine::Vector3 PresetObjectSpawner::SpawnCenterPosition() const {
  const PositioningPreset* preset = _spawnedObjects.empty() ? nullptr : CurrentPreset();
  return preset ? preset->SpawnCenter->Position() : Engine::Vector3();
}

Engine::SceneObject& PresetObjectSpawner::SpawnObject(int32_t order,
                                                      const Engine::Ref<Engine::SceneObject>& objectToSpawn) {
  if (_spawnedObjects.contains(order)) {
    throw VadovViewException("There is already an object in place " + std::to_string(order) + ".");
  }
  auto& spawned = Make(*this, objectToSpawn ? objectToSpawn : _defaultTemplate);
  _spawnedObjects[order] = spawned;
  const PositioningPreset* preset = CurrentPreset();
  if (!preset) {
    throw VadovViewException("There is no positioning preset for " + std::to_string(_spawnedObjects.size()) +
                             " valid objects.");
  }
  int32_t index = 0;
  for (const auto& [place, object] : _spawnedObjects) {
    object->SetPosition(preset->Positions[size_t(index)]->Position());
    object->SetSiblingIndex(index++);
  }
  return spawned;
}

}  // namespace Quib
