#pragma once

#include <memory>
#include <vector>

#include "engine/core/Type.h"

namespace Quib {

class CharacterDataInfo;
class GICharacterAttributeData;
enum class EAllianceWarsNodeTeamViewState : int32_t;
struct TotemBuffData;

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

// A defender of a war node.
struct AllianceWarsTeamTazoCharacterContext : TeamTazoCharacterContext {
  using TeamTazoCharacterContext::TeamTazoCharacterContext;
  EAllianceWarsNodeTeamViewState ViewState{};
  std::vector<std::shared_ptr<TotemBuffData>> DefenseBuffs;
  bool IsOwner = false;  // the character is the player's
};

}  // namespace Quib
