#include "source/Features/AllianceWars/Map/Authoring/NodeDebug.h"

#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "source/Features/AllianceWars/Camera/WarMapCameraController.h"
#include "source/Features/AllianceWars/Camera/WarMapInputDetector.h"
#include "source/Features/AllianceWars/Map/IWarNode.h"

namespace Quib {

DESCRIBE(NodeDebug, Engine::Component, SelectableTransform, IdleColor, SelectedColor, SetSize, SetEnabled);
DESCRIBE(AllianceMapEditor, Engine::Component, UpdatePosition, UpdateRotation, UpdateSimulatedNodeSize,
         UpdateSimulatedNodeDebug, SetMinLimitPosition, SetMaxLimitPosition, SetNearPosition, SetFarPosition,
         _cameraMinLimits, _cameraMaxLimits, _camera, _cameraNearPosition, _cameraFarPosition);

template <class T>
static std::vector<T*> InAllScenes() {
  std::vector<T*> all;
  for (Engine::Scene* scene : Engine::World::Scenes()) {
    for (Engine::SceneObject* root : scene->Roots()) {
      for (T* found : root->FindAllBelow<T>(true)) all.push_back(found);
    }
  }
  return all;
}

// ---- The box around a node

static Engine::Ref<WarMapInputDetector> Detector() {
  const auto cameras = InAllScenes<WarMapCameraController>();
  return cameras.empty() ? nullptr : cameras.front()->Owner().Find<WarMapInputDetector>();
}

void NodeDebug::HandleSceneStart() {
  _boxCollider = Owner().Find<Engine::BoxCollider>();
  const auto renderer = SelectableTransform ? SelectableTransform->FindBelow<Engine::Renderer>(true) : nullptr;
  if (!renderer || renderer->Materials().empty()) return;
  _material = renderer->Materials().front();
  _material->Set("_Color", IdleColor);
  if (const auto detector = Detector()) detector->OnTapNode.Add(Engine::Bind<&NodeDebug::HandleTap>(this));
}

void NodeDebug::HandleTap(IWarNode& node) {
  if (&node.SceneObject() == &Owner()) StartRoutine(Flash());
}

Engine::Routine NodeDebug::Flash() {
  _material->Set("_Color", SelectedColor);
  co_await Engine::Seconds(2);
  _material->Set("_Color", IdleColor);
}

void NodeDebug::SetSize(float size) {
  if (SelectableTransform) SelectableTransform->SetLocalScale({size, size, size});
  if (_boxCollider) _boxCollider->Size = {size, size, size};
}
void NodeDebug::SetEnabled(bool enable) {
  if (SelectableTransform) SelectableTransform->SetActive(enable);
}

// ---- The camera

void AllianceMapEditor::UpdatePosition(float y) {
  Engine::Vector3 position = _camera->LocalPosition();
  position.Y = y;
  _camera->SetLocalPosition(position);
}
void AllianceMapEditor::UpdateRotation(float x) { _camera->SetLocalAngles({x, 0, 0}); }

void AllianceMapEditor::UpdateSimulatedNodeSize(float size) {
  for (NodeDebug* node : InAllScenes<NodeDebug>()) node->SetSize(size);
}
void AllianceMapEditor::UpdateSimulatedNodeDebug(bool enabled) {
  for (NodeDebug* node : InAllScenes<NodeDebug>()) node->SetEnabled(enabled);
}

void AllianceMapEditor::MoveToCamera(const Engine::Ref<Engine::SceneObject>& marker) const {
  marker->SetPosition(_camera->Position());
  marker->SetRotation(_camera->Rotation());
}

}  // namespace Quib
