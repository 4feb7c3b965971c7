#pragma once

#include "engine/physics/Physics.h"
#include "engine/render/Material.h"

namespace Quib {

class IWarNode;

// Shows the box in which a node can be tapped. It turns red for two seconds after a tap.
class NodeDebug : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> SelectableTransform;
  Engine::Color IdleColor{0.5f, 0.5f, 0.5f, 1}, SelectedColor{1, 0, 0, 1};

  void SetSize(float size);
  void SetEnabled(bool enable);  // shows or hides the box
  void HandleSceneStart() override;

 private:
  void HandleTap(IWarNode& node);
  Engine::Routine Flash();

  Engine::Ref<Engine::Material> _material;
  Engine::Ref<Engine::BoxCollider> _boxCollider;
  DESCRIBED(NodeDebug)
};

// Tries out the camera's positions and limits on the war's map, and the size of the nodes' tap areas.
class AllianceMapEditor : public Engine::Component {
 public:
  void UpdatePosition(float y);
  void UpdateRotation(float x);
  void UpdateSimulatedNodeSize(float size);
  void UpdateSimulatedNodeDebug(bool enabled);
  void SetMinLimitPosition() { MoveToCamera(_cameraMinLimits); }
  void SetMaxLimitPosition() { MoveToCamera(_cameraMaxLimits); }
  void SetNearPosition() { MoveToCamera(_cameraNearPosition); }
  void SetFarPosition() { MoveToCamera(_cameraFarPosition); }

 private:
  void MoveToCamera(const Engine::Ref<Engine::SceneObject>& marker) const;

  Engine::Ref<Engine::SceneObject> _cameraMinLimits, _cameraMaxLimits, _camera, _cameraNearPosition, _cameraFarPosition;
  DESCRIBED(AllianceMapEditor)
};

}  // namespace Quib
