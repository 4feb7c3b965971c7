#pragma once

#include <memory>

namespace Quib {

class EnduranceTowerEventInfo;

// The context of the card that stands for all open towers.
struct EnduranceTowerCardContext {
  std::shared_ptr<Quib::EnduranceTowerEventInfo> EnduranceTowerEventInfo;  // the most important event
  bool HasMultipleEvents = false;                                          // a tap opens the list of towers
  bool operator==(const EnduranceTowerCardContext&) const = default;
};

}  // namespace Quib
