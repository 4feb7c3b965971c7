/*
 * Describes a scene object by the names on its way to the root, and finds it again from that
 * description. The constructor climbs from the object upwards, and Find descends from the root,
 * one node at a time. Both count only siblings of the same name, so other siblings may come and go
 * without breaking a path.
 */
#include "sdk/qa/HierarchyPath.h"

#include "engine/core/Log.h"

namespace Kestrix::Pandrel {

using Engine::Ref;
using Engine::SceneObject;

DESCRIBE(HierarchyPathNode, void, name, nameSiblingIndex);
DESCRIBE(HierarchyPath, void, sceneName, nodes);

HierarchyPathNode::HierarchyPathNode(const SceneObject& object) : name(object.Name) {
  if (!object.Parent()) return;
  // Among the children Row, Button, Row, the second Row gets index 1.
  for (const SceneObject* sibling : object.Parent()->Children()) {
    if (sibling == &object) break;
    if (sibling->Name == name) ++nameSiblingIndex;
  }
}

HierarchyPath::HierarchyPath(const SceneObject& object) {
  if (const auto scene = object.GetScene()) sceneName = scene->Name;
  for (const SceneObject* node = &object; node; node = node->Parent().Get()) nodes.emplace_back(*node);
}

static Ref<SceneObject> FindChild(const SceneObject& parent, const HierarchyPathNode& node) {
  int32_t left = node.nameSiblingIndex;
  for (SceneObject* child : parent.Children()) {
    // The count falls only on a matching name: with index 1, the first match lowers it to 0 and
    // the second is returned.
    if (child->Name == node.name && left-- == 0) return child;
  }
  return {};
}

// Searches all scenes with that name, since several may be loaded.
Ref<SceneObject> HierarchyPath::Find() const {
  if (nodes.empty()) return {};
  bool isLoaded = false;
  Ref<SceneObject> found;
  for (const Engine::Scene* scene : Engine::World::Scenes()) {
    if (found || !scene->IsLoaded() || scene->Name != sceneName) continue;
    isLoaded = true;
    const auto roots = scene->Roots();
    const auto root = std::ranges::find(roots, nodes.back().name, &SceneObject::Name);
    if (root != roots.end()) found = *root;
  }
  // Only a missing scene is logged; a missing object just gives an empty result.
  if (!isLoaded) {
    Engine::Log::Info("PANDREL: Sought object requires scene [" + sceneName + "] that isn't loaded");
    return {};
  }
  // The root was nodes.back(), so the descent starts one before it; with three nodes, i is 1, then
  // 0.
  for (size_t i = nodes.size() - 1; found && i-- > 0;) found = FindChild(*found, nodes[i]);
  return found;
}

std::string HierarchyPath::ToString() const {
  std::string text;
  for (size_t i = nodes.size(); i-- > 0;) {
    text += nodes[i].name + ":" + std::to_string(nodes[i].nameSiblingIndex) + (i > 0 ? "/" : "");
  }
  return text;
}

}  // namespace Kestrix::Pandrel
