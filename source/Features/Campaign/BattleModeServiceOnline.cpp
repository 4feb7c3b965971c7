#include "source/Features/Campaign/BattleModeServiceOnline.h"

#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/battle_finish.h"
#include "protocol/campaign_operations.h"
#include "protocol/campaign_progress.h"
#include "protocol/endpoints/battle.h"
#include "source/Common/Errors/ServiceErrors.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignMessages.h"
#include "source/Features/LiveOps/LiveOpsMessages.h"
#include "source/Game/Catalogue/FixedCampaignModelsService.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemDropAsync.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Inventory/LostResponses.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeService.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/Services/TutorialFinishedMessage.h"

namespace Quib {

using namespace Client;
using Morvent::MessageRouter;

static const ClientServices::Entry<BattleModeServiceOnline> _entry(13);

BattleModeServiceOnline::BattleModeServiceOnline(ClientServices& parent, Engine::Ref<InventoryService> inventoryService,
                                                 Engine::Ref<GameItemService> gameItemService,
                                                 Engine::Ref<FixedCampaignModelsService> fixedCampaignModelsService,
                                                 Engine::Ref<GlobalTimeService> globalTimeService)
    : BattleServiceBase(parent),
      _errors(EServiceErrorGroup::BattleModes, Engine::Bind<&BattleModeServiceOnline::NotifyCriticalError>(this)),
      _campaignModelsRequester(gameItemService),
      _inventoryService(std::move(inventoryService)),
      _gameItemService(std::move(gameItemService)),
      _fixedCampaignModelsService(std::move(fixedCampaignModelsService)),
      _globalTimeService(std::move(globalTimeService)),
      _nextReset(Engine::Bind<&BattleModeServiceOnline::HandleReset>(this)) {}

void BattleModeServiceOnline::Initialize() { RequestListCampaigns(); }

void BattleModeServiceOnline::AfterInitialize() {
  Ids ids;
  for (const auto& campaign : _campaigns) ids.push_back(campaign->CampaignId());
  RequestStatus(std::move(ids));
  MessageRouter::AddListener<LevelUpMessage>(
      Engine::Bind(this, [this](const LevelUpMessage&) { RequestListCampaigns(); }));
  MessageRouter::AddListener<LiveOpsEventsUpdatedMessage>(
      Engine::Bind<&BattleModeServiceOnline::CheckCampaignEvents>(this));
}

void BattleModeServiceOnline::Dispose() {
  BattleServiceBase::Dispose();
  MessageRouter::RemoveListener<LiveOpsEventsUpdatedMessage>(
      Engine::Bind<&BattleModeServiceOnline::CheckCampaignEvents>(this));
  MessageRouter::RemoveListener<TutorialFinishedMessage>(
      Engine::Bind<&BattleModeServiceOnline::OnTutorialFinished>(this));
}

// ---- The list

void BattleModeServiceOnline::CheckCampaignEvents(const LiveOpsEventsUpdatedMessage& message) {
  if (message.HasFlag(EUpdateEventFlag::Campaign)) RequestListCampaigns();
}
void BattleModeServiceOnline::OnTutorialFinished(const TutorialFinishedMessage& message) {
  if (message.StepType != ETutorialStepType::Contextual) RequestListCampaigns();
}

void BattleModeServiceOnline::RequestListCampaigns(RequestQueue priority) {
  auto mark = _lists.Begin();
  if (!mark) return;
  auto handleList = [this, priority, mark](const TListCampaignInfoResponse& response) {
    static constexpr int32_t maxEmptyLists = 5;
    const auto hasChapters = [](const TCampaignInfo& campaign) { return campaign.ChaptersInfo.IsSet(); };
    _emptyLists = std::ranges::any_of(response.CampaignInfo, hasChapters) ? 0 : _emptyLists + 1;
    if (_emptyLists > 0 && _emptyLists < maxEmptyLists) {  // tries again: the player would have nothing to play
      mark.Release();
      return RequestListCampaigns(priority);
    }
    Morvent::EventProxy::StartCoroutine(ProcessList(response, priority, mark));
  };
  auto handleFailure = [this](const ErrorResponse& error) {
    Status = EStatus::Ready;  // the rest of the game works without campaigns
    _errors.NotifyError(error);
  };
  Call<ListCoreCampaigns>({.Priority = priority, .ShouldRetryEachMinute = true}, Engine::Bind(this, handleList),
                          Engine::Bind(this, handleFailure));
}

Engine::Routine BattleModeServiceOnline::ProcessList(TListCampaignInfoResponse response, RequestQueue priority,
                                                     PendingCalls::Mark) {
  co_await Engine::Until([this] {
    return _inventoryService->Status == EStatus::Ready &&
           (_gameItemService->Status == EStatus::Ready || _gameItemService->HasType(GameItemType::Stage)) &&
           _fixedCampaignModelsService->Status == EStatus::Ready;
  });
  if (TutorialStatus::IsOnRailsCompleted()) {
    co_await _campaignModelsRequester.RequestCampaignModels(response.CampaignInfo, priority);
    RequestMissingModels(response.CampaignInfo);
  } else {  // the tutorial needs only some of the campaigns; the others are loaded after it
    MessageRouter::AddListener<TutorialFinishedMessage>(
        Engine::Bind<&BattleModeServiceOnline::OnTutorialFinished>(this));
  }
  ApplyList(response);
}

// Requests the list again later if the catalogue lacks models of listed campaigns. The interval grows, because a server
// may permanently list a campaign that is missing in its catalogue.
void BattleModeServiceOnline::RequestMissingModels(const CampaignModelsRequester::List& campaigns) {
  Morvent::EventProxy::StopCoroutine(_nextList);
  const Ids ids = _campaignModelsRequester.InvalidOf(campaigns);
  const std::set<std::string> missing(ids.begin(), ids.end());
  if (std::exchange(_campaignsMissingModels, missing) != missing)
    _minutesToNextList.Reset();  // other ones are missing now
  if (missing.empty()) return;
  const auto request = Engine::Bind(this, [this] { RequestListCampaigns(RequestQueue::Low); });
  _nextList = Morvent::EventProxy::InvokeLater(Engine::Seconds(60 * _minutesToNextList.CurrentWaitingTime()), request);
  _minutesToNextList.IncrementWaitingTime();
}

void BattleModeServiceOnline::ApplyList(const TListCampaignInfoResponse& response) {
  const std::vector<TCampaignInfo>& listed = response.CampaignInfo;
  auto isGone = [&](const std::string& id) {
    return std::ranges::none_of(listed, [&](const TCampaignInfo& campaign) { return campaign.CampaignId == id; });
  };
  std::erase_if(_campaignsId, isGone);
  std::erase_if(_campaigns, [&](const auto& campaign) { return isGone(campaign->CampaignId()); });

  const bool isFirst = Status != EStatus::Ready;
  Ids withoutStatus;
  for (const TCampaignInfo& record : listed) {
    const std::string& id = record.CampaignId;
    const auto model = _gameItemService->GetGameItemById<GICampaign>(id);
    if (!model) continue;  // the model may arrive later
    const auto known = Find(id);
    const bool isNew = _campaignsId.insert(id).second;
    if (isNew && model->IsAvailable()) _campaigns.push_back(std::make_shared<CampaignInfo>(record, WeightOf(id)));
    // Data without a reset time may come from the tutorial's recorded responses. A campaign with fewer stars than
    // before has restarted.
    const bool isOutdated = known && (known->NextResetTime == 0 || record.EarnedStars < known->EarnedStars);
    if (isNew || isOutdated) withoutStatus.push_back(id);
  }
  if (!isFirst) {
    RequestStatus(std::move(withoutStatus));
    MessageRouter::RaiseMessage(CampaignsListUpdatedMessage());
  }
  Status = EStatus::Ready;
}

// The weight in the catalogue's list of battle modes, or 1 if the campaign isn't in it.
int32_t BattleModeServiceOnline::WeightOf(const std::string& campaignId) const {
  const auto& modes = _gameItemService->GetGameItemsByType(GameItemType::BattleMode);
  const auto mode = modes.empty() ? nullptr : std::dynamic_pointer_cast<GIBattleMode>(modes.front());
  if (!mode) return 1;
  const auto& references = mode->BattleModesReferences();
  const auto found = std::ranges::find(references, campaignId, &TSinglePrioritizedModelReference::ModelReference);
  return found == references.end() ? 1 : int32_t(found->Weight);
}

std::shared_ptr<CampaignInfo> BattleModeServiceOnline::Find(const std::string& campaignId) const {
  const auto found =
      std::ranges::find_if(_campaigns, [&](const auto& campaign) { return campaign->CampaignId() == campaignId; });
  return found == _campaigns.end() ? nullptr : *found;
}

std::shared_ptr<StageInfo> BattleModeServiceOnline::GetStageById(const std::string& stageId) const {
  for (const auto& campaign : _campaigns) {
    for (const auto& chapter : campaign->Chapters) {
      for (const auto& act : chapter->Acts) {
        for (const auto& stage : act->Stages) {
          if (stage->StageId() == stageId) return stage;
        }
      }
    }
  }
  return nullptr;
}

// ---- The player's progress

void BattleModeServiceOnline::UpdateCampaign(const TCampaignInfo& record) {
  _outdated.erase(record.CampaignId);
  if (auto campaign = Find(record.CampaignId)) {
    campaign->Update(record);
    MessageRouter::RaiseMessage(CampaignUpdatedMessage{campaign});
    return;
  }
  // The list of campaigns may lack a campaign of the tutorial.
  if (TutorialStatus::IsOnRailsCompleted() || !_gameItemService->GetGameItemById<GICampaign>(record.CampaignId)) return;
  _campaignsId.insert(record.CampaignId);
  _campaigns.push_back(std::make_shared<CampaignInfo>(record, WeightOf(record.CampaignId)));
}

void BattleModeServiceOnline::RequestUpdatedCampaignInfo(const std::string& campaignId, Done updated) {
  if (TutorialStatus::IsOnRailsCompleted() && !Find(campaignId)) return updated();  // the campaign has ended meanwhile
  TGetCampaignInfoRequest request;
  request.CampaignId = campaignId;
  Call<GetUpdatedCampaignInfo>(request, {},
                               Engine::Bind(this,
                                            [this, updated](const TGetCampaignInfoResponse& response) {
                                              if (response.CampaignInfo.IsSet()) UpdateCampaign(*response.CampaignInfo);
                                              updated();
                                            }),
                               Engine::Bind(this, [this, campaignId, updated](const ErrorResponse& error) {
                                 _outdated.insert(campaignId);
                                 Retry();
                                 _errors.NotifyError(error);
                                 updated();
                               }));
}

void BattleModeServiceOnline::RequestUpdatedCampaignsInfo(Ids campaignIds, Done updated) {
  // During the tutorial, recorded responses contain the campaign of the first battle, even if the server has listed
  // none.
  if (campaignIds.empty() && TutorialStatus::IsOnRailsCompleted()) return updated();
  TGetCampaignInfoListRequest request;
  request.CampaignIds = campaignIds;
  Call<GetUpdatedCampaignInfoList>(request, {},
                                   Engine::Bind(this,
                                                [this, updated](const TListCampaignInfoResponse& response) {
                                                  _resetPolling.HandleResponse();
                                                  for (const auto& record : response.CampaignInfo)
                                                    UpdateCampaign(record);
                                                  updated();
                                                }),
                                   Engine::Bind(this, [this, campaignIds, updated](const ErrorResponse& error) {
                                     _outdated.insert(campaignIds.begin(), campaignIds.end());
                                     ReportFirstFailureAndRetry(error);
                                     updated();
                                   }));
}

// ---- Resets

void BattleModeServiceOnline::RequestStatus(Ids campaignIds) {
  if (campaignIds.empty()) return;
  TGetPlayerCampaignStatusListRequest request;
  request.CampaignIds = std::move(campaignIds);
  Call<GetPlayerCampaignStatusList>(request, {}, Engine::Bind<&BattleModeServiceOnline::ApplyStatus>(this),
                                    Engine::Bind<&BattleModeServiceOnline::ReportFirstFailureAndRetry>(this));
}

void BattleModeServiceOnline::ApplyStatus(const TGetPlayerCampaignStatusListResponse& response) {
  Ids ids;
  for (const TPlayerCampaignStatus& status : response.CampaignInfos) {
    const auto campaign = Find(status.CampaignId);
    if (campaign) campaign->Update(status);
    // Leaves out campaigns that are over: they have no updates, and the server might refuse the whole request for them.
    if (campaign || !TutorialStatus::IsOnRailsCompleted()) ids.push_back(status.CampaignId);
  }
  WaitForReset();
  if (!ids.empty()) RequestUpdatedCampaignsInfo(std::move(ids));
}

// Retries a failed update. Without it, a won stage wouldn't open the next one, and a new day would bring no new wins.
void BattleModeServiceOnline::Retry() {
  _resetPolling.HandleFailure(_globalTimeService->ServerTime());
  WaitForReset();
}

// Shows only the first of several failures to the player.
void BattleModeServiceOnline::ReportFirstFailureAndRetry(const ErrorResponse& error) {
  const bool isFirstFailure = !_resetPolling.HasFailed();
  Retry();
  if (isFirstFailure) _errors.NotifyError(error);
}

void BattleModeServiceOnline::WaitForReset() {
  int64_t next = RequestSchedule::Never;
  for (const auto& campaign : _campaigns) next = std::min(next, _resetPolling.NextFor(campaign->NextResetTime));
  next == RequestSchedule::Never ? _nextReset.Clear() : _nextReset.Set(next);
}

void BattleModeServiceOnline::HandleReset() {
  _resetPolling.HandleRequest(_globalTimeService->ServerTime());
  WaitForReset();
  Ids ids;
  for (const auto& campaign : _campaigns) {
    // 0 means that there is no reset, or that its time isn't known yet.
    const bool isDue = campaign->NextResetTime <= _globalTimeService->ServerTime();
    if (isDue || _outdated.contains(campaign->CampaignId())) ids.push_back(campaign->CampaignId());
  }
  RequestStatus(std::move(ids));
}

// ---- Battles

template <class Record>
static Record RecordOf(const StageInfo& stage) {
  Record record;
  record.StageId = stage.StageId();
  record.ActId = stage.Act->ActId();
  record.CampaignId = stage.Act->Chapter->Campaign->CampaignId();
  if constexpr (requires { record.ChapterId; }) record.ChapterId = stage.Act->Chapter->ChapterId();
  return record;
}

template <class TR>
static GIItemDropEntity::List DropsOf(const TypedParsedServiceResponse<TR>& reply) {
  GIItemDropEntity::List drops;
  PlayerItemDropAsync::ParseRequestDrops(reply.RequestItemDrops(), drops);
  return drops;
}

void BattleModeServiceOnline::RequestStartStage(const StageInfo& stage, Ids attackers,
                                                Engine::Callback<void(const TBattleParameters&)> started,
                                                Done refused) {
  auto request = RecordOf<TStartStageRequest>(stage);
  request.Attackers = std::move(attackers);
  auto handleStart = [this, started](const TBattleParameters& parameters) {
    StoreBattle("Campaign", parameters);
    started(parameters);
  };
  auto handleFailure = [this, refused, campaignId = std::string(request.CampaignId)](const ErrorResponse& error) {
    _errors.NotifyError(error);
    refused();
    // The player may have used up today's wins of the stage on another device.
    if (error.IsRefusal()) RequestUpdatedCampaignInfo(campaignId);
  };
  Call<StartStageV3>(request, {}, Engine::Bind(this, handleStart), Engine::Bind(this, handleFailure));
}

void BattleModeServiceOnline::RequestEndStage(const std::string& campaignId, EndedBattle battle,
                                              RewardsListener finished) {
  auto handleReply = [this, campaignId, finished](const TypedParsedServiceResponse<TBattleResume>& reply) {
    RequestUpdatedCampaignInfo(campaignId, [finished, drops = DropsOf(reply)] { finished(drops); });
  };
  auto handleFailure = [this, campaignId, finished](const ErrorResponse& error) {
    _errors.NotifyError(error);
    finished({});
    if (error.IsRefusal()) RequestUpdatedCampaignInfo(campaignId);  // the battle may have counted anyway
  };
  EndBattleRequest(std::move(battle), {}, Engine::Bind(this, handleReply), Engine::Bind(this, handleFailure));
}

// Reduces the remaining wins at once, because the player may want to win again before the update arrives.
static void CountWins(const std::shared_ptr<StageInfo>& stage, int32_t count) {
  const auto reduce = [count](int32_t& left) { left = std::max(0, left - count); };
  const auto model = stage->GameItem();
  ChapterInfo& chapter = *stage->Act->Chapter;
  if (model && model->WinLimit() > 0) reduce(stage->RemainingCompletionsInPeriod);
  if (chapter.IsChallenge()) reduce(chapter.ChallengeRemainingCompletions);
  MessageRouter::RaiseMessage(StageUpdatedMessage{stage});
}

void BattleModeServiceOnline::RequestStageAutoWin(const StageInfo& stage, int32_t autoWinCount,
                                                  RewardsListener finished) {
  auto request = RecordOf<TAutoWinRequest>(stage);
  request.WinMultiplier = int16_t(autoWinCount);
  auto reportDrops = [this, campaignId = std::string(request.CampaignId),
                      finished](const GIItemDropEntity::List& drops) {
    RequestUpdatedCampaignInfo(campaignId);
    finished(drops);
  };
  auto handleReply = [this, reportDrops, stageId = stage.StageId(),
                      autoWinCount](const TypedParsedServiceResponse<TAutoWinResponse>& reply) {
    if (const auto won = GetStageById(stageId)) CountWins(won, autoWinCount);
    reportDrops(DropsOf(reply));
  };
  Call<AutoWin>(request,
                {.Group = EServiceErrorGroup::BattleModes,
                 .Priority = RequestQueue::Immediate,
                 .AfterLostResponse = CallRules::ReloadThenFail},
                Engine::Bind(this, std::move(handleReply)),
                Engine::Bind(this, [reportDrops](const ErrorResponse& error) {
                  reportDrops(The<LostResponses>()->GainsSince(error));
                }));
}

void BattleModeServiceOnline::RefreshStage(const std::shared_ptr<StageInfo>& stage) {
  const std::string campaignId = CampaignOf(*stage).CampaignId();
  // If the campaign's data is out of date, only reloads it: the player may still have wins without paying.
  if (_outdated.contains(campaignId)) return RequestUpdatedCampaignInfo(campaignId);
  const auto mark = _refreshes.Begin(stage->StageId());
  if (!mark) return;
  // The player has paid. So if the update of the stage is lost, that of its campaign is requested until it arrives.
  const Done reloadCampaign =
      Engine::Bind(this, [this, campaignId, mark] { RequestUpdatedCampaignInfo(campaignId, [mark] {}); });
  auto updateStage = [stage, reloadCampaign](const TGetStageInfoResponse& response) {
    if (!response.CampaignStageInfo.IsSet()) return reloadCampaign();
    stage->Update(*response.CampaignStageInfo);
    MessageRouter::RaiseMessage(StageUpdatedMessage{stage});
  };
  const Done reloadStage = Engine::Bind(this, [this, stage, updateStage, reloadCampaign] {
    Call<GetUpdatedStageInfo>(RecordOf<TGetStageInfoRequest>(*stage), {}, updateStage, reloadCampaign);
  });
  auto handleFailure = [this, reloadStage](const ErrorResponse& error) {
    _errors.NotifyError(error);
    _inventoryService->MakeFailureAfterReload(reloadStage)(error);
  };
  Call<Client::RefreshStage>(RecordOf<TRefreshStageRequest>(*stage), {.AfterLostResponse = CallRules::FailThenReload},
                             reloadStage, Engine::Bind(this, handleFailure));
}

}  // namespace Quib
