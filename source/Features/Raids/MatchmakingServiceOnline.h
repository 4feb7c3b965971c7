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
  int64_t Expiration = 0;            // server time in milliseconds; until then the result can be used again
  int32_t RefreseshesRemaining = 0;  // how often the player has looked for other opponents
};

struct EndRaidResult {
  std::shared_ptr<PlayerItemCrate> Crate;  // the crate that the player has won; none: no crate
  std::vector<std::shared_ptr<GIItemDropEntity>> ItemDrops;
  int32_t Trophies = 0;  // below 0: lost
  bool AtRewardLimit = false;
  int64_t NextRewardReset = 0;  // server time in milliseconds
};

// Other players whose crates may be raided, and the raids on them. A revenge is a raid on the player who has taken a
// crate.
class MatchmakingServiceOnline : public BattleServiceBase {
 public:
  using Ids = std::vector<std::string>;
  using Found = Engine::Callback<void(const std::shared_ptr<MatchmakingSearchResult>& result)>;
  using Started = Engine::Callback<void(const Client::TBattleParameters& parameters)>;
  using Ended = Engine::Callback<void(const EndRaidResult& result)>;
  using ResultCallback = Engine::Callback<void(const Client::TRevengeInfoResponse& opponent)>;

  explicit MatchmakingServiceOnline(ClientServices& parent);
  void Initialize() override { Status = EStatus::Ready; }
  void AfterInitialize() override;

  void SearchMatch(Found found);     // null: the search has failed, and the player has seen an error
  void RefreshMatches(Found found);  // other opponents
  void GetRevengeInfo(const std::string& sharedCrateId, ResultCallback callback, FailureListener failed);

  // If one of these fails, the player doesn't see it yet: the caller has to show the error.
  void StartPlayerRaid(const MatchmakingEntry& target, Ids attackers, Started started, FailureListener failed);
  void StartRevenge(const MatchmakingEntry& target, Ids attackers, Started started, FailureListener failed);
  void EndPlayerRaid(const std::string& sharedCrateId, EndedBattle battle, bool hasWon, Ended ended,
                     FailureListener failed);
  bool IsInRaid() const;
  void ReportFailure(const Client::ErrorResponse& error) { _errors.NotifyError(error); }

  void PauseErrorNotification() override { _errors.PauseErrorNotifications(); }
  void ResumeErrorNotification() override { _errors.ResumeErrorNotifications(); }

 private:
  template <class TCall>
  void Search(const CallRules& rules, Found found, FailureListener failed);
  FailureListener MakeSearchFailure(Found found);
  template <class TCall, class Record>
  void Start(Record record, Ids attackers, const char* kind, Started started, FailureListener failed);
  void ForgetRaid();

  ServiceErrorLauncher _errors;
};

}  // namespace Quib
