#include "source/Features/Missions/IdleMissionVaultController.h"

#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/MissionsFacade.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static MissionsFacade::Mission Mission() {
  const auto missions = The<MissionsFacade>();
  return missions ? missions->GetIdleMission() : nullptr;
}

int64_t IdleMissionVaultController::Now() { return The<GlobalTimeFacade>()->ServerTime(); }

bool IdleMissionVaultController::CanCollect(int64_t serverTime) {
  const auto mission = Mission();
  return mission && mission->HasCharacterSelected() &&
         Prediction::IdleMissionPredictionService::CanCollect(mission->LastInteractionTimestamp(), serverTime);
}

int32_t IdleMissionVaultController::GetVaultState(int64_t serverTime) {
  if (!CanCollect(serverTime)) return 0;
  const double filled = GetVaultPercentage(serverTime);
  return filled >= 1 ? 4 : filled >= 0.66 ? 3 : filled >= 0.33 ? 2 : 1;
}

std::string IdleMissionVaultController::GetVaultIconState() {
  static constexpr const char* states[] = {"empty", "25per", "50per", "75per", "full"};
  return states[GetVaultState()];
}

double IdleMissionVaultController::GetVaultPercentage(int64_t serverTime) {
  const auto mission = Mission();
  if (!mission || mission->TimeVault <= 0) return 0;
  return double(serverTime - mission->LastInteractionTimestamp()) / double(mission->TimeVault);
}

int64_t IdleMissionVaultController::GetVaultRemainingTime(int64_t serverTime) {
  const auto mission = Mission();
  return mission ? mission->LastInteractionTimestamp() + mission->TimeVault - serverTime : 0;
}

bool IdleMissionVaultController::IsAboveVaultThreshold(int64_t serverTime) {
  constexpr float threshold = 0.6f;  // in single precision it lies a little above 0.6
  return GetVaultPercentage(serverTime) >= threshold;
}

}  // namespace Quib
