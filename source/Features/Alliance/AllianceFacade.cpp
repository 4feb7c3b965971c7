// The player's membership in an alliance.

#include "source/Features/Alliance/AllianceFacade.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "protocol/player_alliances.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/Alliance/AllianceServiceOnline.h"
#include "source/Features/Alliance/ChatFacade.h"
#include "source/Features/Alliance/ChatServiceOnline.h"
#include "source/Features/Alliance/ShowAllianceJoinedStateQueueCommand.h"
#include "source/Features/Inbox/InboxItem.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/Profile/PlayerProfileFacade.h"
#include "source/Features/Profile/ProfileMessages.h"
#include "source/Features/Store/StoreLinkFacade.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIAlliance.h"
#include "source/Game/Catalogue/Models/GIQuantifiedGameItemReference.h"
#include "source/Game/Catalogue/Models/GIRecipes.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/MissingItems.h"
#include "source/Game/Inventory/RecipeChecker.h"
#include "source/Game/Queue/ChangeStateQueueCommand.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ActionScheduler.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using Morvent::MessageRouter;
using Morvent::UIManager;

static const InitializeInventoryFacade::Entry<AllianceFacade> _entry(23);

AllianceFacade::AllianceFacade(Engine::Ref<AllianceServiceOnline> allianceService,
                               Engine::Ref<QueueService> queueService, Engine::Ref<GameItemFacade> gameItemFacade,
                               Engine::Ref<InventoryFacade> inventoryFacade,
                               Engine::Ref<StoreLinkFacade> storeLinkFacade,
                               Engine::Ref<ActionScheduler> actionScheduler,
                               Engine::Ref<LiveOpsEventFacade> liveOpsEventFacade, Engine::Ref<ChatFacade> chatFacade,
                               Engine::Ref<PlayerProfileFacade> playerProfileFacade)
    : _allianceService(std::move(allianceService)),
      _queueService(std::move(queueService)),
      _gameItemFacade(std::move(gameItemFacade)),
      _inventoryFacade(std::move(inventoryFacade)),
      _storeLinkFacade(std::move(storeLinkFacade)),
      _actionScheduler(std::move(actionScheduler)),
      _liveOpsEventFacade(std::move(liveOpsEventFacade)),
      _chatFacade(std::move(chatFacade)),
      _playerProfileFacade(std::move(playerProfileFacade)) {
  const auto record = _inventoryFacade->GetFirstOrDefaultItemByType(EPlayerItemType::Alliance);
  if (record) _known.AllianceId = record->ClientData;  // other features load their data themselves when the game starts
  The<InventoryService>()->ShouldKeepAlliance = Engine::Bind(
      this, [this] { return !_known.AllianceId.empty() && _pendingChange != EAllianceChangeType::LeaveOrDisband; });
  ScheduleAllianceUpdate();
  MessageRouter::AddListener<InventoryItemsMessage>(Engine::Bind<&AllianceFacade::HandleItems>(this));
  MessageRouter::AddListener<PlayerNameMessage>(Engine::Bind<&AllianceFacade::HandleName>(this));
  OnAllianceChanged.Add(Engine::Bind(this, [this](EAllianceChangeType) {  // GetOwnAlliancePosition is outdated
    for (Ranking& ranking : _rankings) ranking.ReceivedAt.reset();
  }));
  GetAllianceLeaderboard(true, {});  // fills GetOwnAlliancePosition
}

static std::string Me() { return AccountSystem::Instance().Owner(); }

// ---- Whether the player belongs to an alliance

bool AllianceFacade::IsPlayerInAlliance() const {
  return PlayerItemAlliance && PlayerItemAlliance->State == EStateInAlliance::Joined &&
         !PlayerItemAlliance->AllianceId.empty();
}
bool AllianceFacade::IsPlayerInAlliance(const SearchAllianceResult& alliance) const {
  return IsPlayerInAlliance() && PlayerItemAlliance->AllianceId == alliance.Id;
}

std::string AllianceFacade::GetCurrentAllianceId() const {
  const bool isGone = !PlayerItemAlliance || PlayerItemAlliance->State == EStateInAlliance::Kicked ||
                      PlayerItemAlliance->State == EStateInAlliance::Left;
  return isGone ? "" : PlayerItemAlliance->AllianceId;
}

AllianceFacade::Member AllianceFacade::FindPlayerInAlliance(Id playerId) const {
  return PlayerItemAlliance ? PlayerItemAlliance->GetAlliancePlayer(playerId) : nullptr;
}
ERoleInAlliance AllianceFacade::GetPlayerRoleInAlliance() const {
  const Member me = FindPlayerInAlliance(Me());
  return me ? me->Role() : ERoleInAlliance::Unknown;
}
bool AllianceFacade::HasRole(ERoleInAlliance lowest) const {
  return IsPlayerInAlliance() && GetPlayerRoleInAlliance() <= lowest;
}
bool AllianceFacade::IsPlayerKickedFromAlliance(Id playerId) const {
  return PlayerItemAlliance && PlayerItemAlliance->BannedPlayerIds.contains(playerId);
}

// ---- Changes of the player's alliance

void AllianceFacade::HandleItems(const InventoryItemsMessage& message) {
  ProcessPlayerAlliance();
  const auto ownItem = std::ranges::find(message.Items, EPlayerItemType::Alliance, &PlayerItem::Type);
  if (ownItem == message.Items.end()) return;
  const bool wasRemoved = std::ranges::count(message.RemovedItemIds, (*ownItem)->PlayerItemId) > 0;
  if (wasRemoved) {                      // by the server; it is kept here
    if (!_isMissing) CheckMembership();  // otherwise a check is under way, and each refresh repeats it
  } else if (IsPlayerInAlliance()) {
    _isMissing = false;
  }
  SendClientData();
  MessageRouter::RaiseMessage(AllianceUpdatedMessage());
}

void AllianceFacade::ProcessPlayerAlliance() {
  PlayerItemAlliance =
      _inventoryFacade->GetFirstOrDefaultItemByType<Quib::PlayerItemAlliance>(EPlayerItemType::Alliance);
  if (PlayerItemAlliance && !PlayerItemAlliance->Name.empty()) _known.Name = PlayerItemAlliance->Name;
  const auto change = _pendingChange ? std::nullopt : FindChange();
  if (change == EAllianceChangeType::Kicked) ShowKicked();
  if (change == EAllianceChangeType::Joined) Welcome();
  if (change) NotifyAllianceChange(*change);
}

// Returns what has changed according to the server's record, if anything.
std::optional<EAllianceChangeType> AllianceFacade::FindChange() const {
  using enum EAllianceChangeType;
  // Without a record, the items belong to another account, so the player counts as having left the alliance.
  const auto state = PlayerItemAlliance ? PlayerItemAlliance->State : EStateInAlliance::Left;
  const bool isKicked = state == EStateInAlliance::Kicked;
  if (isKicked && PlayerItemAlliance->AllianceId.empty() && !LastKnownAllianceId().empty()) return Kicked;
  if (GetCurrentAllianceId() == _known.AllianceId) return {};
  if (IsPlayerInAlliance()) return Joined;
  if (isKicked || state == EStateInAlliance::Left) return LeaveOrDisband;
  return {};
}

// The id of the alliance that the player last knew to be theirs, here or on another device.
const std::string& AllianceFacade::LastKnownAllianceId() const {
  return _known.IsStored ? PlayerItemAlliance->ClientData : _known.AllianceId;
}

void AllianceFacade::ShowKicked() {
  AnalyticsManager::Instance().TrackAllianceLeft(LastKnownAllianceId(), _known.Name, Me(), "Kicked");
  if (UIManagerUtils::IsAtHomeScreenUIStateOnly()) {
    UIManager::Instance().ChangeState(UIStateConstants::ALLIANCE_KICK_FEEDBACK);
  } else {
    _queueService->Enqueue(std::make_shared<ChangeStateHomeOrAllianceCommand>(
        UIStateConstants::ALLIANCE_KICK_FEEDBACK, EQueuePriority::UIState_AllianceKickFeedback));
    _queueService->TryExecuteOnNextFrame();
  }
  if (_playerProfileFacade) _playerProfileFacade->OnLeaveOrDisbandAllianceCacheUpdate();
}

void AllianceFacade::Welcome() const {
  const Quib::PlayerItemAlliance& alliance = *PlayerItemAlliance;
  if (_known.IsWelcomed || LastKnownAllianceId() == alliance.AllianceId) return;
  if (UIManagerUtils::IsAtHomeScreenUIStateOnly()) {
    ShowAllianceJoinedFeedbackPopup({.WasCreated = false,
                                     .Name = alliance.Name,
                                     .FlagSourceId = alliance.FlagSourceId,
                                     .FlagPaletteId = alliance.FlagPaletteId});
  }
  AnalyticsManager::Instance().TrackAllianceJoined(alliance.AllianceId, alliance.Name, Me());
}

// Notifies the other features that the player has joined or left an alliance, and leaves the former one's chat.
void AllianceFacade::NotifyAllianceChange(EAllianceChangeType change) {
  _pendingChange.reset();
  const std::string former = std::exchange(_known.AllianceId, GetCurrentAllianceId());
  _known.IsWelcomed = change == EAllianceChangeType::Created || change == EAllianceChangeType::Joined;
  SendClientData();
  AllianceRequestsToJoin.clear();  // they were for the former alliance
  if (!former.empty()) {
    Engine::Ref<ChatServiceOnline>(ServiceLookup())->TriggerMemberDisconnected();
    _chatFacade->UnsubscribeFromChatChannel(ChatOf(former));
  }
  OnAllianceChanged.Raise(change);
}

// Only one call runs at a time, and the newest value is sent in the end. It is sent again if the server's record has
// another one.
void AllianceFacade::SendClientData() {
  if (PlayerItemAlliance && GetCurrentAllianceId() == _known.AllianceId) {
    _known.IsStored = PlayerItemAlliance->ClientData == _known.AllianceId;
  }
  const auto mark = _known.IsStored ? PendingCalls::Mark() : _clientDataCalls.Begin();
  if (!mark) return;
  auto done = [this, mark, sent = _known.AllianceId] {
    mark.Release();
    if (_known.AllianceId != sent) SendClientData();
  };
  _allianceService->UpdateAllianceMetadata(_known.AllianceId, Engine::Bind(this, std::move(done)), [mark] {});
}

static bool IsInBattle() { return The<QuibStateManager>()->IsInVadovState(); }

// Called if the server's data has no alliance, or one without the player as a member. That proves nothing, since this
// part of the server may fail: the player stays a member until the alliance's own profile says otherwise. During a
// battle there is no check; the first refresh after the battle makes it.
void AllianceFacade::CheckMembership() {
  if (_known.AllianceId.empty() || IsInBattle()) return;
  _isMissing = true;
  auto kicked = [this, former = _known.AllianceId] {
    const bool isOutdated = !_isMissing || _known.AllianceId != former || _pendingChange;
    if (isOutdated || !PlayerItemAlliance || IsInBattle()) return;
    Client::TPlayerAlliance record;  // what the server would have sent
    record.Id = PlayerItemAlliance->PlayerItemId;
    record.ItemId = PlayerItemAlliance->ItemId;
    record.ClientData = former;
    record.State = Client::TEStateInAlliance::KICKED;
    The<InventoryService>()->CacheUpdate({std::make_shared<Quib::PlayerItemAlliance>(record)}, {});
  };
  _allianceService->CheckMembership(_known.AllianceId, Me(), Engine::Bind(this, std::move(kicked)));
}

// ---- Kept up to date

void AllianceFacade::ScheduleAllianceUpdate() {
  static constexpr const char* ALLIANCE_DETAILS_REFRESH_TAG_ID = "alliance_details_refresh";
  static constexpr double ALLIANCE_DETAILS_REFRESH_TIME = 60;
  _actionScheduler->ScheduleAction(ALLIANCE_DETAILS_REFRESH_TAG_ID, ALLIANCE_DETAILS_REFRESH_TAG_ID,
                                   ALLIANCE_DETAILS_REFRESH_TIME,
                                   Engine::Bind<&AllianceFacade::RequestRefreshedAlliance>(this), false, true);
}

void AllianceFacade::Refresh(Done callback) {
  if (!PlayerItemAlliance) {
    ScheduleAllianceUpdate();
    return callback();
  }
  _inventoryFacade->RefreshItemByUniqueId(
      PlayerItemAlliance->PlayerItemId,
      Engine::Bind(this, [this, callback = std::move(callback)](const InventoryFacade::Items& items) {
        ScheduleAllianceUpdate();  // not earlier: on a bad connection several of the same requests would queue up
        if (!items.empty()) OnAllianceDataRefreshed.Raise();
        const bool isUpdated = std::ranges::find(items, PlayerItemAlliance) != items.end();
        if (!isUpdated || !IsPlayerInAlliance()) CheckMembership();
        callback();
      }));
}

// ---- Founding an alliance

std::shared_ptr<GIRecipeCreateAlliance> AllianceFacade::AllianceRecipe() const {
  return _gameItemFacade->GetFirstOrDefaultItemByType<GIRecipeCreateAlliance>();
}

void AllianceFacade::LeadToResources(const GIRecipeCreateAlliance& recipe) const {
  if (_storeLinkFacade->NeedLinkToStore(recipe)) return _storeLinkFacade->LinkToStore(recipe);
  std::vector<GIQuantifiedGameItemReference> price;
  for (const RecipeIngredient& part : recipe.Ingredients()) price.emplace_back(part.ItemId, part.Amount);
  MissingItems::Find(price);
}

void AllianceFacade::CreateAlliance(const AllianceDetails& details, Done success, Done failure) {
  const auto alliance = _gameItemFacade->GetFirstOrDefaultItemByType<GIAlliance>();
  const auto recipe = AllianceRecipe();
  if (!alliance || !recipe) return failure();
  if (!RecipeChecker::CanPurchase(*recipe)) {
    UnpaidAllianceDraft = details;
    LeadToResources(*recipe);
    return failure();
  }
  UnpaidAllianceDraft = {};
  BeginJoining();
  auto done = [this, lock = UIManagerUtils::Lock(true), details, success = std::move(success)] {
    NotifyAllianceChange(EAllianceChangeType::Created);
    ShowAllianceJoinedFeedbackPopup({.WasCreated = true,
                                     .Name = details.Name,
                                     .FlagSourceId = details.FlagSourceId,
                                     .FlagPaletteId = details.FlagPaletteId});
    success();
    if (_playerProfileFacade) _playerProfileFacade->OnJoinOrCreateAllianceCacheUpdate(true);
  };
  _allianceService->CreateAlliance(alliance->Id(), recipe->Id(), details, Engine::Bind(this, std::move(done)),
                                   MakeJoinFailure(std::move(failure)));
}

void AllianceFacade::EditAlliance(Id allianceId, const AllianceDetails& details, Done success, Done failure) {
  static constexpr int32_t editLayer = 1;
  auto close = [lock = UIManagerUtils::Lock(true)](const Done& next) {
    UIManager::Instance().DisableLayer(editLayer);
    next();
  };
  auto done = [this, close, success = std::move(success)] {
    OnAllianceChanged.Raise(EAllianceChangeType::Edited);
    close(success);
  };
  _allianceService->EditAlliance(allianceId, details, Engine::Bind(this, std::move(done)),
                                 [close, failure = std::move(failure)] { close(failure); });
}

// ---- Joining an alliance

void AllianceFacade::BeginJoining() {
  _queueService->RemoveAllCommandsOfType<ShowAllianceJoinedStateQueueCommand>();
  _pendingChange = EAllianceChangeType::Joined;
}
AllianceFacade::Done AllianceFacade::MakeJoinFailure(Done failure) {
  return Engine::Bind(this, [this, failure = std::move(failure)] {
    _pendingChange.reset();
    _chatFacade->CancelLeaving();
    failure();
  });
}

AllianceFacade::Done AllianceFacade::MakeJoinSuccess(Done success) {
  _chatFacade->BeginLeaving(ChatOf(GetCurrentAllianceId()));
  return Engine::Bind(this, [this, success = std::move(success)] {
    UpdateJoinedAlliance();
    success();
  });
}

void AllianceFacade::UpdateJoinedAlliance() {
  static constexpr size_t crowded = 21;  // an alliance of this size no longer recruits
  if (!PlayerItemAlliance) {
    _known.IsWelcomed = true;  // the record comes with the next list; this prevents a second welcome
    return _pendingChange.reset();
  }
  PlayerItemAlliance->State = EStateInAlliance::Joined;
  NotifyAllianceChange(EAllianceChangeType::Joined);
  if (_playerProfileFacade) {
    _playerProfileFacade->OnJoinOrCreateAllianceCacheUpdate(PlayerItemAlliance->Players.size() < crowded);
  }
  AnalyticsManager::Instance().TrackAllianceJoined(PlayerItemAlliance->AllianceId, PlayerItemAlliance->Name, Me());
  RequestRefreshedAlliance();
}

void AllianceFacade::JoinAlliance(Id allianceId, Done success, Done failure) {
  BeginJoining();
  _allianceService->JoinAlliance(allianceId, MakeJoinSuccess(std::move(success)), MakeJoinFailure(std::move(failure)));
}

void AllianceFacade::SwitchAlliance(Id allianceId, Done success, Done failure) {
  if (allianceId.empty()) return;
  _pendingChange = EAllianceChangeType::Joined;
  _allianceService->RequestSwitchAlliance(allianceId, MakeJoinSuccess(std::move(success)),
                                          MakeJoinFailure(std::move(failure)));
}

void AllianceFacade::AcceptAllianceInvite(Id messageId, Done success, Done failure) {
  _pendingChange = EAllianceChangeType::Joined;
  _allianceService->RequestAcceptAllianceInvite(messageId, MakeJoinSuccess(std::move(success)),
                                                MakeJoinFailure(std::move(failure)));
}
void AllianceFacade::RejectAllianceInvite(Id messageId, Done success, Done failure) {
  _allianceService->RequestRejectAllianceInvite(messageId, std::move(success), std::move(failure));
}

void AllianceFacade::AcceptAllianceInvitation(const std::shared_ptr<InboxItem>& invitation, Done success,
                                              Done failure) {
  auto accept = [this, invitation, success = std::move(success), failure] {
    auto done = [this, lock = UIManagerUtils::Lock(true), invitation, success] {
      invitation->AllianceInviteData->AllianceInviteState = EAllianceInviteState::Accepted;
      const Client::TPlayerAlliance& alliance = *invitation->AllianceInviteData->PlayerAlliance;
      ShowAllianceJoinedFeedbackPopup({.WasCreated = false,
                                       .Name = alliance.Name,
                                       .FlagSourceId = alliance.Source,
                                       .FlagPaletteId = alliance.Palette});
      success();
    };
    AcceptAllianceInvite(invitation->Id, Engine::Bind(this, std::move(done)), [invitation, failure] {
      invitation->AllianceInviteData->AllianceInviteState = EAllianceInviteState::Open;
      failure();
    });
  };
  const Done accepted = Engine::Bind(this, std::move(accept));
  IsPlayerInAlliance() ? OpenJoinNewAlliancePopup(accepted, std::move(failure)) : accepted();
}

// ---- Leaving the alliance

void AllianceFacade::LeaveDisbandAlliance(Done success) {
  if (!PlayerItemAlliance) return;
  _pendingChange = EAllianceChangeType::LeaveOrDisband;
  auto done = [this, id = PlayerItemAlliance->AllianceId, name = PlayerItemAlliance->Name,
               success = std::move(success)] {
    AnalyticsManager::Instance().TrackAllianceLeft(id, name, Me(), "Left");
    if (PlayerItemAlliance) PlayerItemAlliance->State = EStateInAlliance::Left;
    NotifyAllianceChange(EAllianceChangeType::LeaveOrDisband);
    success();
    if (_playerProfileFacade) _playerProfileFacade->OnLeaveOrDisbandAllianceCacheUpdate();
  };
  auto handleFailure = [this] {
    _pendingChange.reset();
    _chatFacade->CancelLeaving();
  };
  _chatFacade->BeginLeaving(ChatOf(PlayerItemAlliance->AllianceId));
  _allianceService->LeaveDisbandAlliance(Engine::Bind(this, std::move(done)),
                                         Engine::Bind(this, std::move(handleFailure)));
}

std::string AllianceFacade::ChatOf(Id allianceId) const {
  return _chatFacade->GetChannelName(EChannelCategory::Alliance, allianceId);
}

}  // namespace Quib
