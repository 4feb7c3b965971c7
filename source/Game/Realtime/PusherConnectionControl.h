#pragma once

#include "engine/core/Routine.h"
#include "framework/Locator/Singleton.h"

namespace Quib {

// Connects the realtime channels anew when the game comes back.
class PusherConnectionControl : public Engine::Object, public Morvent::Singleton<PusherConnectionControl> {
 public:
  using ResetConnection = Engine::Callback<void(const std::string& channelName)>;

  Engine::Event<> OnPusherRefreshFinished;

  bool IsRefreshingPusher() const { return _isRefreshing; }
  void TryRefreshPusher() { Engine::NotBuilt("PusherConnectionControl::TryRefreshPusher"); }
  static void StopAllActions() {  // the player is told that there is no network
    Engine::Routines::Stop(Instance()._refresh);
    Instance()._isRefreshing = false;
  }
  void AddOnRefreshAction(const std::string& /*channelName*/, ResetConnection /*callback*/) {
    Engine::NotBuilt("PusherConnectionControl::AddOnRefreshAction");
  }
  void RemoveRefreshAction(const std::string& /*channelName*/, ResetConnection /*callback*/) {
    Engine::NotBuilt("PusherConnectionControl::RemoveRefreshAction");
  }

 private:
  friend Morvent::Singleton<PusherConnectionControl>;
  PusherConnectionControl() = default;

  Engine::RoutineHandle _refresh;
  bool _isRefreshing = false;
};

}  // namespace Quib
