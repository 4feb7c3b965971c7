#include "source/Features/Arena/Info/ArenaInfoTabTournamentRules.h"

#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"

namespace Quib {

DESCRIBE(ArenaInfoTabTournamentRules, ArenaInfoTab, DescriptionLocKey, TopDescriptionLocKey, BottomDescriptionLocKey,
         MaxPlayerCount, ScoringRules, PointsImagePath);

void ArenaInfoTabTournamentRules::ShowTournament(const std::shared_ptr<ArenaTournamentInfo>& tournament) {
  MaxPlayerCount = Localized("arena_info_max_players", tournament->PoolSize);
  DescriptionLocKey = tournament->DescriptionLocKey();
  TopDescriptionLocKey = tournament->TopDescriptionLocKey();
  BottomDescriptionLocKey = tournament->BottomDescriptionLocKey();
  auto rules = tournament->ScoringRules;
  std::erase(rules, nullptr);  // rules that this client doesn't know
  ScoringRules = rules;
  DownloadableAssetHelper::DownloadAndFillRawImage(tournament->ScorePointsIconUrl, this, PointsImagePath);
}

void ArenaInfoTabTournamentRules::OnDismiss() {
  TopDescriptionLocKey = BottomDescriptionLocKey = "";
  ScoringRules.Clear();
  DownloadableAssetHelper::DownloadAndFillRawImage("", this, PointsImagePath);
}

}  // namespace Quib
