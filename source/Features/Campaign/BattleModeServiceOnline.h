#pragma once

#include "source/Common/Assets/FibonacciBackoff.h"
#include "source/Common/Errors/ServiceErrorLauncher.h"
#include "source/Common/Util/PendingCalls.h"
#include "source/Features/BattleModes/BattleServiceBase.h"
#include "source/Features/BattleModes/IStageInfo.h"
#include "source/Features/Campaign/CampaignModelsRequester.h"
#include "source/Game/Services/RequestSchedule.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

namespace Client {
struct TCampaignInfo;
struct TGetPlayerCampaignStatusListResponse;
struct TListCampaignInfoResponse;
}  // namespace Client
class CampaignInfo;
class FixedCampaignModelsService;
class GameItemService;
class GlobalTimeService;
class InventoryService;
class StageInfo;
struct LiveOpsEventsUpdatedMessage;
struct TutorialFinishedMessage;

// The player's campaigns with their progress, and the battles of their stages.
class BattleModeServiceOnline : public BattleServiceBase {
 public:
  using Campaigns = std::vector<std::shared_ptr<CampaignInfo>>;
  using Ids = std::vector<std::string>;
  using Done = Engine::Callback<void()>;

  BattleModeServiceOnline(ClientServices& parent, Engine::Ref<InventoryService> inventoryService,
                          Engine::Ref<GameItemService> gameItemService,
                          Engine::Ref<FixedCampaignModelsService> fixedCampaignModelsService,
                          Engine::Ref<GlobalTimeService> globalTimeService);
  void Initialize() override;
  void AfterInitialize() override;
  void Dispose() override;

  const Campaigns& GetCampaigns() const { return _campaigns; }
  std::shared_ptr<StageInfo> GetStageById(const std::string& stageId) const;  // null if unknown

  void RequestStartStage(const StageInfo& stage, Ids attackers,
                         Engine::Callback<void(const Client::TBattleParameters&)> started, Done refused);
  // `finished` is always called. After a failure it gets no rewards, except those of automatic wins that the server has
  // counted anyway.
  void RequestEndStage(const std::string& campaignId, EndedBattle battle, RewardsListener finished);
  void RequestStageAutoWin(const StageInfo& stage, int32_t autoWinCount, RewardsListener finished);
  void RefreshStage(const std::shared_ptr<StageInfo>& stage);  // lets the player win the stage again in this period
  // `updated` is also called after a failure.
  void RequestUpdatedCampaignInfo(const std::string& campaignId, Done updated = {});
  void RequestUpdatedCampaignsInfo(Ids campaignIds, Done updated = {});

  void PauseErrorNotification() override { _errors.PauseErrorNotifications(); }
  void ResumeErrorNotification() override { _errors.ResumeErrorNotifications(); }

 private:
  // ---- The list
  void RequestListCampaigns(RequestQueue priority = RequestQueue::Default);
  Engine::Routine ProcessList(Client::TListCampaignInfoResponse response, RequestQueue priority,
                              PendingCalls::Mark mark);
  void RequestMissingModels(const CampaignModelsRequester::List& campaigns);
  void ApplyList(const Client::TListCampaignInfoResponse& response);
  void UpdateCampaign(const Client::TCampaignInfo& record);
  int32_t WeightOf(const std::string& campaignId) const;
  std::shared_ptr<CampaignInfo> Find(const std::string& campaignId) const;

  // ---- Resets
  void RequestStatus(Ids campaignIds);
  void ApplyStatus(const Client::TGetPlayerCampaignStatusListResponse& response);
  void Retry();
  void ReportFirstFailureAndRetry(const Client::ErrorResponse& error);
  void WaitForReset();
  void HandleReset();

  void OnTutorialFinished(const TutorialFinishedMessage& message);
  void CheckCampaignEvents(const LiveOpsEventsUpdatedMessage& message);

  Campaigns _campaigns;
  std::set<std::string> _campaignsId;  // also those that can't be shown
  std::set<std::string> _outdated;     // those whose last update has failed
  PendingCalls _lists, _refreshes;
  int32_t _emptyLists = 0;                        // consecutive responses in which no campaign has chapters
  std::set<std::string> _campaignsMissingModels;  // campaigns of which the catalogue lacks a part
  Engine::RoutineHandle _nextList;                // requests the campaigns again
  FibonacciBackoff _minutesToNextList;
  ServiceErrorLauncher _errors;
  CampaignModelsRequester _campaignModelsRequester;
  Engine::Ref<InventoryService> _inventoryService;
  Engine::Ref<GameItemService> _gameItemService;
  Engine::Ref<FixedCampaignModelsService> _fixedCampaignModelsService;
  Engine::Ref<GlobalTimeService> _globalTimeService;
  ServerAlarm _nextReset;
  RequestSchedule _resetPolling{5};  // the longest pause before a retry, in minutes: new wins may be waiting
};

}  // namespace Quib
