#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

struct Component : Object {
  SceneObject& Owner() const;
  bool IsEnabled() const;
  void SetEnabled(bool isEnabled);  // handlers run inside; routines go on
  bool IsActiveAndEnabled() const;
  RoutineHandle StartRoutine(
      Routine
          routine);  // ends when the object is deactivated or the component destroyed; on an inactive object: error line, empty handle
  void StopRoutine(const RoutineHandle& handle);  // ended or empty: nothing
  void StopAllRoutines();
  void CallLater(float scaledSeconds, Callback<void()> call, float repeatEvery = 0);  // survives deactivation
  void CancelCalls();
  virtual void HandleCreation() {}
  virtual void HandleEnable() {}
  virtual void HandleSceneStart() {}
  virtual void HandleFrame() {}
  virtual void HandleLateFrame() {}
  virtual void HandleDisable() {}
  virtual void HandleDestruction() {}  // its own fields and handles can still be used
  virtual void HandleFocus(bool) {}
  virtual void HandlePause(bool) {}
  virtual void HandleQuit() {}
};

}  // namespace Engine
