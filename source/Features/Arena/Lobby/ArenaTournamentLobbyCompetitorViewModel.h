#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Features/Arena/ArenaTournamentContexts.h"

namespace Quib {

// A row in the ranking of a pool.
class ArenaTournamentLobbyCompetitorViewModel : public ViewModelOf<TournamentLobbyCompetitorContext> {
 public:
  NESTED_ENUM(ECompetitorRank, Gold = 0, Silver = 1, Bronze = 2, Other = 3);

  PropertyBinding<std::string> Name, Title, TotalScore, BattlesDetail;
  PropertyBinding<int32_t> Level, Rank;
  PropertyBinding<ECompetitorRank> RankType;
  PropertyBinding<bool> IsCurrentPlayer, HasTitle, HasScore, HasAlliance;
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> AllianceFlag;
  PropertyBinding<float> PreferredWidth, PreferredHeight;

  void OnShow() override;
  bool IsHighlighted() const { return _data && _data->IsCurrentPlayer; }

  // ---- Commands
  void OnPlayerNameClick();
  void OnAllianceNameClick();

 private:
  static ECompetitorRank GetCompetitorRank(int32_t rank);

  float _playerPreferredWidth = 0, _playerPreferredHeight = 0, _opponentPreferredWidth = 0,
        _opponentPreferredHeight = 0;
  DESCRIBED(ArenaTournamentLobbyCompetitorViewModel)
};

}  // namespace Quib
