#pragma once

#include <string>
#include <unordered_map>

#include "engine/scene/Component.h"
#include "framework/Locator/Singleton.h"

namespace Quib {

// Named positions in the scene, for code elsewhere.
class PositionReferenceCache : public Morvent::Singleton<PositionReferenceCache> {
 public:
  using Transform = Engine::Ref<Engine::SceneObject>;
  void Register(const std::string& key, Transform transformReference);  // throws DuplicateKeyError if the key is used
  // Returns false if the key doesn't belong to that transform.
  bool Unregister(const std::string& key, const Transform& transformReference);
  Engine::Vector3 Get(const std::string& key) const;  // (5, 5, 5) if unknown

 private:
  friend Morvent::Singleton<PositionReferenceCache>;
  PositionReferenceCache() = default;
  std::unordered_map<std::string, Transform> _references;
};

// Registers the position of its object.
class PositionReference : public Engine::Component {
 public:
  std::string Key;
  void HandleCreation() override { PositionReferenceCache::Instance().Register(Key, Owner()); }
  void HandleDestruction() override { PositionReferenceCache::Instance().Unregister(Key, Owner()); }
  DESCRIBED(PositionReference)
};

}  // namespace Quib
