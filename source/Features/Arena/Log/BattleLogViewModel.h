#pragma once

#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Arena/Log/ArenaBattleLogItemContext.h"
#include "source/Features/Arena/TournamentArt.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

enum class ETournamentUpdateType : int32_t;

namespace Arena {

// The player's battles in a tournament, as attacker and as defender.
class BattleLogViewModel : public ViewModelOf<ArenaTournamentInfo> {
 public:
  PropertyBinding<std::string> TitleLocKey, Timer, TimerLabel;
  PropertyBinding<bool> ShowTimerDuration, IsSpecialEvent, IsLoadingAsset;
  PropertyBinding<Engine::Color> RibbonColor;
  PropertyBinding<std::vector<ArenaBattleLogItemContext>> AttackedBattles, DefendedBattles;
  PropertyBinding<RawImageBindingSetup> PointsImagePath;

  void OnShow() override;
  void OnHide() override;

 private:
  void OnTournamentUpdated(const std::shared_ptr<ArenaTournamentInfo>& tournament, ETournamentUpdateType kind);
  void UpdateView();
  void UpdateAttacksAndDefenses();

  TournamentArt _art;
  ServerCountdown _clock{Timer};
  DESCRIBED(BattleLogViewModel)
};

}  // namespace Arena
}  // namespace Quib
