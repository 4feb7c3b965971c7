#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace Quib {

class EventLeaderboardInfo;
class PlayerItemStore;
enum class EStoreIdentifier : int32_t;

// Opens screens of other features, with what they are to show already selected.
struct UIStateResolver {
  static void GoToBankManager();
  static void GoToStore(EStoreIdentifier identifier);
  // The store of the alliance wars has a screen of its own.
  static void GoToStore(const std::shared_ptr<PlayerItemStore>& store);
  static void GoToEventLeaderboard(const std::shared_ptr<EventLeaderboardInfo>& leaderboard);
  static void GotoGacha(const std::string& gachaTag);           // empty: the premium wheel
  static void GoToStageRelatedAct(const std::string& stageId);  // selects the act without opening a screen
  static void GoToTournamentHub();
  static void GoToGiftGrab();
  static void GoToAllianceWarsHomeSlot();  // opens the home screen and moves the camera to the wars' tower
  // `remainingPhaseTime` is in seconds. If the player can't enter, a message says why, once the war's status is known.
  static void GoToAllianceWars(int64_t remainingPhaseTime);
};

}  // namespace Quib
