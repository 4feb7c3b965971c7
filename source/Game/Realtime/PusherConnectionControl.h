#pragma once

#include "engine/core/Any.h"
#include "engine/core/Routine.h"
#include "framework/Locator/Singleton.h"

namespace Quib {

struct ConnectionEstablished;

// Renews the connection and all channels when the game comes back from the background, and after each lost connection.
class PusherConnectionControl : public Engine::Object, public Morvent::Singleton<PusherConnectionControl> {
 public:
  using ResetConnection = Engine::Callback<void(const std::string& channelName)>;

  ~PusherConnectionControl() override;

  Engine::Event<> OnPusherRefreshFinished;

  bool IsRefreshingPusher() const { return _isRefreshing; }
  void TryRefreshPusher();       // if a refresh is running, another one follows
  static void StopAllActions();  // called when there is no network, or the game is reset
  // The callback is called in each refresh, to subscribe to the channel again. The same one is added only once.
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
