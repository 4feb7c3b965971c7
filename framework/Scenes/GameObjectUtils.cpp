/*
 * Walks object trees from the top down to set layers or to search the loaded scenes. Both jobs go
 * through VisitBelow, which calls the visitor on the given object itself before its children.
 */
#include "framework/Scenes/GameObjectUtils.h"

#include "engine/assets/Scenes.h"

namespace Morvent {

static void VisitBelow(Engine::SceneObject& object, const std::function<void(Engine::SceneObject&)>& visit) {
  visit(object);
  for (Engine::SceneObject* child : object.Children()) VisitBelow(*child, visit);
}

void GameObjectUtils::SetLayerRecursive(Engine::SceneObject& object, std::string_view layerName) {
  // Looks the name up once, so that the walk handles only the number.
  SetLayerRecursive(object, Engine::Scenes::Layer(layerName));
}

void GameObjectUtils::SetLayerRecursive(Engine::SceneObject& object, int32_t layer) {
  VisitBelow(object, [layer](Engine::SceneObject& below) { below.Layer = layer; });
}

void GameObjectUtils::VisitLoadedObjects(const std::function<void(Engine::SceneObject&)>& visit) {
  for (Engine::Scene* scene : Engine::Scenes::All()) {
    if (!scene->IsLoaded()) continue;
    for (Engine::SceneObject* root : scene->Roots()) VisitBelow(*root, visit);
  }
}

}  // namespace Morvent
