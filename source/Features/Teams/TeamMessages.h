#pragma once

#include <memory>
#include "engine/core/Math.h"

namespace Quib {

class CharacterDataInfo;
struct CharacterSelectionInfo;

class Team;

struct AnimateReorderMessage {  // two teams of a list have changed places
  std::shared_ptr<Team> AffectedTeam, SwappedTeam;
  bool MoveUp = false;  // the first team
};
struct AssignConfirmationMessage {};           // the player has confirmed the teams that he assigned
struct ShowCharacterSelectionTooltipMessage {  // why a character can't be chosen
  std::shared_ptr<CharacterDataInfo> CharInfo;
  std::shared_ptr<CharacterSelectionInfo> SelectionInfo;
  Engine::Vector3 Position;  // of the portrait
  bool ShowTooltipExtraText = false;
};

}  // namespace Quib
