#pragma once

#include <memory>

namespace Quib {

class EnduranceTowerEventInfo;

// For the one card that stands for all towers.
struct EnduranceTowerCardContext {
  std::shared_ptr<Quib::EnduranceTowerEventInfo> EnduranceTowerEventInfo;  // that matters most
  bool HasMultipleEvents = false;                                          // a tap lists them
  bool operator==(const EnduranceTowerCardContext&) const = default;
};

}  // namespace Quib
