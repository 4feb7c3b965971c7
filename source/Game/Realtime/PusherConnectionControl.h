#pragma once

#include "engine/core/Any.h"
#include "engine/core/Routine.h"
#include "framework/Locator/Singleton.h"

namespace Quib {

struct ConnectionEstablished;

// Connects the realtime channels anew when the game comes back, and after each break of the line.
class PusherConnectionControl : public Engine::Object, public Morvent::Singleton<PusherConnectionControl> {
 public:
  using ResetConnection = Engine::Callback<void(const std::string& channelName)>;

  ~PusherConnectionControl() override;

  Engine::Event<> OnPusherRefreshFinished;

  bool IsRefreshingPusher() const { return _isRefreshing; }
  void TryRefreshPusher();       // during a refresh: another one follows
  static void StopAllActions();  // while the player is told that there is no network
  // Called in each refresh, to subscribe the channel again. One of each operation for a channel.
  void AddOnRefreshAction(const std::string& channelName, ResetConnection callback);
  void RemoveRefreshAction(const std::string& channelName, const ResetConnection& callback);

 private:
  friend Morvent::Singleton<PusherConnectionControl>;
  PusherConnectionControl();

  void HandleStarted();
  void HandleLogin(const ConnectionEstablished&);
  void OnApplicationResumed();
  void WaitForNetwork();
  Engine::Routine RefreshOnceConnected();
  void RefreshAllPusherChannels();
  Engine::Routine ResetConnectionCR();
  void OnReconnect();

  Engine::OrderedMap<std::string, std::vector<ResetConnection>> _resetCallbacks;
  Engine::RoutineHandle _refresh, _waitForNetwork;
  bool _isRefreshing = false, _isOwedAnother = false;
};

}  // namespace Quib
