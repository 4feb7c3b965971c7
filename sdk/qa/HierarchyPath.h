#pragma once

#include <string>
#include <vector>

#include "engine/scene/Scene.h"

namespace Kestrix::Pandrel {

struct HierarchyPathNode {
  std::string name;
  int32_t nameSiblingIndex = 0;  // how many earlier children of the same parent are called so; of a scene's root: 0

  HierarchyPathNode() = default;
  explicit HierarchyPathNode(const Engine::SceneObject& object);
  RECORD(HierarchyPathNode)
};

// The way from the root of a scene to one of its objects.
struct HierarchyPath {
  std::string sceneName;
  std::vector<HierarchyPathNode> nodes;  // from the object up to the root

  HierarchyPath() = default;
  explicit HierarchyPath(const Engine::SceneObject& object);
  int32_t Depth() const { return int32_t(nodes.size()); }
  Engine::Ref<Engine::SceneObject> Find() const;
  bool IsSameTarget(const HierarchyPath* other) const { return other && ToString() == other->ToString(); }
  std::string ToString() const;                                              // "Canvas:0/Panel:0/Button:2"
  static Engine::Scene& PersistentScene() { return Engine::World::Kept(); }  // of what survives scene loads
  RECORD(HierarchyPath)
};

}  // namespace Kestrix::Pandrel
