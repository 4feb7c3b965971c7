#pragma once

#include "source/Game/Services/BaseLoadingStep.h"

namespace Quib {

struct ErrorNotificationMessage;

// Runs the steps of the loading. An error before the game begins stops them, unless a restart wouldn't help and the game
// can go on without what has failed.
class LoadingManager : public Engine::Object {
 public:
  explicit LoadingManager(Engine::Owned<ILoadingStep> loadingStep);
  ~LoadingManager() override { Stop(); }
  void Start();
  void Stop();
  bool IsRunning() const { return _loading.IsRunning(); }

  Engine::Event<> OnLoadingFinished, OnLoadingError;

 private:
  Engine::Routine Load();
  static Engine::Routine ContinueWithout(ErrorNotificationMessage failure, Engine::Ref<LoadingManager> loading);
  void HandleError(const ErrorNotificationMessage& message);
  void Fail(const ErrorNotificationMessage& message);

  Engine::Owned<ILoadingStep> _loadingStep;
  Engine::RoutineHandle _loading;
};

}  // namespace Quib
