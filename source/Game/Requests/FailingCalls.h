#pragma once

#include <map>
#include <string>

#include "framework/Locator/Singleton.h"

namespace Quib {

// The calls that the server has last answered with an error of its own. It may answer all others: then one of its
// services is down.
class FailingCalls : public Morvent::Singleton<FailingCalls> {
 public:
  void HandleAnswer(const std::string& path, bool isError);
  void HandleNewStart() { ++_start; }
  // Neither further attempts nor a new start have helped.
  bool IsHopeless(const std::string& path) const;

 private:
  friend Singleton;
  FailingCalls() = default;

  struct Failures {                // in a row
    int32_t Start = 0, Count = 0;  // of the latest start
    bool WereEarlier = false;      // also before that start
    double LastAt = 0;             // real seconds
  };
  std::map<std::string, Failures> _failures;  // by path
  int32_t _start = 0;
};

}  // namespace Quib
