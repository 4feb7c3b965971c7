#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/core/Type.h"

namespace Quib {

namespace Client {
struct TInboxMessage;
struct TPlayerAlliance;
}  // namespace Client
class GICrate;
class GIItemDropEntity;

ENUM(EInboxMessageStatus, Read = 0, Unread = 1, Claimed = 2, Expired = 3);
ENUM(EAllianceInviteState, Accepted = 0, Rejected = 1, Open = 2);

struct InboxMessageLeaderboardsData {  // how a league has ended for the player
  std::string TitleLocKey, BodyLocKey, LeagueNameLocKey, LeaderboardId;
  int32_t PlayerPosition = 0;

  std::string GetFormattedTitle() const;
  std::string GetFormattedBody() const;
};
struct InboxMessageAllianceInviteData {
  std::shared_ptr<const Client::TPlayerAlliance> PlayerAlliance;  // the alliance that invites the player
  std::string RecruiterName, BodyLocKey;
  Quib::EAllianceInviteState AllianceInviteState = Quib::EAllianceInviteState::Accepted;

  std::string GetFormattedTitle() const;
  std::string GetFormattedBody() const;
};

// A message to the player. Times are the server's, in milliseconds; texts that end in LocKey are keys.
class InboxItem : public Engine::Object {
 public:
  std::string Id, TitleTextLocKey, BodyTextLocKey, DeepLinkPath;
  int32_t Priority = 0;                         // higher comes first
  int64_t ExpirationTime = 0, ArrivalTime = 0;  // ExpirationTime 0: it never expires
  EInboxMessageStatus MessageStatus = EInboxMessageStatus::Unread;
  std::vector<std::shared_ptr<GIItemDropEntity>> ClaimableItems;
  std::shared_ptr<InboxMessageLeaderboardsData> LeaderboardsData;      // null: the message isn't about a league
  std::shared_ptr<InboxMessageAllianceInviteData> AllianceInviteData;  // null: the message is no invitation

  explicit InboxItem(const Client::TInboxMessage& record) { UpdateMessage(record); }
  void UpdateMessage(const Client::TInboxMessage& record);
  bool IsOpen() const {  // it can still be claimed or answered, and may expire
    return MessageStatus == EInboxMessageStatus::Read || MessageStatus == EInboxMessageStatus::Unread;
  }
  std::string ImageBundlePath() const;           // "": it has no picture
  std::shared_ptr<GICrate> CrateReward() const;  // null: the message holds no crate
  std::string GetFormattedTitleText() const;
  std::string GetFormattedBodyText() const;

  // Returns nothing if this version of the game doesn't know the status.
  static std::optional<EInboxMessageStatus> StatusOf(const Client::TInboxMessage& record);

 private:
  std::string _iconId;
};

// The messages that the server listed at that time.
struct InboxContainer {
  int64_t SyncTime = 0;
  std::vector<std::shared_ptr<InboxItem>> Items;
};

}  // namespace Quib
