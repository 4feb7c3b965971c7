#pragma once

#include <cstdint>
#include <string>

namespace Quib {

class WarNodeStateInfo;
enum class ERoleInAlliance : int32_t;

// What a node's popup says below its teams, and which buttons it has there. Lines without a text don't show.
struct NodeCard {
  bool HasBottomArea = false, HasOfficerSection = false, HasEditButton = false, HasAttackButton = false;
  std::string Feedback, OfficerText;
  std::string RightButton, LockButton;
  std::string Status;                             // how much of it stands, or can
  std::string PointsTitle, Points, PlayerPoints;  // for who destroys it; the player's own
  bool operator==(const NodeCard&) const = default;

  // Of his alliance's node for a member of that role; of an enemy's node for anybody.
  static NodeCard Of(const WarNodeStateInfo& node, ERoleInAlliance role);

  // Who looks at a node's teams holds it for ten minutes; then he counts as gone.
  static int64_t HeldUntil(const WarNodeStateInfo& node);  // server time; 0: no other player holds it now
};

}  // namespace Quib
