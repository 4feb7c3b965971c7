#pragma once

#include "source/Features/Alliance/AllianceRecords.h"
#include "source/Features/Alliance/SearchAllianceResult.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TPlayerAlliance;
}
class GIItemDropEntity;
class InventoryService;

// The server's calls for alliances. The player's own alliance is an item of the inventory, which the responses update.
class AllianceServiceOnline : public IClientSubService {
 public:
  using Id = const std::string&;
  using Done = Engine::Callback<void()>;
  using Results = Engine::Callback<void(const std::vector<SearchAllianceResult>&)>;
  using RequestFailed = Engine::Callback<void(EAllianceRequestError)>;

  AllianceServiceOnline(ClientServices& parent, Engine::Ref<InventoryService> inventoryService);
  void Initialize() override { Status = EStatus::Ready; }
  void AfterInitialize() override;

  // ---- The player's alliance
  // A new alliance is made from an item of the catalogue; the recipe holds its price.
  void CreateAlliance(Id allianceItemId, Id recipeId, const AllianceDetails& details, Done done, Done failed);
  void EditAlliance(Id allianceId, const AllianceDetails& details, Done done, Done failed);
  void UpdateAllianceMetadata(Id metadata, Done done, Done failed);
  void LeaveDisbandAlliance(Done done, Done failed);
  void CheckMembership(Id allianceId, Id playerId, Done kicked);  // reports no failure

  // ---- Finding an alliance
  void GetRecommendedAlliances(
      Engine::Callback<void(const std::vector<SearchAllianceResult>&, int32_t resultsPerPage)> found);
  void DoSearchAlliances(Id query, Results found);
  // Always calls back: if the profile can't be loaded, the result is marked as invalid.
  void FindAllianceById(Id allianceId, Engine::Callback<void(const SearchAllianceResult&)> found);
  void JoinAlliance(Id allianceId, Done done, Done failed);
  void RequestSwitchAlliance(Id allianceId, Done done, Done failed);
  void RequestInviteToAlliance(Id allianceId, Id message, Done done, Done failed);  // sends a request to join

  // ---- Its members
  void Promote(Id memberId, Done done, Done failed);
  void Demote(Id memberId, Done done, Done failed);
  void KickAlliance(Id memberId, Done done, Done failed);

  // ---- Requests to join, and players to recruit
  using Requests = std::vector<std::shared_ptr<AllianceRequestToJoinItemContext>>;
  void RequestAllianceJoinRequestList(int32_t pageIndex, Engine::Callback<void(const Requests&)> found, Done failed);
  void AcceptJoinRequest(Id playerId, Engine::Callback<void(int32_t numberOfPlayers)> done, RequestFailed failed);
  void DeclineJoinRequest(Id playerId, Done done, RequestFailed failed);
  void RequestAcceptAllianceInvite(Id messageId, Done done, Done failed);
  void RequestRejectAllianceInvite(Id messageId, Done done, Done failed);
  void RequestRecruitPlayer(Id playerId, Engine::Callback<void(const AllianceRecruitmentData&)> done,
                            Engine::Callback<void(bool isAllianceUnavailable)> failed);

  // ---- Events and ranks
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;
  void ClaimActivityReward(Id playerEventId, Engine::Callback<void(const Drops&)> claimed);  // no drops: it has failed
  using Row = std::shared_ptr<AllianceLeaderboardItemInfo>;
  // `own`: null if the player has no alliance.
  void GetAllianceLeaderboard(bool isGlobal, Engine::Callback<void(const std::vector<Row>&, const Row& own)> callback);

 private:
  template <class TCall, class T>
  void Enter(const T& request, const Done& done, FailureListener failed);  // joins an alliance, by any request
  void StoreJoinedAlliance(const Client::TPlayerAlliance& record);
  void HandleAllianceError(EServiceErrorGroup group, const Client::ErrorResponse& error);
  FailureListener MakeShowFailure(EServiceErrorGroup group, Done failed);
  // Hands the failure to the handlers of its group.
  FailureListener MakeReportFailure(EServiceErrorGroup group, Done failed);
  std::string OwnAllianceId() const;  // "": the player is in none
  FailureListener MakeSuccessIfAllianceChanged(Done moved, FailureListener failed, bool isLeaving = false);

  Engine::Ref<InventoryService> _inventoryService;
  AllianceRecruitmentData _recruitment;
};

}  // namespace Quib
