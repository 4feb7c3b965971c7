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
  Visit::Refuse(ERROR_CORE_CAMPAIGN_CONTROLLER_INVALID_REFERENCE, id);
}
static const TListFixedCampaignModelsResponse& Models(Visit& visit) { return visit.World.Of<Campaigns>().Models; }
static const TStage& StageOf(Visit& visit, const std::string& id) {
  return Find(Models(visit).ListStagesResponse->StageList, id);
}
static const TAct& ActOf(Visit& visit, const std::string& id) {
  return Find(Models(visit).ListActsResponse->ActList, id);
}

// Returns the progress in a stage. At midnight the wins and refreshes start again from zero; the stars stay.
static CampaignProgress::Stage& Progress(Visit& visit, const std::string& stageId) {
  auto& progress = visit.Player().Of<CampaignProgress>();
  const bool isKnown = progress.Day > 0;
  if (visit.IsNewDay(progress.Day) && isKnown) {
    for (auto& [id, stage] : progress.Stages) stage.Wins = stage.Refreshes = 0;
  }
  return progress.Stages[stageId];
}

// ---- The player's progress

using Locks = std::vector<TELockReason>;  // empty: it is open
static void Tell(const Locks& locks, TUnlockStatus& status) {
  status.Enabled = locks.empty();
  if (!locks.empty()) status.LockReasonList = locks;
}

static void CheckLevel(Visit& visit, const TLevelRange& range, Locks& locks) {
  const int32_t level = visit.Player().Level;
  if (level < range.MinLevel) locks.push_back(TELockReason::BELOW_LEVEL);
  if (range.MaxLevel > 0 && level > range.MaxLevel) locks.push_back(TELockReason::ABOVE_LEVEL);
}
static void CheckDay(Visit& visit, const std::vector<TEWeekDays>& days, Locks& locks) {
  static constexpr int64_t thursday = 3;  // January 1st, 1970, the first day of Unix time, was a Thursday
  const auto today = TEWeekDays((visit.Today() + thursday) % 7);
  if (!days.empty() && std::ranges::find(days, today) == days.end()) locks.push_back(TELockReason::LOCKED_BY_DAY);
}

// Returns the number of wins left in this period; a large number if there is no limit.
static int32_t WinsLeft(Visit& visit, const TStage& stage) {
  const int32_t limit = stage.AllowedCompletionsInPeriod;
  return limit < 1 ? 99 : limit - Progress(visit, stage.Id).Wins;
}

// Returns how often the chapter can still be won today. Only chapters that are open on certain days have such a limit;
// below 0: no limit.
static int32_t ChallengesLeft(Visit& visit, const TChapter& chapter) {
  if (chapter.DaysAvailable.empty()) return -1;
  int32_t left = chapter.AllowedCompletionsInPeriod;
  for (const auto& act : chapter.Acts) {
    for (const auto& stage : ActOf(visit, act.ModelReference).Stages) {
      left -= Progress(visit, stage.ModelReference).Wins;
    }
  }
  return std::max(left, 0);
}

static Locks LocksOf(Visit& visit, const TChapter& chapter) {
  Locks locks;
  CheckLevel(visit, *chapter.LevelRequirement, locks);
  CheckDay(visit, chapter.DaysAvailable, locks);
  return locks;
}

static bool IsBeaten(Visit& visit, const TAct& act) {
  return std::ranges::all_of(act.Stages,
                             [&](const auto& stage) { return Progress(visit, stage.ModelReference).Stars > 0; });
}
static Locks LocksOf(Visit& visit, const TAct& act) {
  Locks locks;
  const TAct* before = nullptr;
  for (const TChapter& chapter : Models(visit).ListChaptersResponse->ChapterList) {
    for (size_t i = 1; i < chapter.Acts.size(); ++i) {
      if (chapter.Acts[i].ModelReference == act.Id) before = &ActOf(visit, chapter.Acts[i - 1].ModelReference);
    }
  }
  if (act.RequiresPreviousCompletion && before && !IsBeaten(visit, *before)) {
    locks.push_back(TELockReason::MISSING_PREVIOUS);
  }
  CheckLevel(visit, *act.LevelRequirement, locks);
  return locks;
}

static TActInfo ActInfoOf(Visit& visit, const std::string& actId) {
  const TAct& act = ActOf(visit, actId);
  TActInfo info;
  info.ActId = actId;
  const Locks locks = LocksOf(visit, act);
  Tell(locks, *info.Enabled);
  std::vector<TStageInfo> stages;
  bool isOpen = locks.empty();
  for (const auto& reference : act.Stages) {
    const TStage& stage = StageOf(visit, reference.ModelReference);
    const CampaignProgress::Stage& progress = Progress(visit, stage.Id);
    TStageInfo& told = stages.emplace_back();
    told.StageId = stage.Id;
    Tell(isOpen ? Locks() : Locks{TELockReason::MISSING_PREVIOUS}, *told.Enabled);
    told.MaximumStarCount = progress.Stars;
    told.RemainingCompletionsInPeriod = WinsLeft(visit, stage);
    told.RefreshesInPeriod = progress.Refreshes;
    isOpen = isOpen && progress.Stars >= std::max<int32_t>(1, stage.StartCountToNextStage);
  }
  info.StageStatus = std::move(stages);
  return info;
}

static TCampaignInfo InfoOf(Visit& visit, const std::string& campaignId) {
  TCampaignInfo info;
  info.CampaignId = campaignId;
  Tell({}, *info.Enabled);
  std::vector<TChapterInfo> chapters;
  for (const auto& chapter : Find(Models(visit).ListCampaignsResponse->CampaignV2List, campaignId).Chapters) {
    TChapterInfo& told = chapters.emplace_back();
    told.ChapterId = chapter.ModelReference;
    const TChapter& model = Find(Models(visit).ListChaptersResponse->ChapterList, chapter.ModelReference);
    Tell(LocksOf(visit, model), *told.Enabled);
    told.RemainingCompletionsInPeriod = ChallengesLeft(visit, model);
    std::vector<TActInfo> acts;
    for (const auto& act : model.Acts) {
      acts.push_back(ActInfoOf(visit, act.ModelReference));
      for (const TStageInfo& stage : acts.back().StageStatus) {
        told.EarnedStars = told.EarnedStars + stage.MaximumStarCount;
        told.TotalStars = told.TotalStars + 3;
      }
    }
    told.ActStatus = std::move(acts);
    info.EarnedStars = info.EarnedStars + told.EarnedStars;
    info.TotalStars = info.TotalStars + told.TotalStars;
  }
  info.ChaptersInfo = std::move(chapters);
  return info;
}

static void TellList(TListCampaignInfoResponse& told, Visit& visit) {
  for (const TCampaignV2& campaign : Models(visit).ListCampaignsResponse->CampaignV2List) {
    const bool isOver = campaign.CampaignType == TECampaignType::EVENT && !IsCampaignOn(visit, campaign.Id);
    if (!isOver) told.CampaignInfo.push_back(InfoOf(visit, campaign.Id));
  }
}
static const Answer _list("/campaign/v2/listCoreCampaigns", &TellList);

static void TellSome(const TGetCampaignInfoListRequest& asked, TListCampaignInfoResponse& told, Visit& visit) {
  for (const std::string& id : asked.CampaignIds) told.CampaignInfo.push_back(InfoOf(visit, id));
}
static const Answer _some("/campaign/v2/getUpdatedCampaignInfoList", &TellSome);

static void TellOne(const TGetCampaignInfoRequest& asked, TGetCampaignInfoResponse& told, Visit& visit) {
  told.CampaignInfo = InfoOf(visit, asked.CampaignId);
}
static const Answer _one("/campaign/v2/getUpdatedCampaignInfo", &TellOne);

static void TellStage(const TGetStageInfoRequest& asked, TGetStageInfoResponse& told, Visit& visit) {
  for (const TStageInfo& stage : ActInfoOf(visit, asked.ActId).StageStatus) {
    if (stage.StageId == asked.StageId) told.CampaignStageInfo = stage;
  }
}
static const Answer _stage("/campaign/v2/getUpdatedStageInfo", &TellStage);

// Responds with the requested campaigns and all records that they consist of. Unknown ids are skipped.
static void TellModels(const TListCampaignModelsRequest& asked, TListCampaignModelsResponse& told, Visit& visit) {
  const TListFixedCampaignModelsResponse& models = Models(visit);
  const std::set<std::string> ids(asked.CampaignIds.begin(), asked.CampaignIds.end());
  for (const TCampaignV2& campaign : models.ListCampaignsResponse->CampaignV2List) {
    if (!ids.contains(campaign.Id)) continue;
    told.CampaignV2List.push_back(campaign);
    for (const auto& chapterReference : campaign.Chapters) {
      const TChapter& chapter = Find(models.ListChaptersResponse->ChapterList, chapterReference.ModelReference);
      told.ChapterList.push_back(chapter);
      for (const auto& actReference : chapter.Acts) {
        const TAct& act = ActOf(visit, actReference.ModelReference);
        told.ActList.push_back(act);
        for (const auto& stage : act.Stages) told.StageList.push_back(StageOf(visit, stage.ModelReference));
      }
    }
  }
  for (const TOfferCardsCampaign& cards : models.OfferCardsCampaignList) {
    if (ids.contains(cards.CampaignId)) told.OfferCardsCampaignList.push_back(cards);
  }
  told.RefreshScalingCostConfigList = models.RefreshScalingCostConfigList;
}
static const Answer _models("/campaign/v2/listCampaignModels", &TellModels);

static void TellStatus(const TGetPlayerCampaignStatusListRequest& asked, TGetPlayerCampaignStatusListResponse& told,
                       Visit& visit) {
  for (const std::string& id : asked.CampaignIds) {
    TPlayerCampaignStatus& status = told.CampaignInfos.emplace_back();
    status.CampaignId = id;
    status.NextResetTime = visit.NextMidnight();
  }
}
static const Answer _status("/campaign/v2/getPlayerCampaignStatusList", &TellStatus);

// ---- Battles

static void Pay(Visit& visit, const TStage& stage, const std::string& actId, int32_t times = 1) {
  const std::string energy = ActOf(visit, actId).StageBattleCostItemId;
  if (WinsLeft(visit, stage) < times) Visit::Refuse(ERROR_CORE_CAMPAIGN_CONTROLLER_EXCEEDED_TRIES);
  const int32_t cost = stage.BattleCost * times;
  if (cost > 0) TakeEnergy(visit, energy, cost);
}

static constexpr int32_t _experience = 20;  // for the player's account, per win

static void Reward(Visit& visit, const std::string& stageId, int32_t stars) {
  CampaignProgress::Stage& progress = Progress(visit, stageId);
  const TStage& stage = StageOf(visit, stageId);
  const std::string hash = progress.Stars == 0 ? stage.InitialRewardHashReference : stage.SubsequentHashReference;
  for (const TItemDrop& drop : DrawReward(visit, hash)) Drop(visit, drop.ItemId, drop.Amount);
  Give(visit, "account_xp", _experience);
  ++progress.Wins;
  progress.Stars = std::max(progress.Stars, stars);
  Count(visit, Feat::WinAdventure);
  Count(visit, Feat::WinStar, stars);
}

template <class References>
static bool Has(const References& references, const std::string& id) {
  return std::ranges::any_of(references, [&](const auto& one) { return one.ModelReference == id; });
}

// Returns the requested stage. Refuses the call if the stage doesn't belong to that act, chapter and campaign, or isn't
// open to the player.
template <class Asked>
static const TStage& OpenStage(Visit& visit, const Asked& asked, int32_t wins = 1) {
  const TCampaignV2& campaign = Find(Models(visit).ListCampaignsResponse->CampaignV2List, asked.CampaignId);
  const TChapter& chapter = Find(Models(visit).ListChaptersResponse->ChapterList, asked.ChapterId);
  const std::vector<TStageInfo> stages = ActInfoOf(visit, asked.ActId).StageStatus;
  const auto info = std::ranges::find(stages, asked.StageId, &TStageInfo::StageId);
  const bool isThere = Has(campaign.Chapters, chapter.Id) && Has(chapter.Acts, asked.ActId) && info != stages.end();
  const bool isOver = campaign.CampaignType == TECampaignType::EVENT && !IsCampaignOn(visit, campaign.Id);
  if (!isThere || isOver || !info->Enabled->Enabled || !LocksOf(visit, chapter).empty()) {
    Visit::Refuse(ERROR_CORE_CAMPAIGN_CONTROLLER_STAGE_UNAVAILABLE);
  }
  const int32_t left = ChallengesLeft(visit, chapter);
  if (wins < 1 || (left >= 0 && left < wins)) Visit::Refuse(ERROR_CORE_CAMPAIGN_CONTROLLER_EXCEEDED_TRIES);
  return StageOf(visit, asked.StageId);
}

static void Start(const TStartStageRequest& asked, TBattleParameters& told, Visit& visit) {
  const TStage& stage = OpenStage(visit, asked);
  OpenBattle battle;
  battle.Mode = Battle::EVadovGameMode::Campaign;
  battle.FillsStarCrate = false;
  battle.RegionId = stage.RelatedRegion;
  std::vector<TBattleCharacter> attackers = AttackersOf(visit, stage, asked.Attackers), defenders;
  if (attackers.empty()) Visit::Refuse(ERROR_CORE_CAMPAIGN_CONTROLLER_MISSING_PARAMETERS);
  for (const TStageDefender& defender : stage.Defenders) AddFighter(visit, defender, defenders);
  battle.Parameters.Attackers = std::move(attackers);
  battle.Parameters.Defenders = std::move(defenders);
  if (!stage.InjectedSkill.empty()) {
    TInjectedSkill skill;
    skill.InjectedSkill = stage.InjectedSkill;
    battle.Parameters.AttackerInjectedSkills = {skill};
  }
  battle.Finish = [id = std::string(stage.Id)](const TBattleResult& result, TBattleResume&, Visit& visit) {
    if (result.Stars > 0) Reward(visit, id, result.Stars);
  };
  told = Begin(visit, std::move(battle), [&] { Pay(visit, stage, asked.ActId); });
  auto& teams = visit.Player().Of<UsedTeams>();
  teams.ByMode.Campaign->AttackPerAct[asked.ActId].CharacterIds = asked.Attackers;
  teams.UpdatedAt = visit.Time;
}
static const Answer _start("/campaign/v2/startStageV3", &Start);

static void WinAtOnce(const TAutoWinRequest& asked, TAutoWinResponse&, Visit& visit) {
  const TStage& stage = OpenStage(visit, asked, asked.WinMultiplier);
  if (!stage.IsAutoWinEnabled || Progress(visit, stage.Id).Stars < 3) {
    Visit::Refuse(ERROR_CORE_CAMPAIGN_CONTROLLER_STAGE_UNAVAILABLE);
  }
  Pay(visit, stage, asked.ActId, asked.WinMultiplier);
  for (int32_t i = 0; i < asked.WinMultiplier; ++i) Reward(visit, stage.Id, 3);
  Count(visit, Feat::WinBattle, asked.WinMultiplier);
}
static const Answer _autoWin("/campaign/v2/autoWin", &WinAtOnce);

static void Refresh(const TRefreshStageRequest& asked, Visit& visit) {
  const TStage& stage = StageOf(visit, asked.StageId);
  if (WinsLeft(visit, stage) > 0) Visit::Refuse(ERROR_CORE_CAMPAIGN_CONTROLLER_STILL_AVAILABLE_TRIES);
  if (AmountOf(visit, "gems") < stage.RefreshCost) Visit::Refuse(ERROR_CORE_CAMPAIGN_CONTROLLER_NOT_ENOUGH_GEMS);
  Take(visit, "gems", stage.RefreshCost);
  Progress(visit, stage.Id).Wins = 0;
  ++Progress(visit, stage.Id).Refreshes;
}
static const Answer _refresh("/campaign/v2/refreshStage", &Refresh);

}  // namespace Quib::Samples
