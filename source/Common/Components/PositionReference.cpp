#include "source/Common/Components/PositionReference.h"

namespace Quib {

DESCRIBE(PositionReference, Engine::Component, Key);

void PositionReferenceCache::Register(const std::string& key, Transform transformReference) {
  Transform& known = _references[key];
  if (known) throw Engine::DuplicateKeyError("There is a position \"" + key + "\" already.", key);
  known = std::move(transformReference);
}

bool PositionReferenceCache::Unregister(const std::string& key, const Transform& transformReference) {
  auto known = _references.find(key);
  if (known == _references.end() || known->second != transformReference) return false;
  _references.erase(known);
  return true;
}

Engine::Vector3 PositionReferenceCache::Get(const std::string& key) const {
  auto known = _references.find(key);
  return known == _references.end() || !known->second ? Engine::Vector3{5, 5, 5} : known->second->Position();
}

}  // namespace Quib
