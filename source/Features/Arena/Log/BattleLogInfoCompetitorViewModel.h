#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"

namespace Quib {

class TournamentCompetitorInfo;
struct CharacterDto;

// One of the two players of a recorded battle, with the team.
class BattleLogInfoCompetitorViewModel : public InitializableViewModel {
 public:
  PropertyBinding<std::string> Name, Title, TeamPower;
  PropertyBinding<bool> HasTitle, HasAlliance;
  PropertyBinding<int32_t> Level;
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> AllianceFlag;
  PropertyBinding<std::vector<std::shared_ptr<GICharacterAttributeData>>> Team;

  void UpdateCompetitor(const std::shared_ptr<TournamentCompetitorInfo>& competitor);  // null if unknown
  void UpdateCharactersTeam(const std::vector<CharacterDto>& characters);
  void OnHide() override;
  DESCRIBED(BattleLogInfoCompetitorViewModel)
};

}  // namespace Quib
