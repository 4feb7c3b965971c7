#pragma once

#include <map>
#include <string>

#include "framework/Locator/Singleton.h"
#include "source/Common/Assets/FibonacciBackoff.h"

namespace Quib {

struct ErrorNotificationMessage;

// Remembers for which failures the game was restarted. Survives those restarts.
class FailedStarts : public Morvent::Singleton<FailedStarts> {
 public:
  static std::string NameOf(const ErrorNotificationMessage& failure);  // "" if it belongs to no feature

  void Add(const std::string& failure);  // `failure` is its name; called when the game restarts
  void HandleLoaded();
  // The pause before the next start. It grows with each restart, however fast the player taps, so that a server that is
  // down gets fewer requests. It is reset once the game has run for a while.
  int32_t SecondsToWait() const;

  // Called when a failure occurs. Returns true if another restart would end in the same failure, so that the player
  // goes on without the feature. A failure that comes back soon after its restart is remembered until it hasn't
  // occurred for a long time.
  bool IsRestartUseless(const std::string& failure);
  // While an object of this type exists, IsRestartUseless returns true for every failure.
  struct RestartsUseless {
    RestartsUseless() { ++Instance()._uselessScopes; }
    RestartsUseless(const RestartsUseless&) = delete;
    RestartsUseless& operator=(const RestartsUseless&) = delete;
    ~RestartsUseless() { --Instance()._uselessScopes; }
  };

 private:
  friend Singleton;
  FailedStarts() { _pause.SetMaximumWaitingTime(60); }

  std::map<std::string, double> _rememberedUntil;  // by a failure's name; all times are real seconds
  FibonacciBackoff _pause;
  double _lastAt = 0;    // the last restart
  double _loadedAt = 0;  // when the game had loaded; 0: not since that restart
  int32_t _uselessScopes = 0;
};

}  // namespace Quib
