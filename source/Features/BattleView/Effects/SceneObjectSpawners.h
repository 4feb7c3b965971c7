#pragma once

#include <map>

#include "engine/scene/SceneObject.h"

namespace Quib {

// Makes the places of a team, and moves them apart as it grows.
struct ISceneObjectSpawner {
  virtual ~ISceneObjectSpawner() = default;
  virtual Engine::Vector3 SpawnCenterPosition() const = 0;
  // The place in the row; of the template, else of the spawner's own, else an empty object.
  virtual Engine::SceneObject& SpawnObject(int32_t order,
                                           const Engine::Ref<Engine::SceneObject>& objectToSpawn = {}) = 0;
};

// Evenly on a line.
class LineObjectSpawner : public Engine::Component, public ISceneObjectSpawner {
 public:
  Engine::Vector3 SpawnCenterPosition() const override;
  Engine::SceneObject& SpawnObject(int32_t order, const Engine::Ref<Engine::SceneObject>& objectToSpawn = {}) override;
  void UpdateObjects();

 private:
  Engine::Vector3 PlaceOf(size_t slot) const;

  Engine::Ref<Engine::SceneObject> _first, _last, _defaultTemplate;
  std::vector<Engine::Ref<Engine::SceneObject>> _spawnedObjects;  // none: a place is kept
  DESCRIBED(LineObjectSpawner)
};

struct PositioningPreset {
  Engine::Ref<Engine::SceneObject> SpawnCenter;
  std::vector<Engine::Ref<Engine::SceneObject>> Positions;  // for a team of that size
  RECORD(PositioningPreset)
};

// Where its presets say: one for each size that the team may have, from 1 on.
class PresetObjectSpawner : public Engine::Component, public ISceneObjectSpawner {
 public:
  Engine::Vector3 SpawnCenterPosition() const override;
  Engine::SceneObject& SpawnObject(int32_t order, const Engine::Ref<Engine::SceneObject>& objectToSpawn = {}) override;

 private:
  const PositioningPreset* CurrentPreset() const;  // null: none for so many

  std::vector<PositioningPreset> _positioningPresets;
  Engine::Ref<Engine::SceneObject> _defaultTemplate;
  std::map<int32_t, Engine::Ref<Engine::SceneObject>> _spawnedObjects;
  DESCRIBED(PresetObjectSpawner)
};

}  // namespace Quib
