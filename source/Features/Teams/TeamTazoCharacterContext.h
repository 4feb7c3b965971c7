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
  std::shared_ptr<CharacterDataInfo> Character;                      // none: an empty place
  std::shared_ptr<GICharacterAttributeData> CharacterAttributeData;  // how far the character has come

  TeamTazoCharacterContext() = default;
  explicit TeamTazoCharacterContext(std::shared_ptr<CharacterDataInfo> character);
};

// In a ready-made team.
struct LiveOpsTeamTazoCharacterContext : TeamTazoCharacterContext {
  using TeamTazoCharacterContext::TeamTazoCharacterContext;
  bool ShowRibbon = false, IsComingSoon = false;
};

// In a saved team that shall fight where not everybody may.
struct RestrictedTeamTazoCharacterContext : TeamTazoCharacterContext {
  using TeamTazoCharacterContext::TeamTazoCharacterContext;
  bool IsBlockedToSelect = false;
};

// Among the defenders of a war's node.
struct AllianceWarsTeamTazoCharacterContext : TeamTazoCharacterContext {
  using TeamTazoCharacterContext::TeamTazoCharacterContext;
  EAllianceWarsNodeTeamViewState ViewState{};
  std::vector<std::shared_ptr<TotemBuffData>> DefenseBuffs;
  bool IsOwner = false;  // the character is the player's
};

}  // namespace Quib
