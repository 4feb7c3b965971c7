#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace Quib {

class EventLeaderboardInfo;
class PlayerItemStore;
enum class EStoreIdentifier : int32_t;

// The ways to the screens of other features: chooses there what they are to show and opens them.
struct UIStateResolver {
  static void GoToBankManager();
  static void GoToStore(EStoreIdentifier identifier);
  static void GoToStore(const std::shared_ptr<PlayerItemStore>& store);  // the alliance war's has a screen of its own
  static void GoToEventLeaderboard(const std::shared_ptr<EventLeaderboardInfo>& leaderboard);
  static void GotoGacha(const std::string& gachaTag);           // "": the premium one
  static void GoToStageRelatedAct(const std::string& stageId);  // chooses it only
  static void GoToTournamentHub();
  static void GoToGiftGrab();
  static void GoToAllianceWarsHomeSlot();                    // home, with its place in the middle
  static void GoToAllianceWars(int64_t remainingPhaseTime);  // in seconds; or tells why he can't go there
};

}  // namespace Quib
