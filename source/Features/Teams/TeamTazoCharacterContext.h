#pragma once

#include <memory>

#include "engine/core/Type.h"

namespace Quib {

class CharacterDataInfo;
class GICharacterAttributeData;

// What the portrait of a team's character shows.
struct TeamTazoCharacterContext : Engine::Object {
  std::shared_ptr<CharacterDataInfo> Character;                      // none: an empty slot
  std::shared_ptr<GICharacterAttributeData> CharacterAttributeData;  // the character's level and stats in this team

  TeamTazoCharacterContext() = default;
  explicit TeamTazoCharacterContext(std::shared_ptr<CharacterDataInfo> character);
};

// A character of a ready-made team.
struct LiveOpsTeamTazoCharacterContext : TeamTazoCharacterContext {
  using TeamTazoCharacterContext::TeamTazoCharacterContext;
  bool ShowRibbon = false, IsComingSoon = false;
};

// A character of a saved team, for a stage that doesn't allow all characters.
struct RestrictedTeamTazoCharacterContext : TeamTazoCharacterContext {
  using TeamTazoCharacterContext::TeamTazoCharacterContext;
  bool IsBlockedToSelect = false;
};

// A defender, with what the player knows about the character.
struct DefenderTeamTazoCharacterContext : TeamTazoCharacterContext {
  using TeamTazoCharacterContext::TeamTazoCharacterContext;
  bool Unlocked = false, IsComingSoon = false;
  float HealthBar = 0;   // from 0 to 1
  bool IsOwner = false;  // the character is the player's
};

}  // namespace Quib
