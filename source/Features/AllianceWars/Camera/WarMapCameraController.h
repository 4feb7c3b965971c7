#pragma once

#include "engine/animation/Curve.h"
#include "engine/render/Camera.h"
#include "source/Features/AllianceWars/AllianceWarsMessages.h"

namespace Quib {

class AllianceWarsFacade;
class WarZoneNearCameraPositionsModel;

ENUM(EZoomLevel, Near = 0, Far = 1, InBetween = 2);

// The camera before the war's map: far away it shows all of it, near by one zone, where a finger drags it. A raised
// EWarZone brings it near that zone.
class WarMapCameraController : public Engine::Component {
 public:
  Engine::Event<EZoomLevel> OnZoomChanged;  // InBetween: it sets out
  Engine::Event<> OnStartZoomOutAnimation;

  EZoomLevel ZoomLevel() const { return _zoomLevel; }  // to which it goes, or where it is
  bool IsZooming() const { return _isZooming; }
  void SetZoomLevelFar();
  void SetZoomLevelNear(EWarZone zone);
  void SetZoomLevelNearImmediately(EWarZone zone);  // it is there in the next frame
  void MoveMap(Engine::Vector3 delta);              // by a finger

  void HandleSceneStart() override;
  void HandleFrame() override;
  void HandleDestruction() override;

 private:
  struct Pose {
    Engine::Vector3 Position;
    Engine::Quaternion Rotation;
    float FieldOfView = 0;
  };
  bool GoNear(EWarZone zone);
  void StartZoom(EZoomLevel level);
  void Zoom();
  void Glide();
  void Shift(Engine::Vector3 step);
  void HandleZone(const EWarZone& zone) { SetZoomLevelNear(zone); }

  Pose Target() const;
  float FitToScreen(float fieldOfView) const;
  void SetNodeShaderValue(float value) const;

  Engine::Ref<Engine::Camera> _camera;
  Engine::Ref<Engine::SceneObject> _cameraMinLimits, _cameraMaxLimits;  // corners of the box in which it is dragged
  Engine::Ref<Engine::SceneObject> _cameraFarPosition, _cameraInEnlist;
  Engine::Ref<WarZoneNearCameraPositionsModel> _nearCameraPositionsModel;
  float _cameraNearFov = 60, _cameraFarFov = 60;  // on a screen of 16 to 9
  float _zoomSpeed = 1;                           // of the way a second
  float _inertiaFalloffSpeed = 1;                 // a glide takes one second, divided by this
  Engine::Curve _curve;                           // of the nodes' shaders, over the way
  float _squeezeDir = 2.5f, _scaleSpeed = 0.5f;

  Engine::Ref<AllianceWarsFacade> _allianceWarsFacade;
  EZoomLevel _zoomLevel = EZoomLevel::Near;
  bool _isZooming = false;
  Engine::Ref<Engine::SceneObject> _cameraNearPosition;  // of the zone that is shown
  Pose _zoomStart;
  float _moveTime = 0;  // since it set out, or was dragged
  bool _movingMap = false;
  Engine::Vector3 _inertiaInitialSpeed;
  DESCRIBED(WarMapCameraController)
};

}  // namespace Quib
