#pragma once

#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Zaph/Info/ZaphStageInfoTabMembersScores.h"
#include "source/Features/Zaph/Info/ZaphToonTazoContext.h"

namespace Quib {

// The best score of a member on a stage, and the team with which it was reached.
class ZaphMemberScoreViewModel : public ViewModelOf<ZaphStageMemberScoreItemContext> {
 public:
  PropertyBinding<std::string> PlayerPosition, PlayerName, PlayerTitle, PlayerHighestScore;
  PropertyBinding<int32_t> PlayerLevel;
  PropertyBinding<bool> HasTitle, IsCurrentPlayer;
  PropertyBinding<RawImageBindingSetup> HighScoreIcon;
  PropertyBinding<std::vector<ZaphToonTazoContext>> CharacterTazos;
  PropertyBinding<std::string> TeamPower;

  void SetData(const Engine::Any& data) override;

 private:
  void ShowPlayer();
  void ShowTeam();
  DESCRIBED(ZaphMemberScoreViewModel)
};

}  // namespace Quib
