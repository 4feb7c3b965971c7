#pragma once

#include <map>

#include "engine/scene/SceneObject.h"

namespace Quib {

// Creates the places of a team, and distributes them again as the team grows.
struct ISceneObjectSpawner {
  virtual ~ISceneObjectSpawner() = default;
  virtual Engine::Vector3 SpawnCenterPosition() const = 0;
  // `order` is the place in the row. The object is a copy of the given template, otherwise of the spawner's own,
  // otherwise empty.
  virtual Engine::SceneObject& SpawnObject(int32_t order,
                                           const Engine::Ref<Engine::SceneObject>& objectToSpawn = {}) = 0;
};

// Distributes the places evenly on a line.
class LineObjectSpawner : public Engine::Component, public ISceneObjectSpawner {
 public:
  Engine::Vector3 SpawnCenterPosition() const override;
  Engine::SceneObject& SpawnObject(int32_t order, const Engine::Ref<Engine::SceneObject>& objectToSpawn = {}) override;
  void UpdateObjects();

 private:
  Engine::Vector3 PlaceOf(size_t slot) const;

  Engine::Ref<Engine::SceneObject> _first, _last, _defaultTemplate;
  std::vector<Engine::Ref<Engine::SceneObject>> _spawnedObjects;  // a null reference reserves a place
  DESCRIBED(LineObjectSpawner)
};

struct PositioningPreset {
  Engine::Ref<Engine::SceneObject> SpawnCenter;
  std::vector<Engine::Ref<Engine::SceneObject>> Positions;  // for a team of that size
  RECORD(PositioningPreset)
};

// Takes the places from its presets: one preset for each team size, from 1 on.
class PresetObjectSpawner : public Engine::Component, public ISceneObjectSpawner {
 public:
  Engine::Vector3 SpawnCenterPosition() const override;
  Engine::SceneObject& SpawnObject(int32_t order, const Engine::Ref<Engine::SceneObject>& objectToSpawn = {}) override;

 private:
  const PositioningPreset* CurrentPreset() const;  // null: no preset for a team of this size

  std::vector<PositioningPreset> _positioningPresets;
  Engine::Ref<Engine::SceneObject> _defaultTemplate;
  std::map<int32_t, Engine::Ref<Engine::SceneObject>> _spawnedObjects;
  DESCRIBED(PresetObjectSpawner)
};

}  // namespace Quib
