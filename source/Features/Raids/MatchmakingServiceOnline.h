#pragma once

#include "source/Common/Errors/ServiceErrorLauncher.h"
#include "source/Features/BattleModes/BattleServiceBase.h"

namespace Quib {

namespace Client {
struct TRevengeInfoResponse;
}
class GIItemDropEntity;
class MatchmakingEntry;
class PlayerItemCrate;

// Players whose crates may be raided.
struct MatchmakingSearchResult {
  std::vector<std::shared_ptr<MatchmakingEntry>> EntryList;
  int64_t Expiration = 0;            // server time in milliseconds; until then they need not be searched anew
  int32_t RefreseshesRemaining = 0;  // how often the player has had others searched
};

struct EndRaidResult {
  std::shared_ptr<PlayerItemCrate> Crate;  // that the player has won; none: he hasn't
  std::vector<std::shared_ptr<GIItemDropEntity>> ItemDrops;
  int32_t Trophies = 0;  // below 0: lost
  bool AtRewardLimit = false;
  int64_t NextRewardReset = 0;  // server time in milliseconds
};

// Other players whose crates may be raided, and the raids on them. A revenge is a raid on who has taken the player's own.
class MatchmakingServiceOnline : public BattleServiceBase {
 public:
  using Ids = std::vector<std::string>;
  using Found = Engine::Callback<void(const std::shared_ptr<MatchmakingSearchResult>& result)>;
  using Started = Engine::Callback<void(const Client::TBattleParameters& parameters)>;
  using Ended = Engine::Callback<void(const EndRaidResult& result)>;
  using Known = Engine::Callback<void(const Client::TRevengeInfoResponse& opponent)>;

  explicit MatchmakingServiceOnline(ClientServices& parent);
  void Initialize() override;

  void SearchMatch(Found found);     // no result: it has failed, and the player knows
  void RefreshMatches(Found found);  // other opponents
  void GetRevengeInfo(const std::string& sharedCrateId, Known known, FailureListener failed);

  // Whoever begins or ends a battle tells the player of its failure, or has it told.
  void StartPlayerRaid(const MatchmakingEntry& target, Ids attackers, Started started, FailureListener failed);
  void StartRevenge(const MatchmakingEntry& target, Ids attackers, Started started, FailureListener failed);
  void EndPlayerRaid(const std::string& sharedCrateId, EndedBattle battle, bool hasWon, Ended ended,
                     FailureListener failed);
  bool IsInRaid() const { return _isInRaid; }
  void TellFailure(const Client::ErrorResponse& error) { _errors.NotifyError(error); }

  void PauseErrorNotification() { _errors.PauseErrorNotifications(); }
  void ResumeErrorNotification() { _errors.ResumeErrorNotifications(); }

 private:
  template <class TCall>
  void Search(const CallRules& rules, Found found, FailureListener failed);
  FailureListener TellsFailedSearch(Found found);
  template <class TCall, class Record>
  void Start(Record record, Ids attackers, const char* kind, Started started, FailureListener failed);
  void ForgetRaid();

  ServiceErrorLauncher _errors;
  bool _isInRaid = false;
};

}  // namespace Quib
