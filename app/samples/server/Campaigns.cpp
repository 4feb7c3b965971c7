// The players' progress in the campaigns.

#include "app/samples/server/Campaigns.h"

#include "app/samples/server/Battles.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/LiveOps.h"
#include "app/samples/server/Quests.h"
#include "app/samples/server/RewardInfos.h"
#include "app/samples/server/Teams.h"
#include "protocol/campaign_lists.h"
#include "protocol/campaign_operations.h"
#include "protocol/campaign_progress.h"

namespace Quib::Samples {

using namespace Client;
using enum TECustomErrorType;

template <class Records>
static const auto& Find(const Records& records, const std::string& id) {
  for (const auto& record : records) {
    if (record.Id == id) return record;
  }
  ServerCall::Refuse(ERROR_CORE_CAMPAIGN_CONTROLLER_INVALID_REFERENCE, id);
}
static const TListFixedCampaignModelsResponse& Models(ServerCall& call) { return call.World.Of<Campaigns>().Models; }
static const TStage& StageOf(ServerCall& call, const std::string& id) {
  return Find(Models(call).ListStagesResponse->StageList, id);
}
static const TAct& ActOf(ServerCall& call, const std::string& id) {
  return Find(Models(call).ListActsResponse->ActList, id);
}

// Returns the progress in a stage. At midnight the wins and refreshes start again from zero; the stars stay.
static CampaignProgress::Stage& Progress(ServerCall& call, const std::string& stageId) {
  auto& progress = call.Player().Of<CampaignProgress>();
  const bool isKnown = progress.Day > 0;
  if (call.IsNewDay(progress.Day) && isKnown) {
    for (auto& [id, stage] : progress.Stages) stage.Wins = stage.Refreshes = 0;
  }
  return progress.Stages[stageId];
}

// ---- The player's progress

using Locks = std::vector<TELockReason>;  // empty: it is open
static void FillStatus(const Locks& locks, TUnlockStatus& status) {
  status.Enabled = locks.empty();
  if (!locks.empty()) status.LockReasonList = locks;
}

static void CheckLevel(ServerCall& call, const TLevelRange& range, Locks& locks) {
  const int32_t level = call.Player().Level;
  if (level < range.MinLevel) locks.push_back(TELockReason::BELOW_LEVEL);
  if (range.MaxLevel > 0 && level > range.MaxLevel) locks.push_back(TELockReason::ABOVE_LEVEL);
}
static void CheckDay(ServerCall& call, const std::vector<TEWeekDays>& days, Locks& locks) {
  static constexpr int64_t thursday = 3;  // January 1st, 1970, the first day of Unix time, was a Thursday
  const auto today = TEWeekDays((call.Today() + thursday) % 7);
  if (!days.empty() && std::ranges::find(days, today) == days.end()) locks.push_back(TELockReason::LOCKED_BY_DAY);
}

// Returns the number of wins left in this period; a large number if there is no limit.
static int32_t WinsLeft(ServerCall& call, const TStage& stage) {
  const int32_t limit = stage.AllowedCompletionsInPeriod;
  return limit < 1 ? 99 : limit - Progress(call, stage.Id).Wins;
}

// Returns how often the chapter can still be won today. Only chapters that are open on certain days have such a limit;
// below 0: no limit.
static int32_t ChallengesLeft(ServerCall& call, const TChapter& chapter) {
  if (chapter.DaysAvailable.empty()) return -1;
  int32_t left = chapter.AllowedCompletionsInPeriod;
  for (const auto& act : chapter.Acts) {
    for (const auto& stage : ActOf(call, act.ModelReference).Stages) {
      left -= Progress(call, stage.ModelReference).Wins;
    }
  }
  return std::max(left, 0);
}

static Locks LocksOf(ServerCall& call, const TChapter& chapter) {
  Locks locks;
  CheckLevel(call, *chapter.LevelRequirement, locks);
  CheckDay(call, chapter.DaysAvailable, locks);
  return locks;
}

static bool IsBeaten(ServerCall& call, const TAct& act) {
  return std::ranges::all_of(act.Stages,
                             [&](const auto& stage) { return Progress(call, stage.ModelReference).Stars > 0; });
}
static Locks LocksOf(ServerCall& call, const TAct& act) {
  Locks locks;
  const TAct* before = nullptr;
  for (const TChapter& chapter : Models(call).ListChaptersResponse->ChapterList) {
    for (size_t i = 1; i < chapter.Acts.size(); ++i) {
      if (chapter.Acts[i].ModelReference == act.Id) before = &ActOf(call, chapter.Acts[i - 1].ModelReference);
    }
  }
  if (act.RequiresPreviousCompletion && before && !IsBeaten(call, *before)) {
    locks.push_back(TELockReason::MISSING_PREVIOUS);
  }
  CheckLevel(call, *act.LevelRequirement, locks);
  return locks;
}

static TActInfo ActInfoOf(ServerCall& call, const std::string& actId) {
  const TAct& act = ActOf(call, actId);
  TActInfo info;
  info.ActId = actId;
  const Locks locks = LocksOf(call, act);
  FillStatus(locks, *info.Enabled);
  std::vector<TStageInfo> stages;
  bool isOpen = locks.empty();
  for (const auto& reference : act.Stages) {
    const TStage& stage = StageOf(call, reference.ModelReference);
    const CampaignProgress::Stage& progress = Progress(call, stage.Id);
    TStageInfo& stageInfo = stages.emplace_back();
    stageInfo.StageId = stage.Id;
    FillStatus(isOpen ? Locks() : Locks{TELockReason::MISSING_PREVIOUS}, *stageInfo.Enabled);
    stageInfo.MaximumStarCount = progress.Stars;
    stageInfo.RemainingCompletionsInPeriod = WinsLeft(call, stage);
    stageInfo.RefreshesInPeriod = progress.Refreshes;
    isOpen = isOpen && progress.Stars >= std::max<int32_t>(1, stage.StartCountToNextStage);
  }
  info.StageStatus = std::move(stages);
  return info;
}

static TCampaignInfo InfoOf(ServerCall& call, const std::string& campaignId) {
  TCampaignInfo info;
  info.CampaignId = campaignId;
  FillStatus({}, *info.Enabled);
  std::vector<TChapterInfo> chapters;
  for (const auto& chapter : Find(Models(call).ListCampaignsResponse->CampaignV2List, campaignId).Chapters) {
    TChapterInfo& chapterInfo = chapters.emplace_back();
    chapterInfo.ChapterId = chapter.ModelReference;
    const TChapter& model = Find(Models(call).ListChaptersResponse->ChapterList, chapter.ModelReference);
    FillStatus(LocksOf(call, model), *chapterInfo.Enabled);
    chapterInfo.RemainingCompletionsInPeriod = ChallengesLeft(call, model);
    std::vector<TActInfo> acts;
    for (const auto& act : model.Acts) {
      acts.push_back(ActInfoOf(call, act.ModelReference));
      for (const TStageInfo& stage : acts.back().StageStatus) {
        chapterInfo.EarnedStars = chapterInfo.EarnedStars + stage.MaximumStarCount;
        chapterInfo.TotalStars = chapterInfo.TotalStars + 3;
      }
    }
    chapterInfo.ActStatus = std::move(acts);
    info.EarnedStars = info.EarnedStars + chapterInfo.EarnedStars;
    info.TotalStars = info.TotalStars + chapterInfo.TotalStars;
  }
  info.ChaptersInfo = std::move(chapters);
  return info;
}

static void GetList(TListCampaignInfoResponse& response, ServerCall& call) {
  for (const TCampaignV2& campaign : Models(call).ListCampaignsResponse->CampaignV2List) {
    const bool isOver = campaign.CampaignType == TECampaignType::EVENT && !IsCampaignOn(call, campaign.Id);
    if (!isOver) response.CampaignInfo.push_back(InfoOf(call, campaign.Id));
  }
}
static const Endpoint _list("/campaign/v2/listCoreCampaigns", &GetList);

static void GetSome(const TGetCampaignInfoListRequest& request, TListCampaignInfoResponse& response, ServerCall& call) {
  for (const std::string& id : request.CampaignIds) response.CampaignInfo.push_back(InfoOf(call, id));
}
static const Endpoint _some("/campaign/v2/getUpdatedCampaignInfoList", &GetSome);

static void GetOne(const TGetCampaignInfoRequest& request, TGetCampaignInfoResponse& response, ServerCall& call) {
  response.CampaignInfo = InfoOf(call, request.CampaignId);
}
static const Endpoint _one("/campaign/v2/getUpdatedCampaignInfo", &GetOne);

static void GetStage(const TGetStageInfoRequest& request, TGetStageInfoResponse& response, ServerCall& call) {
  for (const TStageInfo& stage : ActInfoOf(call, request.ActId).StageStatus) {
    if (stage.StageId == request.StageId) response.CampaignStageInfo = stage;
  }
}
static const Endpoint _stage("/campaign/v2/getUpdatedStageInfo", &GetStage);

// Responds with the requested campaigns and all records that they consist of. Unknown ids are skipped.
static void GetModels(const TListCampaignModelsRequest& request, TListCampaignModelsResponse& response,
                      ServerCall& call) {
  const TListFixedCampaignModelsResponse& models = Models(call);
  const std::set<std::string> ids(request.CampaignIds.begin(), request.CampaignIds.end());
  for (const TCampaignV2& campaign : models.ListCampaignsResponse->CampaignV2List) {
    if (!ids.contains(campaign.Id)) continue;
    response.CampaignV2List.push_back(campaign);
    for (const auto& chapterReference : campaign.Chapters) {
      const TChapter& chapter = Find(models.ListChaptersResponse->ChapterList, chapterReference.ModelReference);
      response.ChapterList.push_back(chapter);
      for (const auto& actReference : chapter.Acts) {
        const TAct& act = ActOf(call, actReference.ModelReference);
        response.ActList.push_back(act);
        for (const auto& stage : act.Stages) response.StageList.push_back(StageOf(call, stage.ModelReference));
      }
    }
  }
  for (const TOfferCardsCampaign& cards : models.OfferCardsCampaignList) {
    if (ids.contains(cards.CampaignId)) response.OfferCardsCampaignList.push_back(cards);
  }
  response.RefreshScalingCostConfigList = models.RefreshScalingCostConfigList;
}
static const Endpoint _models("/campaign/v2/listCampaignModels", &GetModels);

static void GetStatus(const TGetPlayerCampaignStatusListRequest& request,
                      TGetPlayerCampaignStatusListResponse& response, ServerCall& call) {
  for (const std::string& id : request.CampaignIds) {
    TPlayerCampaignStatus& status = response.CampaignInfos.emplace_back();
    status.CampaignId = id;
    status.NextResetTime = call.NextMidnight();
  }
}
static const Endpoint _status("/campaign/v2/getPlayerCampaignStatusList", &GetStatus);

// ---- Battles

static void Pay(ServerCall& call, const TStage& stage, const std::string& actId, int32_t times = 1) {
  const std::string energy = ActOf(call, actId).StageBattleCostItemId;
  if (WinsLeft(call, stage) < times) ServerCall::Refuse(ERROR_CORE_CAMPAIGN_CONTROLLER_EXCEEDED_TRIES);
  const int32_t cost = stage.BattleCost * times;
  if (cost > 0) TakeEnergy(call, energy, cost);
}

static constexpr int32_t _experience = 20;  // for the player's account, per win

static void Reward(ServerCall& call, const std::string& stageId, int32_t stars) {
  CampaignProgress::Stage& progress = Progress(call, stageId);
  const TStage& stage = StageOf(call, stageId);
  const std::string hash = progress.Stars == 0 ? stage.InitialRewardHashReference : stage.SubsequentHashReference;
  for (const TItemDrop& drop : DrawReward(call, hash)) Drop(call, drop.ItemId, drop.Amount);
  Give(call, "account_xp", _experience);
  ++progress.Wins;
  progress.Stars = std::max(progress.Stars, stars);
  Count(call, GoalAction::WinAdventure);
  Count(call, GoalAction::WinStar, stars);
}

template <class References>
static bool Has(const References& references, const std::string& id) {
  return std::ranges::any_of(references, [&](const auto& one) { return one.ModelReference == id; });
}

// Returns the requested stage. Refuses the call if the stage doesn't belong to that act, chapter and campaign, or isn't
// open to the player.
template <class TRequest>
static const TStage& OpenStage(ServerCall& call, const TRequest& request, int32_t wins = 1) {
  const TCampaignV2& campaign = Find(Models(call).ListCampaignsResponse->CampaignV2List, request.CampaignId);
  const TChapter& chapter = Find(Models(call).ListChaptersResponse->ChapterList, request.ChapterId);
  const std::vector<TStageInfo> stages = ActInfoOf(call, request.ActId).StageStatus;
  const auto info = std::ranges::find(stages, request.StageId, &TStageInfo::StageId);
  const bool isThere = Has(campaign.Chapters, chapter.Id) && Has(chapter.Acts, request.ActId) && info != stages.end();
  const bool isOver = campaign.CampaignType == TECampaignType::EVENT && !IsCampaignOn(call, campaign.Id);
  if (!isThere || isOver || !info->Enabled->Enabled || !LocksOf(call, chapter).empty()) {
    ServerCall::Refuse(ERROR_CORE_CAMPAIGN_CONTROLLER_STAGE_UNAVAILABLE);
  }
  const int32_t left = ChallengesLeft(call, chapter);
  if (wins < 1 || (left >= 0 && left < wins)) ServerCall::Refuse(ERROR_CORE_CAMPAIGN_CONTROLLER_EXCEEDED_TRIES);
  return StageOf(call, request.StageId);
}

static void Start(const TStartStageRequest& request, TBattleParameters& response, ServerCall& call) {
  const TStage& stage = OpenStage(call, request);
  OpenBattle battle;
  battle.Mode = Battle::EVadovGameMode::Campaign;
  battle.FillsStarCrate = false;
  battle.RegionId = stage.RelatedRegion;
  std::vector<TBattleCharacter> attackers = AttackersOf(call, stage, request.Attackers), defenders;
  if (attackers.empty()) ServerCall::Refuse(ERROR_CORE_CAMPAIGN_CONTROLLER_MISSING_PARAMETERS);
  for (const TStageDefender& defender : stage.Defenders) AddFighter(call, defender, defenders);
  battle.Parameters.Attackers = std::move(attackers);
  battle.Parameters.Defenders = std::move(defenders);
  if (!stage.InjectedSkill.empty()) {
    TInjectedSkill skill;
    skill.InjectedSkill = stage.InjectedSkill;
    battle.Parameters.AttackerInjectedSkills = {skill};
  }
  battle.Finish = [id = std::string(stage.Id)](const TBattleResult& result, TBattleResume&, ServerCall& call) {
    if (result.Stars > 0) Reward(call, id, result.Stars);
  };
  response = Begin(call, std::move(battle), [&] { Pay(call, stage, request.ActId); });
  auto& teams = call.Player().Of<UsedTeams>();
  teams.ByMode.Campaign->AttackPerAct[request.ActId].CharacterIds = request.Attackers;
  teams.UpdatedAt = call.Time;
}
static const Endpoint _start("/campaign/v2/startStageV3", &Start);

static void WinAtOnce(const TAutoWinRequest& request, TAutoWinResponse&, ServerCall& call) {
  const TStage& stage = OpenStage(call, request, request.WinMultiplier);
  if (!stage.IsAutoWinEnabled || Progress(call, stage.Id).Stars < 3) {
    ServerCall::Refuse(ERROR_CORE_CAMPAIGN_CONTROLLER_STAGE_UNAVAILABLE);
  }
  Pay(call, stage, request.ActId, request.WinMultiplier);
  for (int32_t i = 0; i < request.WinMultiplier; ++i) Reward(call, stage.Id, 3);
  Count(call, GoalAction::WinBattle, request.WinMultiplier);
}
static const Endpoint _autoWin("/campaign/v2/autoWin", &WinAtOnce);

static void Refresh(const TRefreshStageRequest& request, ServerCall& call) {
  const TStage& stage = StageOf(call, request.StageId);
  if (WinsLeft(call, stage) > 0) ServerCall::Refuse(ERROR_CORE_CAMPAIGN_CONTROLLER_STILL_AVAILABLE_TRIES);
  if (AmountOf(call, "gems") < stage.RefreshCost) ServerCall::Refuse(ERROR_CORE_CAMPAIGN_CONTROLLER_NOT_ENOUGH_GEMS);
  Take(call, "gems", stage.RefreshCost);
  Progress(call, stage.Id).Wins = 0;
  ++Progress(call, stage.Id).Refreshes;
}
static const Endpoint _refresh("/campaign/v2/refreshStage", &Refresh);

}  // namespace Quib::Samples
