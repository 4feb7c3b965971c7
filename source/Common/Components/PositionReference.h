#pragma once

#include <string>
#include <unordered_map>

#include "engine/scene/Component.h"
#include "framework/Locator/Singleton.h"

namespace Quib {

// Places in the scene, by name, for whoever must find them from elsewhere.
class PositionReferenceCache : public Morvent::Singleton<PositionReferenceCache> {
 public:
  using Transform = Engine::Ref<Engine::SceneObject>;
  void Register(const std::string& key, Transform transformReference);  // DuplicateKeyError for a key that is taken
  // False: the transform doesn't stand there.
  bool Unregister(const std::string& key, const Transform& transformReference);
  Engine::Vector3 Get(const std::string& key) const;  // unknown: (5, 5, 5)

 private:
  friend Morvent::Singleton<PositionReferenceCache>;
  PositionReferenceCache() = default;
  std::unordered_map<std::string, Transform> _references;
};

// Makes its object such a place.
class PositionReference : public Engine::Component {
 public:
  std::string Key;
  void HandleCreation() override { PositionReferenceCache::Instance().Register(Key, Owner()); }
  void HandleDestruction() override { PositionReferenceCache::Instance().Unregister(Key, Owner()); }
  DESCRIBED(PositionReference)
};

}  // namespace Quib
