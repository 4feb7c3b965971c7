#pragma once

#include "source/Features/AllianceWars/Models/EAllianceWarsPhase.h"
#include "source/Features/Home/Town/BaseHomeScreenSlot.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

namespace Client {
struct ErrorResponse;
}
class AllianceWarsEventData;
class AllianceWarsFacade;
struct EnergyCacheReadyMessage;

ENUM(EWarInvasionStatus, Idle = 0, Losing = 1, Tie = 2, Winning = 3);

// The tower of the alliance wars. It shows the phase of the war and, during the invasion, who is winning.
class HomeScreenAllianceWarsSlot : public BaseHomeScreenSlot {
 public:
  PropertyBinding<std::string> PhaseLabel, InvasionScoreLabel, InvasionEnergyLabel;
  PropertyBinding<bool> HasOngoingEvent, IsInvasionPhase, IsParticipatingInWarEvent;
  PropertyBinding<EWarInvasionStatus> WarStatus;

  void OnSceneStart() override;
  bool IsUnlocked() override;

  static EWarInvasionStatus GetInvasionStatus(int32_t playerWins, int32_t enemyWins);

 protected:
  void OnEnterHomeScreen() override;
  void OnBeforeLeaveHomeScreen() override;
  void Open() override;

 private:
  using Event = std::shared_ptr<AllianceWarsEventData>;

  void OnFeatureUnlocked();
  void OnGetWarDataSuccess(const Event& war);
  void OnGetWarDataError(const Client::ErrorResponse*);
  void OnPhaseChanged(const Event& war, EAllianceWarsPhase phase);
  void OnEvaluated();

  void UpdatePhaseLabel(EAllianceWarsPhase phase);
  void ResetTimer();
  void OnTimerEnded();
  void UpdateInvasionPhase(const Event& war);
  void UpdateScore();
  void HandleEnergies(const EnergyCacheReadyMessage&) { UpdateScore(); }  // the war may be known before the energies
  void UpdateWarEnergy(const std::string& energyId);

  Engine::Ref<AllianceWarsFacade> _allianceWarsFacade;
  ServerCountdown _clock{Timer, Engine::Bind<&HomeScreenAllianceWarsSlot::OnTimerEnded>(this)};
  DESCRIBED(HomeScreenAllianceWarsSlot)
};

}  // namespace Quib
