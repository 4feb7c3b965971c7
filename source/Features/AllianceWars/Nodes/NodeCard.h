#pragma once

#include <cstdint>
#include <string>

namespace Quib {

class WarNodeStateInfo;
enum class ERoleInAlliance : int32_t;

// The texts and buttons below the teams in a node's popup. Lines with an empty text don't show.
struct NodeCard {
  bool HasBottomArea = false, HasOfficerSection = false, HasEditButton = false, HasAttackButton = false;
  std::string Feedback, OfficerText;
  std::string RightButton, LockButton;
  std::string Status;                             // how many defeats it can still take, or is prepared for
  std::string PointsTitle, Points, PlayerPoints;  // for destroying the node; the player's own part
  bool operator==(const NodeCard&) const = default;

  // `role`: the player's role, which matters only on the map of the player's alliance.
  static NodeCard Of(const WarNodeStateInfo& node, ERoleInAlliance role);

  // A member who opens a node's teams holds the node for ten minutes at most.
  static int64_t ReservedUntil(const WarNodeStateInfo& node);  // server time; 0: no other player holds the node
};

}  // namespace Quib
