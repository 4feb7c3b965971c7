#pragma once

#include "source/Common/Errors/ServiceErrors.h"
#include "source/Common/Util/PendingCalls.h"
#include "source/Features/Alliance/AllianceRecords.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/Alliance/SearchAllianceResult.h"

namespace Quib {

class ActionScheduler;
class AllianceServiceOnline;
class ChatFacade;
class GameItemFacade;
class GIItemDropEntity;
class GIRecipeCreateAlliance;
class InboxItem;
class InventoryFacade;
class LiveOpsEventFacade;
class PlayerItemAllianceEvent;
class PlayerProfileFacade;
class QueueService;
class SetUiStatesCommand;
class StoreLinkFacade;
enum class EChannelCategory : int32_t;
struct AllianceCreateJoinContext;
struct InventoryItemsMessage;
struct PlayerNameMessage;

ENUM(EAllianceChangeType, Created = 0, Joined = 1, LeaveOrDisband = 2, Kicked = 3, Edited = 4);
ENUM(EAllianceJoinerTab, Recommended = 1, TopGlobal = 2, TopLocal = 4, Search = 8, Create = 16);

// The alliance's progress towards the rewards of an event.
struct AllianceEventRewardTier {
  int32_t Level = 0;  // how many rewards the alliance has reached
  int32_t StartScore = 0, EndScore = 0, CurrentScore = 0;
  bool IsLastTier = false;
  float GetNormalizedProgress() const { return EndScore > 0 ? float(CurrentScore) / float(EndScore) : 0; }
  float GetNormalizedCurrentProgress() const {  // since the last reward; 1 once all are reached
    return EndScore > StartScore ? float(CurrentScore - StartScore) / float(EndScore - StartScore) : 1;
  }
};

// The initial values of the screen for an alliance's settings.
struct AllianceSetupContext {
  std::string AllianceId;
  AllianceDetails Details;
};

// The player's alliance: whether there is one, and what the player does and may do in it.
class AllianceFacade : public Engine::Object {
 public:
  using Id = const std::string&;
  using Done = Engine::Callback<void()>;
  using Results = Engine::Callback<void(const std::vector<SearchAllianceResult>&)>;
  using Alliance = std::shared_ptr<Quib::PlayerItemAlliance>;
  using Member = std::shared_ptr<AlliancePlayer>;

  AllianceFacade(Engine::Ref<AllianceServiceOnline> allianceService, Engine::Ref<QueueService> queueService,
                 Engine::Ref<GameItemFacade> gameItemFacade, Engine::Ref<InventoryFacade> inventoryFacade,
                 Engine::Ref<StoreLinkFacade> storeLinkFacade, Engine::Ref<ActionScheduler> actionScheduler,
                 Engine::Ref<LiveOpsEventFacade> liveOpsEventFacade, Engine::Ref<ChatFacade> chatFacade,
                 Engine::Ref<PlayerProfileFacade> playerProfileFacade);

  // ---- The player's membership

  Alliance PlayerItemAlliance;  // also set if the player is in no alliance; null if the server hasn't sent it
  Engine::Event<EAllianceChangeType> OnAllianceChanged;
  Engine::Event<> OnAllianceDataRefreshed;  // the members or other data may have changed
  bool IsPlayerInAlliance() const;
  bool IsPlayerInAlliance(const SearchAllianceResult& alliance) const;
  virtual std::string GetCurrentAllianceId() const;         // "": the player is in none
  virtual ERoleInAlliance GetPlayerRoleInAlliance() const;  // Unknown: the player is in none
  Member FindPlayerInAlliance(Id playerId) const;           // null: not a member
  bool CanEditAllianceDetails() const { return HasRole(ERoleInAlliance::Coleader); }
  bool IsOfficerOrHigherRole() const { return HasRole(ERoleInAlliance::Officer); }
  bool IsPlayerKickedFromAlliance(Id playerId) const;
  void ProcessPlayerAlliance();  // call it when the player may have joined or left one
  void RequestRefreshedAlliance() { Refresh({}); }

  // ---- Founding, joining and leaving. When `failure` is called, the player has already been told why

  std::shared_ptr<GIRecipeCreateAlliance> AllianceRecipe() const;  // what founding one costs
  void CreateAlliance(const AllianceDetails& details, Done success, Done failure);
  AllianceDetails UnpaidAllianceDraft;  // a new alliance that the player couldn't pay for, kept for the next attempt
  void EditAlliance(Id allianceId, const AllianceDetails& details, Done success, Done failure);
  void JoinAlliance(Id allianceId, Done success, Done failure);
  void SwitchAlliance(Id allianceId, Done success, Done failure);
  void LeaveDisbandAlliance(Done success);
  void AcceptAllianceInvite(Id messageId, Done success, Done failure);
  void RejectAllianceInvite(Id messageId, Done success, Done failure);
  // Asks for confirmation if the player would leave another alliance. `failure` also runs if the player declines.
  void AcceptAllianceInvitation(const std::shared_ptr<InboxItem>& invitation, Done success, Done failure);

  // ---- Its members; a call does nothing if the player's role doesn't allow it

  void PromoteAllianceMember(Id memberId);
  void DemoteAllianceMember(Id memberId);
  void KickAllianceMember(Id memberId, Done success, Done failure);  // only the server checks the role
  void KickAllianceMemberWithConfirmationPopup(Id memberId);
  int32_t GetMaxAllianceSize() const;

  // ---- Requests to join, and players to recruit

  using Requests = std::vector<std::shared_ptr<AllianceRequestToJoinItemContext>>;
  using RequestFailed = Engine::Callback<void(EAllianceRequestError)>;
  Requests AllianceRequestsToJoin;  // including the changes that the screens have made
  void UpdateRequestsToJoinList(const Requests& requests);
  bool HasOpenRequestsToJoin() const;
  void RequestAllianceJoinRequestList(int32_t pageIndex, Engine::Callback<void(const Requests&)> found, Done failure);
  void AcceptJoinRequest(Id playerId, Engine::Callback<void(int32_t numberOfPlayers)> success, RequestFailed failure);
  void DeclineJoinRequest(Id playerId, Done success, RequestFailed failure);
  void RecruitPlayer(Id playerId, Engine::Callback<void(const AllianceRecruitmentData&)> success,
                     Engine::Callback<void(bool isAllianceUnavailable)> failure);

  // ---- Other alliances

  void GetRecommendedAlliances(
      Engine::Callback<void(const std::vector<SearchAllianceResult>&, int32_t resultsPerPage)> found);
  void UpdateCachedRecommendedAlliances(const std::vector<SearchAllianceResult>& alliances, int32_t resultsPerPage);
  std::vector<std::shared_ptr<SearchAllianceResult>> GetRecommendedAlliances();  // the next page; empty: request more
  int32_t AllRecommendedAlliancesCount() const { return int32_t(_allRecommendedAlliances.size()); }
  void DoSearchAlliances(Id query, Results found);  // shows an error if the text is too short
  void FindAllianceById(Id allianceId, Engine::Callback<void(const SearchAllianceResult&)> found);
  void RequestInviteToAlliance(Id allianceId, Id message, Done success, Done failure);  // sends a request to join
  using Row = std::shared_ptr<AllianceLeaderboardItemInfo>;
  using RowsListener = Engine::Callback<void(const std::vector<Row>&)>;
  // Responses are cached for some seconds, so that switching between the tabs sends one request.
  void GetAllianceLeaderboard(bool isGlobal, RowsListener callback);
  const Row& GetOwnAlliancePosition(bool isGlobal) const { return _rankings[isGlobal].Own; }  // null if unknown

  // ---- The events of the player's alliance

  using PlayerEvent = std::shared_ptr<PlayerItemAllianceEvent>;
  std::vector<PlayerEvent> GetPlayerAllianceEvents() const;  // events in which the player takes part, or soon may
  // `tiers` must not be empty.
  static AllianceEventRewardTier GetCurrentAllianceEventRewardTier(const SharedItemAllianceEvent& event,
                                                                   std::vector<int32_t> tiers);
  std::vector<PlayerScore> GetAllianceEventRankList(const SharedItemAllianceEvent& event) const;  // members only
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;
  // `claimed` gets no drops if the call fails.
  void ClaimReward(const PlayerEvent& playerEvent, Engine::Callback<void(const Drops&)> claimed);

  // ---- Screens

  void OpenAllianceUI() const;  // the player's alliance, or others to join
  std::shared_ptr<SetUiStatesCommand> GetOpenAllianceUIDeepLink() const;
  void OpenTopAlliancesPopup() const;
  void OpenEditAllianceUI() const;
  void OpenJoinNewAlliancePopup(Done confirm, Done cancel) const;  // asks whether to leave the current alliance
  void ShowAllianceJoinedFeedbackPopup(const AllianceCreateJoinContext& context) const;
  Engine::Event<const std::vector<std::string>&> OnAllianceTopBarUpdated;  // the ids of the leaderboards to show
  Engine::Event<const std::shared_ptr<SearchAllianceResult>&> OnAllianceSearchRowSelected;
  std::optional<Client::TECustomErrorType> CustomErrorType;  // for the popup of alliance errors
  std::optional<EClientErrorType> ClientErrorType;

 protected:
  AllianceFacade() = default;

 private:
  bool HasRole(ERoleInAlliance lowest) const;
  void HandleItems(const InventoryItemsMessage& message);
  void HandleName(const PlayerNameMessage&) { RequestRefreshedAlliance(); }
  std::optional<EAllianceChangeType> FindChange() const;
  const std::string& LastKnownAllianceId() const;
  void ShowKicked();
  void Welcome() const;
  void NotifyAllianceChange(EAllianceChangeType change);
  void SendClientData();
  void CheckMembership();
  void ScheduleAllianceUpdate();
  void Refresh(Done callback);

  // Opens the screen where the player gets the missing resources.
  void LeadToResources(const GIRecipeCreateAlliance& recipe) const;
  void BeginJoining();
  Done MakeJoinSuccess(Done success);
  Done MakeJoinFailure(Done failure);
  void UpdateJoinedAlliance();
  std::string ChatOf(Id allianceId) const;  // the name of the alliance's channel

  void ExecuteMemberPromotion(const Member& member, ERoleInAlliance role);
  void ExecuteMemberKick(const Member& member);
  void NotifyMembersChanged();
  void OnPromoteDemoteKickFailure();

  Engine::Ref<AllianceServiceOnline> _allianceService;
  Engine::Ref<QueueService> _queueService;
  Engine::Ref<GameItemFacade> _gameItemFacade;
  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<StoreLinkFacade> _storeLinkFacade;
  Engine::Ref<ActionScheduler> _actionScheduler;
  Engine::Ref<LiveOpsEventFacade> _liveOpsEventFacade;
  Engine::Ref<ChatFacade> _chatFacade;
  Engine::Ref<PlayerProfileFacade> _playerProfileFacade;

  // The alliance that the player and the other features know of. The server stores its id, so that the player isn't
  // notified again at the next start or on another device.
  struct {
    std::string AllianceId, Name;  // "" if there is none
    bool IsStored = true;
    bool IsWelcomed = false;  // the player has joined one here or has seen the welcome; false again after leaving
  } _known;
  PendingCalls _clientDataCalls;
  // Set while the player joins or leaves an alliance here. Other features are notified once it is done.
  std::optional<EAllianceChangeType> _pendingChange;
  bool _isMissing = false;  // the server no longer lists the player in the alliance

  std::vector<std::shared_ptr<SearchAllianceResult>> _allRecommendedAlliances;
  int32_t _recommendedPerPage = 0, _pageCount = 0;
  struct Ranking {
    std::vector<Row> Rows;
    Row Own;
    std::optional<double> ReceivedAt;
    std::weak_ptr<std::vector<RowsListener>> PendingCallbacks;  // alive as long as the request
  };
  std::array<Ranking, 2> _rankings;  // of the player's country, and of the world
};

}  // namespace Quib
