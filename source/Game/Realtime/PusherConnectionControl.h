#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Error.h"
#include "framework/Locator/Singleton.h"

namespace Quib {

// Connects the realtime channels anew when the game comes back.
class PusherConnectionControl : public Engine::Object, public Morvent::Singleton<PusherConnectionControl> {
 public:
  using ResetConnection = Engine::Callback<void(const std::string& channelName)>;

  Engine::Event<> OnPusherRefreshFinished;

  bool IsRefreshingPusher() const { Engine::NotBuilt("PusherConnectionControl::IsRefreshingPusher"); }
  void TryRefreshPusher() { Engine::NotBuilt("PusherConnectionControl::TryRefreshPusher"); }
  static void StopAllActions() { Engine::NotBuilt("PusherConnectionControl::StopAllActions"); }
  void AddOnRefreshAction(const std::string& /*channelName*/, ResetConnection /*callback*/) {
    Engine::NotBuilt("PusherConnectionControl::AddOnRefreshAction");
  }
  void RemoveRefreshAction(const std::string& /*channelName*/, ResetConnection /*callback*/) {
    Engine::NotBuilt("PusherConnectionControl::RemoveRefreshAction");
  }

 private:
  friend Morvent::Singleton<PusherConnectionControl>;
  PusherConnectionControl() = default;
};

}  // namespace Quib
