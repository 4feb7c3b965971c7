#pragma once

#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

namespace Quib {

// Starts the game, at first and after each reset: the connection to the server, the services that everything needs,
// then the loading.
class QuibApplicationInitializer : public Engine::Component {
 public:
  void HandleSceneStart() override;

 private:
  Engine::Routine Start();
  void SetupServer();
  void RegisterServices();
  void ApplySettings();
  DESCRIBED(QuibApplicationInitializer)
};

}  // namespace Quib
