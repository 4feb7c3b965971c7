#include "source/Features/Inbox/InboxItem.h"

#include "protocol/inbox.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Localization/PlayerText.h"
#include "source/Features/Rewards/RewardInjection.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/AssetMap.h"
#include "source/Game/Catalogue/Models/GIAsset.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// ---- Texts

static std::string NameOfPlayer() {
  const auto& player = AccountSystem::Instance().PlayerInfo;
  return player ? PlayerText::Show(EPlayerText::PlayerName, player->Name) : "";
}

static std::string NameOf(const Client::TPlayerAlliance& alliance) {
  return PlayerText::Show(EPlayerText::AllianceName, alliance.Name);
}

static std::string Format(const std::string& key, const InboxMessageLeaderboardsData& data) {
  return Localized(key, NameOfPlayer(), Localized(data.LeagueNameLocKey), data.PlayerPosition);
}
std::string InboxMessageLeaderboardsData::GetFormattedTitle() const { return Format(TitleLocKey, *this); }
std::string InboxMessageLeaderboardsData::GetFormattedBody() const { return Format(BodyLocKey, *this); }

std::string InboxMessageAllianceInviteData::GetFormattedTitle() const {
  return Localized("alliance_disco_automatic_alliance_invite_title", NameOf(*PlayerAlliance));
}
std::string InboxMessageAllianceInviteData::GetFormattedBody() const {
  return Localized(BodyLocKey, NameOfPlayer(), NameOf(*PlayerAlliance));
}

std::string InboxItem::GetFormattedTitleText() const {
  if (AllianceInviteData) return AllianceInviteData->GetFormattedTitle();
  return LeaderboardsData ? LeaderboardsData->GetFormattedTitle() : Localized(TitleTextLocKey);
}
std::string InboxItem::GetFormattedBodyText() const {
  if (AllianceInviteData) return AllianceInviteData->GetFormattedBody();
  return LeaderboardsData ? LeaderboardsData->GetFormattedBody() : Localized(BodyTextLocKey);
}

// ---- What the server has written

std::optional<EInboxMessageStatus> InboxItem::StatusOf(const Client::TInboxMessage& record) {
  using enum Client::TEInboxMessageStatus;
  switch (record.Status) {
    case UNREAD:
      return EInboxMessageStatus::Unread;
    case READ:
      return EInboxMessageStatus::Read;
    case CLAIMED:
      return EInboxMessageStatus::Claimed;
    case EXPIRED:
      return EInboxMessageStatus::Expired;
  }
  return {};
}

static std::shared_ptr<InboxMessageAllianceInviteData> InvitationIn(const Client::TInboxMessage& record) {
  if (!record.CustomData->AllianceInviteData.IsSet()) return nullptr;
  const Client::TInboxMessageAllianceInviteData& invitation = *record.CustomData->AllianceInviteData;
  auto data = std::make_shared<InboxMessageAllianceInviteData>();
  data->PlayerAlliance = std::make_shared<Client::TPlayerAlliance>(*invitation.PlayerAlliance);
  data->RecruiterName = invitation.RecruiterName;
  data->BodyLocKey = record.BodyLocKey;
  const auto state = EAllianceInviteState(int32_t(Client::TEAllianceInviteState(invitation.AllianceInviteState)));
  if (state == EAllianceInviteState::Rejected || state == EAllianceInviteState::Open) data->AllianceInviteState = state;
  return data;
}

static std::shared_ptr<InboxMessageLeaderboardsData> LeagueIn(const Client::TInboxMessage& record) {
  if (!record.CustomData->LeaderboardsData.IsSet()) return nullptr;
  const Client::TInboxMessageLeaderboardsData& leaderboards = *record.CustomData->LeaderboardsData;
  auto data = std::make_shared<InboxMessageLeaderboardsData>();
  data->TitleLocKey = record.TitleLocKey;
  data->BodyLocKey = record.BodyLocKey;
  data->LeagueNameLocKey = leaderboards.LeagueLocKey;
  data->LeaderboardId = leaderboards.LeaderboardId;
  data->PlayerPosition = leaderboards.PlayerPosition;
  return data;
}

// With the points that the prizes bring for events.
static GIItemDropEntity::List PrizesIn(const Client::TInboxMessage& record) {
  GIItemDropEntity::List prizes = GIItemDropEntity::Parse(record.ClaimablePrizes);
  for (const auto& prize : prizes) prize->IgnoreQuantityCap = true;
  const auto injection = The<RewardInjection>();
  return injection ? injection->GetUpdatedRewards(record.Id, std::move(prizes)) : prizes;
}

void InboxItem::UpdateMessage(const Client::TInboxMessage& record) {
  Id = record.Id;
  TitleTextLocKey = record.TitleLocKey;
  BodyTextLocKey = record.BodyLocKey;
  DeepLinkPath = record.DeepLink;
  Priority = record.Priority;
  ExpirationTime = record.ExpireDate;
  ArrivalTime = record.ReceiveDate;
  MessageStatus = StatusOf(record).value_or(EInboxMessageStatus::Expired);
  ClaimableItems = PrizesIn(record);
  AllianceInviteData = InvitationIn(record);
  LeaderboardsData = AllianceInviteData ? nullptr : LeagueIn(record);
  _iconId = AssetMap(record.AssetsMap)[EAssetType::Icon];
}

// ---- What the catalogue knows of it

std::string InboxItem::ImageBundlePath() const {
  const auto catalogue = The<GameItemFacade>();
  const auto asset = catalogue ? catalogue->GetGameItemById<GIAsset>(_iconId) : nullptr;
  return asset ? asset->EnginePath() : "";
}

std::shared_ptr<GICrate> InboxItem::CrateReward() const {
  const auto catalogue = The<GameItemFacade>();
  for (const auto& item : ClaimableItems) {
    if (auto crate = catalogue->GetGameItemById<GICrate>(item->ItemId)) return crate;
  }
  return nullptr;
}

}  // namespace Quib
