#pragma once

#include "source/Common/Assets/IAssetLoader.h"

namespace Engine {
struct Animator;
}

namespace Quib {

class GICrate;
class MoveCrate;

// Shows a crate on a screen: its own model, or the built-in one if that can't be loaded in time.
class CrateFigure : public Engine::Component {
 public:
  void Show(const std::shared_ptr<GICrate>& crate, bool hasWonIt = false);
  void ShowModel(const Engine::Ref<Engine::SceneObject>& model, bool hasWonIt);
  void Clear();
  bool IsLoading() const { return _loading.IsRunning(); }

  Engine::Routine FlyFrom(Engine::Ref<Engine::SceneObject> place);
  void EndFlight();
  void Open();
  void Pop();  // a reward comes out
  Engine::Routine Leave();

  void HandleDisable() override;

 private:
  Engine::Routine Load(std::shared_ptr<GICrate> crate, bool hasWonIt);

  Engine::Ref<Engine::SceneObject> _model;
  Engine::Ref<Engine::Animator> _animator;  // a model may have none
  Engine::Ref<MoveCrate> _mover;            // a model may have none
  AssetHandleRef _handle;
  Engine::RoutineHandle _loading;
  DESCRIBED(CrateFigure)
};

}  // namespace Quib
