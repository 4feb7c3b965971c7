#pragma once

#include <memory>
#include <string>

#include "engine/ui/Controls.h"
#include "source/Common/Components/Unused/GraphicClickListener.h"

namespace Quib {

ENUM(BackgroundClickBehaviourType, ChangeState = 0, DisableLayer = 1, CallMethod = 2);

// What a touch beside a popup does.
struct BackgroundClickBehaviourAction {
  BackgroundClickBehaviourType _type = BackgroundClickBehaviourType::ChangeState;
  int32_t _disableLayer = 0;
  std::string _changeState;  // "": nothing happens
  Engine::AuthoredEvent<> _callEvent;
  void Execute() const;
  RECORD(BackgroundClickBehaviourAction)
};

// Covers the whole screen with its own canvas, whatever its place in the scene.
class BackgroundClickBehaviourListener : public GraphicClickListener {
 public:
  void SetSortingOrder(int32_t order);
  void HandleCreation() override;
  void HandleSceneStart() override;

 private:
  void FillCanvas();

  int32_t _sortingOrder = 0;
  Engine::Ref<Engine::Canvas> _canvasComponent;  // from the start on
  DESCRIBED(BackgroundClickBehaviourListener)
};

// On a popup: shortly after it shows, a touch beside it acts. Not while a tutorial guides the player.
class BackgroundClickBehaviour : public Engine::Component {
 public:
  float DelaySecondsToActivate = 0.5f;

  void HandleEnable() override;
  void HandleDisable() override;

 private:
  Engine::Routine ActivateOverlay();
  void CreateOverlay();
  void ExecuteAction(const Engine::PointerEvent& event);

  std::shared_ptr<BackgroundClickBehaviourAction> _action;  // null: touches are only caught
  int32_t _sortingOrder = -1;
  bool _callExecuteActionAtEndOfFrame = true;
  float _delayTime = 0;
  Engine::Ref<Engine::SceneObject> _overlayObject;
  DESCRIBED(BackgroundClickBehaviour)
};

}  // namespace Quib
