#pragma once

#include "engine/scene/Component.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Scenes/QuibStateManager.h"

namespace Quib {

// Initialises a scene, and sends a TMessage when it is ready.
template <class TMessage>
class SceneInitializationBase : public Engine::Component {
 public:
  void HandleCreation() override {
    Glidan::ServiceFactory::Instance().Resolve<QuibSceneManager>();  // created here, to listen from now on
    Glidan::ServiceFactory::Instance().Resolve<QuibStateManager>();
    Initialize(Engine::Bind(this, [this] { Morvent::MessageRouter::RaiseMessage(CreateMessageFinishMessage()); }));
  }

 protected:
  virtual void Initialize(Engine::Callback<void()> onInitCompleted) = 0;
  virtual TMessage CreateMessageFinishMessage() = 0;
};

}  // namespace Quib
