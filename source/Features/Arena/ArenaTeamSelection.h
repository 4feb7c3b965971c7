#pragma once

#include "source/Features/Teams/TeamSelectionContext.h"

namespace Quib {

class ArenaTournamentInfo;

struct IArenaContext {
  virtual ~IArenaContext() = default;
  virtual const std::shared_ptr<ArenaTournamentInfo>& ArenaInfo() const = 0;
};
struct SetAttackerArenaTeamSelectionContext : SetAttackerTeamSelectionContext, IArenaContext {
  std::shared_ptr<ArenaTournamentInfo> TournamentInfo;
  const std::shared_ptr<ArenaTournamentInfo>& ArenaInfo() const override { return TournamentInfo; }
  std::optional<ECharacterSelectionState> Judge(const CharacterDataInfo& character) const override;
};
struct SetDefendersArenaTeamSelectionContext : SetDefendersTeamSelectionContext, IArenaContext {
  std::shared_ptr<ArenaTournamentInfo> Tournament;
  const std::shared_ptr<ArenaTournamentInfo>& ArenaInfo() const override { return Tournament; }
  std::optional<ECharacterSelectionState> Judge(const CharacterDataInfo&) const override {
    return ECharacterSelectionState::Available;
  }
};

}  // namespace Quib
