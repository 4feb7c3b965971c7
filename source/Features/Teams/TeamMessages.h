#pragma once

#include <memory>

namespace Quib {

class Team;

struct AnimateReorderMessage {  // two teams of a list have changed places
  std::shared_ptr<Team> AffectedTeam, SwappedTeam;
  bool MoveUp = false;  // the first one
};
struct AssignConfirmationMessage {};  // the player has confirmed the teams that he assigned

}  // namespace Quib
