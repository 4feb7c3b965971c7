#pragma once

#include "engine/core/Any.h"
#include "engine/scene/Component.h"

namespace Quib {

// Informs the town when the player comes to the home screen and leaves it. A popup over the home screen counts as
// leaving.
class HomeScreenManager : public Engine::Component {
 public:
  static Engine::Ref<HomeScreenManager> Instance() { return _instance; }
  Engine::Event<> OnEnterHomeScreenEvent, OnBeforeLeaveHomeScreenEvent;

  void HandleCreation() override;

 private:
  void FollowState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any&);
  void Enter();
  void Leave();

  static inline Engine::Ref<HomeScreenManager> _instance;
  bool _isAtHome = false;
  DESCRIBED(HomeScreenManager)
};

}  // namespace Quib
