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

struct LongerEvents {  // extended events, each with its start and its new end
  std::map<std::string, std::pair<int64_t, int64_t>> ById;
};

static TGetQuestsResponse QuestsNow(Visit& visit) {
  const int64_t time = visit.Time;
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
    auto [begin, end] = visit.World.Of<LongerEvents>().ById[event.Id];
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

static const EventEnds _ends([](Visit& visit, int64_t by) {
  for (const TQuestLiveOpsEvent& event : QuestsNow(visit).EventQuestsEvents) {
    visit.World.Of<LongerEvents>().ById[event.Id.substr(0, event.Id.find('@'))] = {event.StartDate, event.EndDate + by};
  }
  for (auto& [id, player] : visit.World.Players) player.Of<PlayerQuests>().Day = -1;  // they are created again
});

// Returns the player's quests. On a new day, quests that still exist keep their progress.
static PlayerQuests& QuestsOf(Visit& visit) {
  auto& quests = visit.Player().Of<PlayerQuests>();
  if (!visit.IsNewDay(quests.Day)) return quests;
  TGetQuestsResponse now = QuestsNow(visit);
  if (!quests.All.RegularSideQuests.empty()) now.RegularSideQuests = quests.All.RegularSideQuests;
  const auto keep = [&](TQuest& quest) {
    if (const TQuest* his = quests.Find(quest.Id)) {
      quest = TQuest(*his);
      return;
    }
    quests.ChangedAt[quest.Id] = visit.Time;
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
static void Tell(const TGetQuestsRequest& asked, TGetQuestsResponse& told, Visit& visit) {
  PlayerQuests& quests = QuestsOf(visit);
  const auto isNews = [&](const TQuest& quest) {
    const bool hasChanged = quests.ChangedAt[quest.Id] >= asked.ModifiedSince;
    return hasChanged || (quest.Progress->State != COMPLETED && !asked.QuestsSeen.contains(std::string(quest.Id)));
  };
  const TGetQuestsResponse authored = Authored<TGetQuestsResponse>("quests");
  for (auto list : _lists) {
    std::ranges::copy_if(quests.All.*list, std::back_inserter(told.*list), isNews);
    for (const std::string& seen : asked.QuestsSeen) {
      const std::string name = seen.substr(0, seen.find('@'));
      const bool isOfList = std::ranges::find(authored.*list, name, &TQuest::Id) != (authored.*list).end();
      if (!isOfList || quests.Find(seen)) continue;
      TQuest& over = (told.*list).emplace_back();
      over.Id = seen;
      over.Progress->State = UNAVAILABLE;
    }
  }
  if (isNews(quests.All.DailyQuestsHeader)) told.DailyQuestsHeader = quests.All.DailyQuestsHeader;
  told.EventQuestsEvents = quests.All.EventQuestsEvents;
  told.Now = visit.Time;
  told.DailyQuestsNextResetAt = visit.NextMidnight();
}
static const Answer _get("/quests2/get", &Tell);

static void SetState(PlayerQuests& quests, TQuest& quest, TEQuestState state, int64_t time) {
  quest.Progress->State = state;
  quests.ChangedAt[quest.Id] = time;
}

// ---- Progress

struct Wish {
  const char* Quest;  // the beginning of its id
  Feat Counted;
  std::string_view Of = "";  // counts only this item or kind; "": all
};
static constexpr Wish _wishes[] = {
    {"goal_battles", Feat::WinBattle},
    {"goal_potions", Feat::UsePotion},
    {"goal_spins", Feat::SpinWheel},
    {"all_goals", Feat::ReachGoal, "goal"},
    {"quest_levels", Feat::RaiseHero},
    {"quest_stars", Feat::WinStar},
    {"harvest_wood", Feat::Get, "wood"},
    {"harvest_iron", Feat::Get, "iron"},
    {"harvest_gold", Feat::Get, "gold"},
    {"harvest_potions", Feat::UsePotion},
    {"harvest_battles", Feat::WinAdventure},
    {"harvest_stars", Feat::WinStar},
    {"harvest_all", Feat::ReachGoal, "harvest"},
    {"season_points", Feat::WinPoint},
    {"milestone", Feat::WinPoint},
};

static bool Asks(const TQuest& quest, Feat feat, const std::string& what) {
  return std::ranges::any_of(_wishes, [&](const Wish& wish) {
    return wish.Counted == feat && quest.Id.starts_with(wish.Quest) && (wish.Of.empty() || wish.Of == what);
  });
}

void Count(Visit& visit, Feat feat, int64_t times, const std::string& what) {
  PlayerQuests& quests = QuestsOf(visit);
  const auto advance = [&](TQuest& quest) {
    TQuestProgress& progress = *quest.Progress;
    if (progress.State != AVAILABLE || !Asks(quest, feat, what)) return;
    progress.CurrentProgress = std::min<int64_t>(progress.CurrentProgress + times, progress.RequiredProgress);
    const bool isReached = progress.CurrentProgress == progress.RequiredProgress;
    SetState(quests, quest, isReached ? CLAIMABLE : AVAILABLE, visit.Time);
    if (!isReached || feat == Feat::WinPoint) return;
    Count(visit, Feat::ReachGoal, 1, quest.Id.substr(0, quest.Id.find('_')));
    Count(visit, Feat::WinPoint);  // each completed goal also gives a point for the season
  };
  advance(*quests.All.DailyQuestsHeader);
  for (auto list : _lists) std::ranges::for_each(quests.All.*list, advance);
}

// ---- Claims

static void Reward(Visit& visit, const std::vector<TItemDrop>& rewards) {
  for (const TItemDrop& reward : rewards) {
    if (!GiveGadget(visit, reward.ItemId)) Drop(visit, reward.ItemId, reward.Amount);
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

static void Claim(const TClaimQuestsRewardsRequest& asked, TClaimQuestsRewardsResponse& told, Visit& visit) {
  PlayerQuests& quests = QuestsOf(visit);
  for (const std::string& id : asked.Quests) {
    TQuest* quest = quests.Find(id);
    if (!quest || quest->Progress->State != CLAIMABLE || quests.Refused.contains(id)) {
      told.FailedQuests.push_back(id);
      continue;
    }
    Reward(visit, quest->Config->Rewards);
    SetState(quests, *quest, COMPLETED, visit.Time);
    ++quests.Claimed;
    quests.LastClaimed = quest->Config->Title;
    OpenNext(quests, TQuest(*quest), visit.Time);
  }
}
static const Answer _claim("/quests2/claim", &Claim);

// ---- The battle pass

static bool HasPremium(const PlayerQuests& quests, Visit& visit) {
  const auto hasBought = [&](const char* product) { return PurchasesOf(visit.Player(), product) > 0; };
  return quests.HasPremiumBattlePass || hasBought("product_season") || hasBought("product_season_rich");
}

static void TellPremium(TBattlePassGetPlayerStatusResponse& told, Visit& visit) {
  told.Premium = HasPremium(QuestsOf(visit), visit);
}
static const Answer _premium("/battlePass/getPlayerStatus", &TellPremium);

static void ClaimAll(const TBattlePassClaimAllQuestsRequest& asked, Visit& visit) {
  PlayerQuests& quests = QuestsOf(visit);
  const auto& events = quests.All.EventQuestsEvents;
  const auto season = std::ranges::find(events, asked.EventId, &TQuestLiveOpsEvent::Id);
  if (season == events.end()) Visit::Refuse(TECustomErrorType::ERROR_QUEST_REWARD, asked.EventId);
  const bool isPremium = HasPremium(quests, visit);
  bool isClaimed = false;
  for (const std::string& id : season->RelatedQuests) {
    TQuest& milestone = *quests.Find(id);
    if (milestone.Progress->State == CLAIMABLE) {
      Reward(visit, milestone.Config->Rewards);
      SetState(quests, milestone, CLAIMABLE_PREMIUM, visit.Time);
      isClaimed = true;
    }
    if (milestone.Progress->State == CLAIMABLE_PREMIUM && isPremium) {
      Reward(visit, milestone.Config->PremiumRewards);
      SetState(quests, milestone, COMPLETED, visit.Time);
      isClaimed = true;
    }
  }
  if (!isClaimed) Visit::Refuse(TECustomErrorType::ERROR_QUEST_QUEST_NOT_CLAIMABLE, asked.EventId);
}
static const Answer _claimAll("/battlePass/claimAllQuests", &ClaimAll);

}  // namespace Quib::Samples
