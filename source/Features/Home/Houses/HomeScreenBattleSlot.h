#pragma once

#include "source/Features/Home/Town/BaseHomeScreenUnlockableSlot.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class CrateInjectionFacade;

// The house of the battles for prizes. Its sign also tells which event brings other crates, and how long.
class HomeScreenBattleSlot : public BaseHomeScreenUnlockableSlot {
 public:
  PropertyBinding<std::string> CrateInjectionTitle;

  void HandleDestruction() override;

 protected:
  EPlayerItemType GetUnlockerType() const override;
  PlayerFeatureType GetFeatureType() const override;
  void OnEnterHomeScreen() override;
  void OnBeforeLeaveHomeScreen() override;
  void OnFeatureUnlocked() override;
  void UpdateNotificationBadge() override;
  void Open() override;

 private:
  void EnableCrateInjectionInfo();
  void DisableCrateInjectionInfo();
  void UpdateCrateInjectionInfo();
  void OnTimerEnded();

  Engine::Ref<CrateInjectionFacade> _crateInjectionFacade;  // while he is at home
  ServerCountdown _clock{Timer, Engine::Bind<&HomeScreenBattleSlot::OnTimerEnded>(this)};
  DESCRIBED(HomeScreenBattleSlot)
};

}  // namespace Quib
