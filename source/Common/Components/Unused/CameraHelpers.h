#pragma once

#include "engine/render/Renderer.h"

namespace Quib {

// An animation leads an object, mostly a camera, from its place to that of another one.
class LookAtUICamera : public Engine::Component {
 public:
  Engine::Ref<Engine::SceneObject> ReferenceTransform() const { return _referencePos; }
  void SetReferenceTransform(Engine::Ref<Engine::SceneObject> reference) { _referencePos = std::move(reference); }
  void HandleEnable() override;
  void HandleFrame() override;

 private:
  Engine::Ref<Engine::SceneObject> _target, _referencePos;
  bool _startTransition = false;                   // animated, as the next two
  float _lookTransition = 0, _moveTransition = 0;  // how far, from 0 to 1
  Engine::Vector3 _postTransformOffset, _postRotationOffset;
  Engine::Vector3 _originalPosition;
  Engine::Quaternion _originalRotation;
  DESCRIBED(LookAtUICamera)
};

// Whenever the camera beside it draws, another one takes its place in the order.
class SetDepthOnRender : public Engine::Component, public Engine::RenderHandler {
 public:
  void HandleRender(Engine::RenderStep step, Engine::Camera& camera) override;

 private:
  Engine::Ref<Engine::Camera> _targetCamera;
  float _targetDepth = 0;
  DESCRIBED(SetDepthOnRender)
};

}  // namespace Quib
