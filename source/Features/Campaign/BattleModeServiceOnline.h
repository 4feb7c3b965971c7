#pragma once

#include "source/Common/Errors/ServiceErrorLauncher.h"
#include "source/Common/Util/PendingCalls.h"
#include "source/Features/BattleModes/BattleServiceBase.h"
#include "source/Features/BattleModes/IStageInfo.h"
#include "source/Features/Campaign/CampaignModelsRequester.h"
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

// The player's campaigns, as far as he has come in them, and the battles of their stages.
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
  std::shared_ptr<StageInfo> GetStageById(const std::string& stageId) const;  // none: unknown

  void RequestStartStage(const StageInfo& stage, Ids attackers,
                         Engine::Callback<void(const Client::TBattleParameters&)> started, Done refused);
  // Whoever waits for the rewards is always answered, after a failure with none; the campaign is up to date by then.
  void RequestEndStage(const std::string& campaignId, EndedBattle battle, RewardsListener finished);
  void RequestStageAutoWin(const StageInfo& stage, int32_t autoWinCount, RewardsListener finished);
  void RefreshStage(const std::shared_ptr<StageInfo>& stage);  // its wins of this period count no more
  // `updated` is also called after a failure.
  void RequestUpdatedCampaignInfo(const std::string& campaignId, Done updated = {});
  void RequestUpdatedCampaignsInfo(Ids campaignIds, Done updated = {});

  void PauseErrorNotification() { _errors.PauseErrorNotifications(); }
  void ResumeErrorNotification() { _errors.ResumeErrorNotifications(); }

 private:
  // ---- The list
  void RequestListCampaigns();
  Engine::Routine ProcessList(Client::TListCampaignInfoResponse answer, PendingCalls::Mark mark);
  void TakeList(const Client::TListCampaignInfoResponse& answer);
  void UpdateCampaign(const Client::TCampaignInfo& record);
  int32_t WeightOf(const std::string& campaignId, int32_t otherwise) const;
  std::shared_ptr<CampaignInfo> Find(const std::string& campaignId) const;

  // ---- When they begin anew
  void RequestStatus(Ids campaignIds);
  void TakeStatus(const Client::TGetPlayerCampaignStatusListResponse& answer);
  void WaitForReset();
  void HandleReset();

  void OnTutorialFinished(const TutorialFinishedMessage& message);
  void CheckCampaignEvents(const LiveOpsEventsUpdatedMessage& message);
  FailureListener Reports();  // tells the player, unless it has to wait

  Campaigns _campaigns;
  std::set<std::string> _campaignsId;  // that the server lists, whether or not they can be shown
  PendingCalls _lists;
  int32_t _emptyLists = 0;  // answers in a row that have told none
  ServiceErrorLauncher _errors;
  CampaignModelsRequester _campaignModelsRequester;
  Engine::Ref<InventoryService> _inventoryService;
  Engine::Ref<GameItemService> _gameItemService;
  Engine::Ref<FixedCampaignModelsService> _fixedCampaignModelsService;
  Engine::Ref<GlobalTimeService> _globalTimeService;
  ServerAlarm _nextReset;
};

}  // namespace Quib
