#pragma once

#include <string>
#include <vector>

#include "engine/scene/Scene.h"

namespace Kestrix::Pandrel {

struct HierarchyPathNode {
  std::string name;
  int32_t nameSiblingIndex = 0;  // number of earlier siblings with the same name; 0 for a scene's root

  HierarchyPathNode() = default;
  explicit HierarchyPathNode(const Engine::SceneObject& object);
  RECORD(HierarchyPathNode)
};

// The path from the root of a scene to one of its objects.
struct HierarchyPath {
  std::string sceneName;
  std::vector<HierarchyPathNode> nodes;  // from the object up to the root

  HierarchyPath() = default;
  explicit HierarchyPath(const Engine::SceneObject& object);
  int32_t Depth() const { return int32_t(nodes.size()); }
  Engine::Ref<Engine::SceneObject> Find() const;
  bool IsSameTarget(const HierarchyPath* other) const { return other && ToString() == other->ToString(); }
  std::string ToString() const;                                              // "Canvas:0/Panel:0/Button:2"
  static Engine::Scene& PersistentScene() { return Engine::World::Kept(); }  // of objects kept across scenes
  RECORD(HierarchyPath)
};

}  // namespace Kestrix::Pandrel
