#pragma once

#include <map>
#include <string>

#include "framework/Locator/Singleton.h"
#include "source/Common/Assets/FibonacciBackoff.h"

namespace Quib {

struct ErrorNotificationMessage;

// The failures for which the game has begun anew, kept while it does.
class FailedStarts : public Morvent::Singleton<FailedStarts> {
 public:
  static std::string NameOf(const ErrorNotificationMessage& failure);  // "": it belongs to no feature

  void Add(const std::string& failure);  // by its name; the game begins anew
  void HandleLoaded();
  // Before the next start. However fast the player taps, a server that is down is asked more and more seldom, until the
  // game has run for a while.
  int32_t SecondsToWait() const;

  // Asked when the failure comes. True: another start would lead to the same place, so the player goes on without that
  // feature. What comes again soon after its new start is remembered until it has stayed away for an hour.
  bool HaveNotHelped(const std::string& failure);
  // While one lives, that holds for each failure.
  struct InVain {
    InVain() { ++Instance()._inVain; }
    InVain(const InVain&) = delete;
    InVain& operator=(const InVain&) = delete;
    ~InVain() { --Instance()._inVain; }
  };

 private:
  friend Singleton;
  FailedStarts() { _pause.SetMaximumWaitingTime(60); }

  std::map<std::string, double> _rememberedUntil;  // by a failure's name; all times are real seconds
  FibonacciBackoff _pause;
  double _lastAt = 0, _loadedAt = 0;  // 0: not since the last failure
  int32_t _inVain = 0;
};

}  // namespace Quib
