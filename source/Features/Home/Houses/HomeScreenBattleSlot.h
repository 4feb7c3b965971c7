#pragma once

#include "source/Features/Home/Town/BaseHomeScreenUnlockableSlot.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

class CrateInjectionFacade;

// The house of the prize battles. Its sign also shows the event that changes the contents of crates, and its time.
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

  Engine::Ref<CrateInjectionFacade> _crateInjectionFacade;  // null while the player isn't on the home screen
  ServerCountdown _clock{Timer, Engine::Bind<&HomeScreenBattleSlot::OnTimerEnded>(this)};
  DESCRIBED(HomeScreenBattleSlot)
};

}  // namespace Quib
