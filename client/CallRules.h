#pragma once

#include <optional>

#include "client/PrioritizationQueue.h"

namespace Quib::Client {

enum class TECustomErrorType : int32_t;

// The feature that a request belongs to.
ENUM(EServiceErrorGroup, Generic = -1, Account = 0, Gacha = 1, GameItem = 2, Inventory = 3, CharacterTask = 4,
     MatchMaking = 5, Revenge = 6, Store = 7, Notifications = 8, GlobalTime = 9, PeriodicReward = 10, Vadov = 11,
     Tutorial = 12, BattleLog = 13, Content = 14, Alliance = 15, Unknown = 16, Chat = 17, BattleModes = 18, Inbox = 19,
     Leaderboard = 20, Crate = 21, RewardInfo = 22, DailyQuestsAndQuests = 23,
     PossibleDoubleClaimDailyQuestsOrQuests = 24, SoloStarCrate = 25, HomeScreenCharactersSlots = 26,
     PlayerProfile = 27, EventLeaderboard = 28, CrateInjection = 29, ZaphEvent = 30, ArenaTournaments = 31,
     AllianceRequestToJoin = 32, AllianceWars = 33, GameEnergy = 34, TuneUps = 35, BattlePass = 36,
     CharacterPromotion = 37, EnduranceTower = 38, LoginCalendar = 39, GiftGrab = 40, StatBoost = 41, Gadgets = 42,
     TeamTabs = 43, AllianceCheckIn = 44, AllianceDiscovery = 45, Missions = 46, RetryBattle = 47, TermsOfService = 48,
     GDPR = 49);

using RequestQueue = PrioritizationQueue::RequestQueue;

// How a call is sent, and what happens with its response or failure.
struct CallRules {
  // What happens if the response is lost, so that it isn't known whether the server has processed the call. The last
  // two also reload the player's items a minute later, because the server may still be processing it.
  enum LostResponseStep {
    Resend,          // retries the call
    Fail,            // notifies the caller. For calls without a Group
    FailThenReload,  // notifies the caller, then reloads the items if the call has a Group
    ReloadThenFail,  // reloads the items, then notifies the caller. For calls that pay for something or claim it: the
                     // items are also reloaded after a refusal
  };

  EServiceErrorGroup Group = EServiceErrorGroup::Unknown;  // Unknown: only the caller is notified of a failure
  RequestQueue Priority = RequestQueue::Default;
  bool ShouldApplyChanges = true;  // changes in the response go to the inventory before the caller is notified
  bool ShouldReportFirst = false;  // the player is told of a failure before the caller
  bool ShouldReportOnce = false;   // for repeated calls: the player is told of a failure once, until a response comes
  bool IsUnrestricted = false;     // doesn't wait for other calls
  LostResponseStep AfterLostResponse = Resend;
  // The error with which the server refuses a retry if the first attempt has succeeded and only its response was lost.
  // The player isn't told of it.
  std::optional<TECustomErrorType> AlreadyDoneError;
  // For a request that nothing else repeats, although the player needs the response. After a failure it is resent every
  // minute. The player and the caller are notified of the first failure only, and the caller also gets the response.
  bool ShouldRetryEachMinute = false;
  // For a call that ends a battle, or resumes an interrupted one. If it failed for good, a victory wouldn't count, or
  // the battle couldn't go on. So it is resent for a minute, however often it fails. After that the player is told of a
  // lost connection, and the game restarts; this leads back to battles in the arena and in wars.
  bool IsBattleCritical = false;
  bool IsNeededToStart = false;  // the game can't start without the response, so it waits for it rather than restart

  bool IsSentOnce() const { return AfterLostResponse != Resend; }
};

}  // namespace Quib::Client
