#pragma once

#include "engine/animation/Curve.h"
#include "engine/render/Camera.h"
#include "source/Features/AllianceWars/AllianceWarsMessages.h"

namespace Quib {

class AllianceWarsFacade;
class WarZoneNearCameraPositionsModel;

ENUM(EZoomLevel, Near = 0, Far = 1, InBetween = 2);

// The camera of the war's map. Zoomed out, it shows the whole map; zoomed in, one zone, in which a finger can drag it.
// An EWarZone raised as a message zooms in on that zone.
class WarMapCameraController : public Engine::Component {
 public:
  Engine::Event<EZoomLevel> OnZoomChanged;  // InBetween: the camera begins to move
  Engine::Event<> OnStartZoomOutAnimation;

  EZoomLevel ZoomLevel() const { return _zoomLevel; }  // also the target while the camera moves
  bool IsZooming() const { return _isZooming; }
  void SetZoomLevelFar();
  void SetZoomLevelNear(EWarZone zone);
  void SetZoomLevelNearImmediately(EWarZone zone);  // arrives in the next frame
  void MoveMap(Engine::Vector3 delta);              // for a drag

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
  Engine::Ref<Engine::SceneObject> _cameraMinLimits, _cameraMaxLimits;  // corners of the box that limits dragging
  Engine::Ref<Engine::SceneObject> _cameraFarPosition, _cameraInEnlist;
  Engine::Ref<WarZoneNearCameraPositionsModel> _nearCameraPositionsModel;
  float _cameraNearFov = 60, _cameraFarFov = 60;  // for a 16:9 screen
  float _zoomSpeed = 1;                           // zooms per second
  float _inertiaFalloffSpeed = 1;                 // after a drag the camera glides for 1 / this many seconds
  Engine::Curve _curve;                           // a value for the nodes' shaders, from far (0) to near (_scaleSpeed)
  float _scaleSpeed = 0.5f;
  float _squeezeDir = 2.5f;  // for these shaders, too

  Engine::Ref<AllianceWarsFacade> _allianceWarsFacade;
  EZoomLevel _zoomLevel = EZoomLevel::Near;
  bool _isZooming = false;
  Engine::Ref<Engine::SceneObject> _cameraNearPosition;  // the view of the chosen zone
  Pose _zoomStart;
  float _moveTime = 0;      // since the zoom or the glide began
  bool _movingMap = false;  // by a drag; the camera glides on after the finger is lifted
  Engine::Vector3 _inertiaInitialSpeed;
  DESCRIBED(WarMapCameraController)
};

}  // namespace Quib
