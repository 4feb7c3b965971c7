#include "source/Features/Arena/Log/BattleLogInfoCompetitorViewModel.h"

#include "source/Common/Util/StringUtils.h"
#include "source/Features/Arena/ArenaBattleScriptJsonParser.h"
#include "source/Features/Arena/ArenaTournamentLeaderboard.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BattleLogInfoCompetitorViewModel, InitializableViewModel, Name, Title, TeamPower, HasTitle, HasAlliance, Level,
         AllianceFlag, Team);

void BattleLogInfoCompetitorViewModel::UpdateCompetitor(const std::shared_ptr<TournamentCompetitorInfo>& competitor) {
  ClearBindings();
  if (!competitor) return;
  Name = competitor->Name;
  Level = competitor->Level;
  HasTitle = competitor->HasTitle();
  Title = competitor->Title;
  HasAlliance = competitor->HasAlliance();
  AllianceFlag = competitor->AllianceAssetIds;
}

void BattleLogInfoCompetitorViewModel::UpdateCharactersTeam(const std::vector<CharacterDto>& characters) {
  std::vector<std::shared_ptr<GICharacterAttributeData>> team;
  int64_t power = 0;
  for (const CharacterDto& fighter : characters) {
    const auto item = The<GameItemFacade>()->GetGameItemById<GICharacter>(fighter.identifier);
    if (!item) continue;  // unknown: from a newer catalogue
    const CharacterProgress progress{fighter.level, fighter.quality, fighter.evolution, fighter.ActivatedPromotionLevel,
                                     fighter.OwnedPromotionLevel};
    auto& character = team.emplace_back(std::make_shared<GICharacterAttributeData>(item, progress));
    character->ApplyAllBoosts(StatBoostDTO::ToStatBoost(fighter.statBoost), fighter.GadgetsTotalBoosts);
    power += character->Power();
  }
  TeamPower = StringUtils::ToUnitPresentationCommaOnly(power);
  Team = team;
}

void BattleLogInfoCompetitorViewModel::OnHide() {
  ClearBindings();
  InitializableViewModel::OnHide();
}

}  // namespace Quib
