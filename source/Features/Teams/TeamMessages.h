#pragma once

#include <memory>
#include "engine/core/Math.h"

namespace Quib {

class CharacterDataInfo;
struct CharacterSelectionInfo;

class Team;

struct AnimateReorderMessage {  // two teams of a list are changing places
  std::shared_ptr<Team> AffectedTeam, SwappedTeam;
  bool MoveUp = false;  // the direction in which AffectedTeam moves
};
struct AssignConfirmationMessage {};           // the player has confirmed a team with empty slots
struct RestrictionTextShownMessage {};         // a rule's line has its place; tutorials may wait for it
struct ShowCharacterSelectionTooltipMessage {  // the player has tapped a character who can't be chosen
  std::shared_ptr<CharacterDataInfo> CharInfo;
  std::shared_ptr<CharacterSelectionInfo> SelectionInfo;
  Engine::Vector3 Position;  // of the portrait
  bool ShowTooltipExtraText = false;
};

}  // namespace Quib
