#pragma once

#include "source/Common/Assets/FibonacciBackoff.h"
#include "source/Features/Start/ConnectionFailureManager.h"

namespace Quib {

class TermsOfServiceStep : public BaseLoadingStep {
 public:
  static constexpr int64_t TOS_VALIDITY_TIME = 63'072'000;  // how many seconds an acceptance counts: two years

 protected:
  Engine::Routine StartStep() override;

 private:
  void ApplyVersion(const std::string& version);
  bool IsAccepted() const;
  void AcceptTerms() const;

  std::string _latestTermsOfServiceVersion;
};

class LoadAccount : public BaseLoadingStep {
 protected:
  Engine::Routine StartStep() override;

 private:
  FibonacciBackoff _fibonacciBackoff;
  ConnectionFailureManager _connectionFailureManager;
  double _start = 0;  // when the last login began, in real seconds
};

}  // namespace Quib
