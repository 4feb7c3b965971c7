#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Object.h"

namespace Quib {

class AllianceWarsEventData;
class GICharacterAttributeData;
class WarGroupStateInfo;
class WarNodeStateInfo;
struct TotemBuffData;

// The game's side of the wars between alliances.
class AllianceWarsFacade : public Engine::Object {
 public:
  virtual std::shared_ptr<AllianceWarsEventData> GetCurrentEventData() const;  // null outside a war
  virtual int64_t GetCurrentPhaseEndTimestamp() const;                         // server time; -1: there is no end
  virtual std::shared_ptr<WarGroupStateInfo> GetWarGroupStateInfo() const;     // null outside a war
  virtual bool IsCharacterDefending(const std::string& nodeId, const std::string& characterId) const;
  virtual void SetViewingNode(WarNodeStateInfo& node, bool isViewing);  // the other members are told
  virtual void ResendLastNodeBusyState();                               // as long as the player still looks at it

  // ---- What the news change beside the war's data
  virtual void EvaluatePhaseChanged();  // asks the server for the war anew
  virtual void UpdateWarLog(bool requestNextPage);
  virtual void UpdateAssignedNode(const std::string& nodeId);  // a team has come or gone

  // Of a defender, from 0 to 1, with what the totems give him.
  static float GetCharacterCurrentPercentageHp(const GICharacterAttributeData& character,
                                               const std::vector<std::shared_ptr<TotemBuffData>>& defenseBuffs);
};

}  // namespace Quib
