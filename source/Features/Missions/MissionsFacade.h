#pragma once

#include <memory>

#include "engine/core/Callback.h"
#include "engine/core/Error.h"
#include "engine/core/Type.h"

namespace Quib {

class IdleMission;

// The missions on which characters go by themselves.
class MissionsFacade : public Engine::Object {
 public:
  // Where the player has yet to be told of new places for characters.
  NESTED_ENUM(EAvailableSlotsFlags, None = 0, Scenario = 1, LevelUpScreen = 2, Slots = 4)

  Engine::Event<const std::shared_ptr<IdleMission>&> OnEvaluateReceived;
  Engine::Event<> OnNewSlotsUnlocked, OnTierUp;
  Engine::Callback<void()> OnTryShowRewardTierPopup;  // what waits until all upgrades are confirmed; none: nothing

  bool IsMissionsAvailable() const { Engine::NotBuilt("MissionsFacade::IsMissionsAvailable"); }
  void Evaluate() { Engine::NotBuilt("MissionsFacade::Evaluate"); }
  std::shared_ptr<IdleMission> GetIdleMission() const {  // null: not yet known
    Engine::NotBuilt("MissionsFacade::GetIdleMission");
  }
  bool HasNewAvailableSlots(EAvailableSlotsFlags /*flags*/) const {
    Engine::NotBuilt("MissionsFacade::HasNewAvailableSlots");
  }
  void DismissNewSlotsNotification(EAvailableSlotsFlags /*flags*/) {
    Engine::NotBuilt("MissionsFacade::DismissNewSlotsNotification");
  }
  void TryShowRewardTierPopup(float /*delay*/) { Engine::NotBuilt("MissionsFacade::TryShowRewardTierPopup"); }
  void ShowScreenExitPopupWithEmptySlot(Engine::Callback<void()> /*confirmed*/,
                                        Engine::Callback<void()> /*cancelled*/) {
    Engine::NotBuilt("MissionsFacade::ShowScreenExitPopupWithEmptySlot");
  }

 protected:
  MissionsFacade() = default;
};

}  // namespace Quib
