// Daily goals, quests, event quests, and the battle pass. Recurring ones have new ids each day or season:
// "goal_battles@20500".

#include "app/samples/server/Quests.h"

#include <algorithm>

#include "app/samples/server/EventEnds.h"
#include "app/samples/server/Gadgets.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Stores.h"
#include "protocol/battle_pass.h"
#include "protocol/envelope.h"

namespace Quib::Samples {

using namespace Client;
using enum TEQuestState;
using Quests = std::vector<TQuest>;

static constexpr int64_t _day = 24 * 60 * 60 * 1000;
static constexpr Field<Quests> TGetQuestsResponse::* _lists[] = {
    &TGetQuestsResponse::DailyQuests, &TGetQuestsResponse::RegularSideQuests, &TGetQuestsResponse::EventQuests,
    &TGetQuestsResponse::EventQuestsHeaders};

TQuest* PlayerQuests::Find(const std::string& id) {
  if (All.DailyQuestsHeader->Id == id) return &*All.DailyQuestsHeader;
  for (auto list : _lists) {
    for (TQuest& quest : All.*list) {
      if (quest.Id == id) return &quest;
    }
  }
  return nullptr;
}

// ---- Days and seasons

static std::string InPeriod(const std::string& id, int64_t time, int64_t length) {
  return id + "@" + std::to_string(time / length);
}

struct ExtendedEvents {  // extended events, each with its start and its new end
  std::map<std::string, std::pair<int64_t, int64_t>> ById;
};

static TGetQuestsResponse QuestsNow(ServerCall& call) {
  const int64_t time = call.Time;
  auto all = Authored<TGetQuestsResponse>("quests");
  std::map<std::string, std::string> idsNow;
  const auto rename = [&](TQuest& quest, int64_t begin, int64_t length) {
    idsNow[quest.Id] = InPeriod(quest.Id, begin, length);
    quest.Id = idsNow[quest.Id];
  };
  rename(*all.DailyQuestsHeader, time, _day);
  for (TQuest& goal : all.DailyQuests) rename(goal, time, _day);
  for (TQuestLiveOpsEvent& event : all.EventQuestsEvents) {
    const int64_t length = event.Duration;
    auto [begin, end] = call.World.Of<ExtendedEvents>().ById[event.Id];
    if (end <= time) begin = time / length * length, end = begin + length;
    event.Id = InPeriod(event.Id, begin, length);
    event.StartDate = begin;
    event.ClaimDate = event.EndDate = end;
    for (std::string& id : event.RelatedQuests) {
      for (auto list : {&TGetQuestsResponse::EventQuests, &TGetQuestsResponse::EventQuestsHeaders}) {
        const auto quest = std::ranges::find(all.*list, id, &TQuest::Id);
        if (quest != (all.*list).end()) rename(*quest, begin, length);
      }
      id = idsNow.at(id);
    }
  }
  return all;
}

static const EventEnds _ends([](ServerCall& call, int64_t by) {
  for (const TQuestLiveOpsEvent& event : QuestsNow(call).EventQuestsEvents) {
    call.World.Of<ExtendedEvents>().ById[event.Id.substr(0, event.Id.find('@'))] = {event.StartDate,
                                                                                    event.EndDate + by};
  }
  for (auto& [id, player] : call.World.Players) player.Of<PlayerQuests>().Day = -1;  // they are created again
});

// Returns the player's quests. On a new day, quests that still exist keep their progress.
static PlayerQuests& QuestsOf(ServerCall& call) {
  auto& quests = call.Player().Of<PlayerQuests>();
  if (!call.IsNewDay(quests.Day)) return quests;
  TGetQuestsResponse now = QuestsNow(call);
  if (!quests.All.RegularSideQuests.empty()) now.RegularSideQuests = quests.All.RegularSideQuests;
  const auto keep = [&](TQuest& quest) {
    if (const TQuest* known = quests.Find(quest.Id)) {
      quest = TQuest(*known);
      return;
    }
    quests.ChangedAt[quest.Id] = call.Time;
    if (!quests.BeginsAtNothing) return;
    quest.Progress->CurrentProgress = 0;
    quest.Progress->State = AVAILABLE;
  };
  keep(*now.DailyQuestsHeader);
  for (auto list : _lists) std::ranges::for_each(now.*list, keep);
  quests.All = std::move(now);
  return quests;
}

// ---- Sending quests

// Responds with the quests that are new to the client or have changed. Removed quests are only reported as over.
static void GetQuests(const TGetQuestsRequest& request, TGetQuestsResponse& response, ServerCall& call) {
  PlayerQuests& quests = QuestsOf(call);
  const auto isNews = [&](const TQuest& quest) {
    const bool hasChanged = quests.ChangedAt[quest.Id] >= request.ModifiedSince;
    return hasChanged || (quest.Progress->State != COMPLETED && !request.QuestsSeen.contains(std::string(quest.Id)));
  };
  const TGetQuestsResponse authored = Authored<TGetQuestsResponse>("quests");
  for (auto list : _lists) {
    std::ranges::copy_if(quests.All.*list, std::back_inserter(response.*list), isNews);
    for (const std::string& seen : request.QuestsSeen) {
      const std::string name = seen.substr(0, seen.find('@'));
      const bool isOfList = std::ranges::find(authored.*list, name, &TQuest::Id) != (authored.*list).end();
      if (!isOfList || quests.Find(seen)) continue;
      TQuest& over = (response.*list).emplace_back();
      over.Id = seen;
      over.Progress->State = UNAVAILABLE;
    }
  }
  if (isNews(quests.All.DailyQuestsHeader)) response.DailyQuestsHeader = quests.All.DailyQuestsHeader;
  response.EventQuestsEvents = quests.All.EventQuestsEvents;
  response.Now = call.Time;
  response.DailyQuestsNextResetAt = call.NextMidnight();
}
static const Endpoint _get("/quests2/get", &GetQuests);

static void SetState(PlayerQuests& quests, TQuest& quest, TEQuestState state, int64_t time) {
  quest.Progress->State = state;
  quests.ChangedAt[quest.Id] = time;
}

// ---- Progress

struct CountedQuest {
  const char* Quest;  // the beginning of its id
  GoalAction Action;
  std::string_view Of = "";  // counts only this item or kind; "": all
};
static constexpr CountedQuest _countedQuests[] = {
    {"goal_battles", GoalAction::WinBattle},
    {"goal_potions", GoalAction::UsePotion},
    {"goal_spins", GoalAction::SpinWheel},
    {"all_goals", GoalAction::ReachGoal, "goal"},
    {"quest_levels", GoalAction::RaiseHero},
    {"quest_stars", GoalAction::WinStar},
    {"harvest_wood", GoalAction::Get, "wood"},
    {"harvest_iron", GoalAction::Get, "iron"},
    {"harvest_gold", GoalAction::Get, "gold"},
    {"harvest_potions", GoalAction::UsePotion},
    {"harvest_battles", GoalAction::WinAdventure},
    {"harvest_stars", GoalAction::WinStar},
    {"harvest_all", GoalAction::ReachGoal, "harvest"},
    {"season_points", GoalAction::WinPoint},
    {"milestone", GoalAction::WinPoint},
};

static bool Counts(const TQuest& quest, GoalAction action, const std::string& what) {
  return std::ranges::any_of(_countedQuests, [&](const CountedQuest& one) {
    return one.Action == action && quest.Id.starts_with(one.Quest) && (one.Of.empty() || one.Of == what);
  });
}

void Count(ServerCall& call, GoalAction action, int64_t times, const std::string& what) {
  PlayerQuests& quests = QuestsOf(call);
  const auto advance = [&](TQuest& quest) {
    TQuestProgress& progress = *quest.Progress;
    if (progress.State != AVAILABLE || !Counts(quest, action, what)) return;
    progress.CurrentProgress = std::min<int64_t>(progress.CurrentProgress + times, progress.RequiredProgress);
    const bool isReached = progress.CurrentProgress == progress.RequiredProgress;
    SetState(quests, quest, isReached ? CLAIMABLE : AVAILABLE, call.Time);
    if (!isReached || action == GoalAction::WinPoint) return;
    Count(call, GoalAction::ReachGoal, 1, quest.Id.substr(0, quest.Id.find('_')));
    Count(call, GoalAction::WinPoint);  // each completed goal also gives a point for the season
  };
  advance(*quests.All.DailyQuestsHeader);
  for (auto list : _lists) std::ranges::for_each(quests.All.*list, advance);
}

// ---- Claims

static void Reward(ServerCall& call, const std::vector<TItemDrop>& rewards) {
  for (const TItemDrop& reward : rewards) {
    if (!GiveGadget(call, reward.ItemId)) Drop(call, reward.ItemId, reward.Amount);
  }
}

static void OpenNext(PlayerQuests& quests, const TQuest& claimed, int64_t time) {
  if (!claimed.NextQuest.IsSet()) return;
  TQuest next;
  next.Id = claimed.NextQuest->Id;
  next.Config = claimed.NextQuest->Config;
  next.Progress->RequiredProgress = claimed.Progress->RequiredProgress * 2;
  SetState(quests, next, AVAILABLE, time);
  quests.All.RegularSideQuests.push_back(std::move(next));
}

static void Claim(const TClaimQuestsRewardsRequest& request, TClaimQuestsRewardsResponse& response, ServerCall& call) {
  PlayerQuests& quests = QuestsOf(call);
  for (const std::string& id : request.Quests) {
    TQuest* quest = quests.Find(id);
    if (!quest || quest->Progress->State != CLAIMABLE || quests.Refused.contains(id)) {
      response.FailedQuests.push_back(id);
      continue;
    }
    Reward(call, quest->Config->Rewards);
    SetState(quests, *quest, COMPLETED, call.Time);
    ++quests.Claimed;
    quests.LastClaimed = quest->Config->Title;
    OpenNext(quests, TQuest(*quest), call.Time);
  }
}
static const Endpoint _claim("/quests2/claim", &Claim);

// ---- The battle pass

static bool HasPremium(const PlayerQuests& quests, ServerCall& call) {
  const auto hasBought = [&](const char* product) { return PurchasesOf(call.Player(), product) > 0; };
  return quests.HasPremiumBattlePass || hasBought("product_season") || hasBought("product_season_rich");
}

static void GetPremium(TBattlePassGetPlayerStatusResponse& response, ServerCall& call) {
  response.Premium = HasPremium(QuestsOf(call), call);
}
static const Endpoint _premium("/battlePass/getPlayerStatus", &GetPremium);

static void ClaimAll(const TBattlePassClaimAllQuestsRequest& request, ServerCall& call) {
  PlayerQuests& quests = QuestsOf(call);
  const auto& events = quests.All.EventQuestsEvents;
  const auto season = std::ranges::find(events, request.EventId, &TQuestLiveOpsEvent::Id);
  if (season == events.end()) ServerCall::Refuse(TECustomErrorType::ERROR_QUEST_REWARD, request.EventId);
  const bool isPremium = HasPremium(quests, call);
  bool isClaimed = false;
  for (const std::string& id : season->RelatedQuests) {
    TQuest& milestone = *quests.Find(id);
    if (milestone.Progress->State == CLAIMABLE) {
      Reward(call, milestone.Config->Rewards);
      SetState(quests, milestone, CLAIMABLE_PREMIUM, call.Time);
      isClaimed = true;
    }
    if (milestone.Progress->State == CLAIMABLE_PREMIUM && isPremium) {
      Reward(call, milestone.Config->PremiumRewards);
      SetState(quests, milestone, COMPLETED, call.Time);
      isClaimed = true;
    }
  }
  if (!isClaimed) ServerCall::Refuse(TECustomErrorType::ERROR_QUEST_QUEST_NOT_CLAIMABLE, request.EventId);
}
static const Endpoint _claimAll("/battlePass/claimAllQuests", &ClaimAll);

}  // namespace Quib::Samples
