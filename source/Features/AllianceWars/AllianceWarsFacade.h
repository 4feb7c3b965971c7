#pragma once

#include <memory>

#include "engine/core/Object.h"

namespace Quib {

struct AllianceWarsEventData;
struct WarGroupStateInfo;

// The game's side of the wars between alliances.
class AllianceWarsFacade : public Engine::Object {
 public:
  virtual std::shared_ptr<AllianceWarsEventData> GetCurrentEventData() const;  // null outside a war
  virtual std::shared_ptr<WarGroupStateInfo> GetWarGroupStateInfo() const;     // null outside a war
  virtual bool IsExhaustingDefenders() const;                                  // who has defended may not attack
  virtual bool IsCharacterDefending(const std::string& nodeId, const std::string& characterId) const;
};

}  // namespace Quib
