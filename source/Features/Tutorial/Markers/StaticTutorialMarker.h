#pragma once

#include "engine/scene/Component.h"
#include "source/Features/Tutorial/Markers/ITutorialMarker.h"

namespace Quib {

// Marks its object with a name that is set in the scene.
class StaticTutorialMarker : public Engine::Component, public ITutorialMarker {
 public:
  std::string GetMarker() const override { return _label; }
  Engine::Ref<Engine::SceneObject> GetSceneObject() const override { return &Owner(); }
  Engine::Vector3 GetPosition() const override { return Owner().Position(); }

  void HandleSceneStart() override;
  void HandleDestruction() override;

 protected:
  std::string _label;

 private:
  bool _registered = false;
  DESCRIBED(StaticTutorialMarker)
};

// Marks an object in the landscape. The name may also be set by the code that creates the object.
class WorldTutorialMarker : public Engine::Component, public ITutorialMarker {
 public:
  std::string GetMarker() const override { return _label; }
  Engine::Ref<Engine::SceneObject> GetSceneObject() const override { return &Owner(); }
  Engine::Vector3 GetPosition() const override { return Owner().Position(); }

  bool Register(const std::string& label);  // works only once; returns whether the tutorial has accepted the name
  void CopyTo(WorldTutorialMarker& other) const { other._label = _label; }

  void HandleCreation() override { Register(_label); }
  void HandleDestruction() override;

 private:
  std::string _label;
  bool _isRegistered = false;
  DESCRIBED(WorldTutorialMarker)
};

}  // namespace Quib
