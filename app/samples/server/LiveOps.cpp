// Temporary events: banners that take turns, a featured character of the day, and rewards that each player gets
// periodically.

#include "app/samples/server/LiveOps.h"

#include "app/samples/server/Alliances.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/EventEnds.h"
#include "app/samples/server/Inventory.h"
#include "protocol/character_tags.h"
#include "protocol/envelope.h"
#include "protocol/scheduled_rewards.h"

namespace Quib::Samples {

using namespace Client;

static constexpr int64_t _day = 24 * 60 * 60 * 1000;

static const TListModelsResponse& Models(ServerCall& call) { return call.World.Of<Catalogue>().Models; }

// ---- Events. Each banner of the catalogue has its own day, and is announced until then

struct CampaignEvents {
  int64_t Opened = 0;
};
static int64_t Opened(ServerCall& call) {
  int64_t& opened = call.World.Of<CampaignEvents>().Opened;
  if (opened == 0) opened = call.Time;
  return opened;
}
static std::vector<TPlayerLiveOpsEvent> EventsOfCampaigns(ServerCall& call) {
  const int64_t opened = Opened(call);
  std::vector<TPlayerLiveOpsEvent> events;
  for (const TCampaignLiveOpsEvent& one : Models(call).CampaignLiveOpsEventListResponse->CampaignLiveOpsEventList) {
    TPlayerLiveOpsEvent& event = events.emplace_back();
    event.LiveopsEventId = one.Id;
    event.Id = "my_" + one.Id;
    event.StartDate = opened + one.StartDate;
    event.EndDate = opened + one.EndDate;
    event.StartedDate = event.EndDate - one.Duration;  // the game counts the duration from this time
    event.State = call.Time < event.EndDate ? TELiveOpsEventState::STARTED : TELiveOpsEventState::ENDED;
  }
  return events;
}

bool IsCampaignOn(ServerCall& call, const std::string& campaignId) {
  const auto& models = Models(call).CampaignLiveOpsEventListResponse->CampaignLiveOpsEventList;
  const std::vector<TPlayerLiveOpsEvent> events = EventsOfCampaigns(call);  // in the same order
  for (size_t i = 0; i < events.size(); ++i) {
    if (models[i].CampaignId == campaignId) return events[i].State == TELiveOpsEventState::STARTED;
  }
  return false;
}

static const EventEnds _ends([](ServerCall& call, int64_t by) {
  auto& models = call.World.Of<Catalogue>().Models.CampaignLiveOpsEventListResponse->CampaignLiveOpsEventList;
  for (TCampaignLiveOpsEvent& event : models) EventEnds::Move(event, call.Time - Opened(call), by);
});

struct Shopper {
  // As of the last update of the events: no offer may appear between two updates, because the game wouldn't learn of
  // it.
  bool HasBought = false;
};

// Adds an event for each offer with a duration; it starts again when it has ended. Offers that pop up last a day if the
// player has bought something.
static void AddOffers(ServerCall& call, std::vector<TPlayerLiveOpsEvent>& events) {
  for (TStoreOffersLiveOpsEvent offer : Models(call).StoreOffersLiveOpsEventListResponse->StoreOffersLiveOpsEventList) {
    const bool popsUp =
        offer.Merchandising.contains("InterstitialOffer") || offer.Merchandising.contains("Interstitial");
    if (popsUp && call.Player().Of<Shopper>().HasBought) offer.Duration = _day;
    if (offer.Duration < 1) continue;
    TPlayerLiveOpsEvent& event = events.emplace_back();
    event.LiveopsEventId = offer.Id;
    event.Id = "my_" + offer.Id;
    event.State = TELiveOpsEventState::STARTED;
    event.StartDate = call.Time / offer.Duration * offer.Duration;
    event.StartedDate = event.StartDate;
    event.EndDate = event.StartDate + offer.Duration;
  }
}

static void UpdateEvents(ServerCall& call, TListPlayerModelsResponse& items) {
  auto& events = items.PlayerLiveOpsEventListResponse->PlayerLiveOpsEventList;
  events.clear();
  const auto& banners = Models(call).CarouselBannerLiveOpsEventListResponse->CarouselBannerLiveOpsEventList;
  const int64_t today = call.Today(), count = int64_t(banners.size());
  for (int64_t i = 0; i < count; ++i) {
    const int64_t day = today + (i + count - today % count) % count;
    TPlayerLiveOpsEvent& event = events.emplace_back();
    event.LiveopsEventId = banners[size_t(i)].Id;
    event.Id = "my_" + banners[size_t(i)].Id;
    event.State = day == today ? TELiveOpsEventState::STARTED : TELiveOpsEventState::PREVIEW;
    event.StartDate = day * _day;
    event.StartedDate = event.StartDate;
    event.EndDate = (day + 1) * _day;
  }
  for (const TPlayerLiveOpsEvent& event : EventsOfCampaigns(call)) {
    if (event.State == TELiveOpsEventState::STARTED) events.push_back(event);
  }
  AddOffers(call, events);
}

static void Evaluate(ServerCall& call) {
  TListPlayerModelsResponse& items = call.Player().Of<Inventory>().Items;
  call.Player().Of<Shopper>().HasBought =
      !items.PlayerCounterPlayerPaymentListResponse->PlayerCounterPlayerPaymentList.empty();
  UpdateEvents(call, items);
  call.Changes.ModifiedPlayerModels->PlayerLiveOpsEventListResponse = items.PlayerLiveOpsEventListResponse;
  SortedSet<std::string> over;
  for (const TPlayerLiveOpsEvent& event : EventsOfCampaigns(call)) {
    if (event.State == TELiveOpsEventState::ENDED) over.insert(event.Id);
  }
  if (!over.empty()) call.Changes.RemovedModelIds = over;
  FillAlliance(call, *call.Changes.ModifiedPlayerModels);  // includes the alliance's crate
}
static const Endpoint _events("/liveops/events/evaluate", &Evaluate);

static void MarkCharacter(TListToonTagsResponse& response, ServerCall& call) {
  const int64_t today = call.Today();
  TToonTags& event = response.ActiveToonTags.emplace_back();
  event.EventId = event.TitleLocalizationKey = "star_of_the_day";
  event.AssetPath = "group_theme_star_of_the_day";
  event.DescriptionLocalizationKey = "star_of_the_day_description";
  event.AffectedToons = {today % 2 ? "judge" : "chief"};
  event.RecurrenceEnd = call.NextMidnight();
}
static const Endpoint _marks("/toontags/evaluate", &MarkCharacter);

// ---- Periodic rewards: one ticket a day, campaign energy every few minutes

// Returns the state of a periodic reward. A new player has already had today's ticket, and starts waiting for the next
// energy now.
static TScheduledPeriodicReward& Scheduled(ServerCall& call, TListPlayerModelsResponse& items,
                                           const TPeriodicRewardType& type) {
  auto& all = items.ScheduledPeriodicRewardListResponse->ScheduledPeriodicRewardList;
  for (TScheduledPeriodicReward& known : all) {
    if (known.ItemId == type.Id) return known;
  }
  TScheduledPeriodicReward& scheduled = all.emplace_back();
  scheduled.Id = "my_" + type.Id;
  scheduled.ItemId = type.Id;
  scheduled.LastUpdate = type.PeriodicReward->Period < _day ? call.Time : call.Today() * _day;
  return scheduled;
}

// Returns the reward. For campaign energy, the cap depends on the player's level.
static TPeriodicReward RewardFor(ServerCall& call, const TPeriodicRewardType& type) {
  TPeriodicReward reward = *type.PeriodicReward;
  const TListModelsResponse& models = Models(call);
  const auto& tokens = models.TokenListResponse->TokenList;
  const auto token = std::ranges::find(tokens, reward.ItemId, &TToken::Id);
  if (token == tokens.end() || token->Behaviour != TETokenBehaviour::CAMPAIGN_ENERGY) return reward;
  const auto& progression = models.AccountProgressionListResponse->AccountProgressionList.at(0);
  for (const TLevelCurve& curve : models.LevelCurveListResponse->LevelCurveList) {
    if (curve.Id != progression.CampaignEnergyCurveReference) continue;
    const auto room = curve.LevelCurveEntries.find(int16_t(call.Player().Level));
    if (room != curve.LevelCurveEntries.end()) reward.Cap = room->second.Value;
  }
  return reward;
}

void LimitRewardTime(ServerCall& call, const std::string& itemId) {
  for (const TPeriodicRewardType& type : Models(call).PeriodicRewardTypeListResponse->PeriodicRewardTypeList) {
    const TPeriodicReward reward = RewardFor(call, type);
    if (reward.ItemId != itemId || AmountOf(call, itemId) < reward.Cap) continue;
    TScheduledPeriodicReward& scheduled = Scheduled(call, call.Player().Of<Inventory>().Items, type);
    scheduled.LastUpdate = std::max<int64_t>(scheduled.LastUpdate, call.Time - reward.Period);
  }
}

static void GivePeriodic(const TExecuteScheduledPeriodicRewardRequest& request, TScheduledPeriodicReward& response,
                         ServerCall& call) {
  for (const TPeriodicRewardType& type : Models(call).PeriodicRewardTypeListResponse->PeriodicRewardTypeList) {
    if (type.Id != request.PeriodicRewardTypeId) continue;
    TScheduledPeriodicReward& scheduled = Scheduled(call, call.Player().Of<Inventory>().Items, type);
    const TPeriodicReward reward = RewardFor(call, type);
    const int64_t period = std::max<int64_t>(reward.Period, 1);  // 0: with each request
    const int64_t periods = (call.Time - scheduled.LastUpdate) / period;
    if (periods < 1) ServerCall::Refuse(TECustomErrorType::ERROR_PERIODIC_REWARD_TIME_REQUIREMENT);
    scheduled.LastUpdate = scheduled.LastUpdate + periods * period;
    const int64_t missed = reward.Period > 0 ? periods : 1, room = reward.Cap - AmountOf(call, reward.ItemId);
    Give(call, reward.ItemId, int32_t(std::clamp<int64_t>(missed * reward.Amount, 0, std::max<int64_t>(room, 0))));
    response = scheduled;
    response.CustomPeriodicReward = reward;
  }
}
static const Endpoint _reward("/reward/periodic/executeScheduledPeriodicReward", &GivePeriodic);

void UpdateLiveOps(ServerCall& call, TListPlayerModelsResponse& items) {
  UpdateEvents(call, items);
  for (const TPeriodicRewardType& type : Models(call).PeriodicRewardTypeListResponse->PeriodicRewardTypeList) {
    Scheduled(call, items, type);
  }
}

}  // namespace Quib::Samples
