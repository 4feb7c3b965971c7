#pragma once

#include "engine/scene/Component.h"
#include "source/Features/Tutorial/Markers/ITutorialMarker.h"

namespace Quib {

// Marks what its scene has named.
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

// Marks something in the landscape, which may get its name from whoever makes it.
class WorldTutorialMarker : public Engine::Component, public ITutorialMarker {
 public:
  std::string GetMarker() const override { return _label; }
  Engine::Ref<Engine::SceneObject> GetSceneObject() const override { return &Owner(); }
  Engine::Vector3 GetPosition() const override { return Owner().Position(); }

  bool Register(const std::string& label);  // once; whether the tutorial knows it
  void CopyTo(WorldTutorialMarker& other) const { other._label = _label; }

  void HandleCreation() override { Register(_label); }
  void HandleDestruction() override;

 private:
  std::string _label;
  bool _isRegistered = false;
  DESCRIBED(WorldTutorialMarker)
};

}  // namespace Quib
