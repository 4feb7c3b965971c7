#include "source/Features/Zaph/Info/ZaphMemberScoreViewModel.h"

#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Profile/PlayerProfileFacade.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ZaphMemberScoreViewModel, InitializableViewModel, PlayerPosition, PlayerName, PlayerTitle, PlayerHighestScore,
         PlayerLevel, HasTitle, IsCurrentPlayer, HighScoreIcon, CharacterTazos, TeamPower);

void ZaphMemberScoreViewModel::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  if (!_data) return;
  ShowPlayer();
  ShowTeam();
  DownloadableAssetHelper::DownloadAndFillRawImage(_data->ScoreIconUrl, this, HighScoreIcon);
}

void ZaphMemberScoreViewModel::ShowPlayer() {
  const AlliancePlayer& player = *_data->AlliancePlayer;
  PlayerPosition = std::to_string(_data->StageMemberScore.PlayerPosition);
  PlayerName = player.Name;
  PlayerLevel = player.Level;
  HasTitle = !player.TitleId.empty();
  PlayerTitle = HasTitle ? The<PlayerProfileFacade>()->GetTitleById(player.TitleId) : "";
  PlayerHighestScore = StringUtils::ToUnitPresentationCommaOnly(_data->StageMemberScore.HighestScore);
  IsCurrentPlayer = player.Id == AccountSystem::Instance().Owner();
}

void ZaphMemberScoreViewModel::ShowTeam() {
  std::vector<ZaphToonTazoContext> team;
  int32_t power = 0;
  for (const auto& fighter : _data->StageMemberScore.Team) {
    power += fighter.Power;
    auto character = The<GameItemFacade>()->GetGameItemById<GICharacter>(fighter.CharactedId);
    if (!character) continue;
    const CharacterProgress progress{fighter.Level, fighter.Quality, fighter.Evolution, fighter.Promotion};
    team.emplace_back(std::make_shared<GICharacterAttributeData>(std::move(character), progress), true, false);
  }
  TeamPower = StringUtils::ToUnitPresentationCommaOnly(power);
  CharacterTazos = std::move(team);
}

}  // namespace Quib
