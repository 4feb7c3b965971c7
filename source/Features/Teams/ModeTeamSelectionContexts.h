#pragma once

#include "source/Features/Teams/TeamSelectionContext.h"

namespace Quib {

class AllianceWarsTotemInfo;
class ArenaTournamentInfo;
class EnduranceTowerStageInfo;
class ZaphEventStageInfo;
class WarNodeConfig;

// ---- Tournaments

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

// ---- Alliance wars

struct AllianceWarsSetAttackerContext : SetAttackerTeamSelectionContext {
  std::shared_ptr<AllianceWarsTotemInfo> TotemInfo;
  std::vector<std::pair<std::string, int32_t>> CharactersIdAndLostHp;
  std::optional<ECharacterSelectionState> Judge(const CharacterDataInfo& character) const override;
};
struct AllianceWarsSetDefendersContext : SetDefendersTeamSelectionContext {
  std::shared_ptr<AllianceWarsTotemInfo> TotemInfo;
  std::shared_ptr<WarNodeConfig> NodeConfig;
  bool IsEditingTeam = false;  // the player changes a node's existing team, which is in `TeamToLoad`
  std::optional<ECharacterSelectionState> Judge(const CharacterDataInfo& character) const override;
};

// ---- Events

struct EnduranceTowerSetAttackersContext : SetAttackerTeamSelectionContext {
  std::shared_ptr<EnduranceTowerStageInfo> StageData;
  bool OpenHealPopupAutomatically = false;
};
struct ZaphSetAttackerContext : SetAttackerTeamSelectionContext {
  static constexpr int32_t TRENDING_TOONS_SORT_LIMIT = 6;  // how many of TrendingToons are listed before all others

  std::shared_ptr<ZaphEventStageInfo> StageData;
  std::vector<std::string> TrendingToons;  // ids of the characters that most players choose
  std::string TotemPath;
};

}  // namespace Quib
