#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Game/Services/ServerAlarm.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class ArenaTournamentInfo;
enum class ETournamentUpdateType : int32_t;

// A toast about the player's battles in a tournament. If the player was attacked, it shows that instead for some
// seconds.
class ArenaToastCardViewModel : public ViewModelOf<ArenaTournamentInfo> {
 public:
  PropertyBinding<std::string> BattleCount, Timer, BattleToastTitle;  // BattleToastTitle is a key
  PropertyBinding<bool> SearchingOpponents, BattleReady, BattleDefended, Claimable, ShowTimer;
  PropertyBinding<bool> HasUpdate;  // false: the card is hidden

  void OnShow() override;
  void OnHide() override;
  void OnToastClick();

 private:
  void OnTournamentUpdated(const std::shared_ptr<ArenaTournamentInfo>& tournament, ETournamentUpdateType kind);
  void OnBattleDefended(const std::shared_ptr<ArenaTournamentInfo>& tournament);
  Engine::Routine ShowAttack();
  void Update();
  void ShowState();
  void ShowBattles();
  void ShowClaim();

  ServerCountdown _clock{Timer};
  ServerAlarm _claimEnd{Engine::Bind<&ArenaToastCardViewModel::Update>(this)};
  Engine::RoutineHandle _attackRoutine;
  DESCRIBED(ArenaToastCardViewModel)
};

}  // namespace Quib
