#pragma once

#include <memory>

#include "engine/core/Object.h"

namespace Quib {

class AllianceWarsEventData;
class WarGroupStateInfo;

// The game's side of the wars between alliances.
class AllianceWarsFacade : public Engine::Object {
 public:
  virtual std::shared_ptr<AllianceWarsEventData> GetCurrentEventData() const;  // null outside a war
  virtual int64_t GetCurrentPhaseEndTimestamp() const;                         // server time; -1: there is no end
  virtual std::shared_ptr<WarGroupStateInfo> GetWarGroupStateInfo() const;     // null outside a war
  virtual bool IsExhaustingDefenders() const;                                  // who has defended may not attack
  virtual bool IsCharacterDefending(const std::string& nodeId, const std::string& characterId) const;
};

}  // namespace Quib
