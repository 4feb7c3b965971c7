#pragma once

#include "source/Game/Inventory/Items/PlayerItem.h"

namespace Quib {

namespace Client {
enum class TECrateContestState : int32_t;
enum class TECrateState : int32_t;
struct TPlayerContestantInformation;
struct TSharedCrate;
}  // namespace Client
class GameItemService;
class GICrate;

ENUM(ECrateState, Unknown = 0, Unassigned = 1, Assigned = 2, Opened = 3);
ENUM(ECrateContestState, Unknown = 0, NotContested = 1, BeingContested = 2, ContestWin = 3, RevengeAvailable = 4,
     Safe = 5);

// One player's side of a crate.
struct CrateContestantInfo {
  std::string PlayerBankId, PlayerBankRegionId;
  int32_t PlayerLevel = 0;  // the server sends neither this nor the name here
  std::string PlayerName;
  std::vector<std::string> Defenders;  // characters of the catalogue

  CrateContestantInfo() = default;
  explicit CrateContestantInfo(const Client::TPlayerContestantInformation& record);
};

// A crate that one player owns and another one may fight for.
class PlayerItemCrate : public PlayerItemOf<PlayerItemCrate> {
 public:
  std::vector<std::string> OwnerHistory;
  int64_t ReadyAtMillis = 0;  // server time
  ECrateState State = ECrateState::Unknown;
  ECrateContestState ContestState = ECrateContestState::Unknown;
  std::string OwnerId, ContestantId;  // accounts; "": nobody
  CrateContestantInfo OwnerInfo, ContestantInfo;

  explicit PlayerItemCrate(const Client::TSharedCrate& record);
  static std::shared_ptr<PlayerItem> Make(const Client::TSharedCrate& record, const GameItemService& catalogue);

  std::shared_ptr<GICrate> GameItem() const;
  bool IsOwn() const;                          // the player owns it
  const CrateContestantInfo& OwnSide() const;  // the player's, whether they own it or fight for it
  const CrateContestantInfo* GetInfoFromAccountId(std::string_view accountId) const;  // null: neither of the two
  const CrateContestantInfo* GetOpposingInfo(std::string_view myAccountId) const;
  std::string GetOpposingPlayerId(std::string_view myAccountId) const;
  int64_t GetTimeToOpen() const;  // milliseconds; below 0: ready

  static ECrateState Thrift2GameCrateState(Client::TECrateState state);
  static ECrateContestState Thrift2GameContestState(Client::TECrateContestState state);
};

}  // namespace Quib
