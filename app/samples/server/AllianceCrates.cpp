// The crate that an alliance earns together: its members collect points for it by winning raids.

#include "app/samples/server/Alliances.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/EventEnds.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Residents.h"
#include "app/samples/server/RewardInfos.h"
#include "protocol/alliance_search.h"
#include "protocol/envelope.h"
#include "protocol/live_ops_alliance.h"

namespace Quib::Samples {

using namespace Client;

static constexpr int64_t _day = 24 * 60 * 60 * 1000, _collecting = 2 * _day, _claiming = _day;

// The first event begins with the first request, each further one when the last has ended.
struct CrateEvent {
  int64_t Began = 0, ClaimDate = 0, EndDate = 0;
};
struct CratePoints {  // per player
  int64_t Run = 0;    // the event to which the points belong, as the time when it began
  int32_t Points = 0;
  bool IsClaimed = false;
};

static const TAllianceCrateLiveOpsEvent& Event(Visit& visit) {
  return visit.World.Of<Catalogue>().Models.AllianceCrateLiveOpsEventListResponse->AllianceCrateLiveOpsEventList.at(0);
}
static CrateEvent& Run(Visit& visit) {
  auto& run = visit.World.Of<CrateEvent>();
  while (run.EndDate <= visit.Time) {
    const int64_t begin = run.EndDate > 0 ? run.EndDate : visit.Time;
    run = {begin, begin + _collecting, begin + _collecting + _claiming};
  }
  return run;
}
static const EventEnds _ends([](Visit& visit, int64_t by) { EventEnds::Move(Run(visit), visit.Time, by); });

static CratePoints& PointsOf(Visit& visit, ServerPlayer& player) {
  auto& points = player.Of<CratePoints>();
  if (points.Run != Run(visit).Began) points = {.Run = Run(visit).Began};
  return points;
}

std::vector<TAllianceEvent> CratesOf(Visit& visit, const Alliance& alliance) {
  TAllianceEvent event;
  event.LiveOpsEventIdentifier = Event(visit).Id;
  for (const TAlliancePlayer& member : alliance.Facts.Players) {
    const auto player = visit.World.Players.find(member.Id);
    if (player == visit.World.Players.end()) continue;
    const bool isResident = IsResident(player->second);
    TPlayerScore& score = event.PlayersScore.emplace_back();
    score.Id = member.Id;
    score.Name = member.Name;
    score.Level = member.Level;
    score.Score = isResident ? member.Trophies / 12 : PointsOf(visit, player->second).Points;
  }
  return {event};
}

void TellCrate(Visit& visit, TListPlayerModelsResponse& told) {
  const CrateEvent& run = Run(visit);
  TPlayerAllianceCrateLiveOpsEvent item;
  item.Id = "my_" + Event(visit).Id;
  item.LiveopsEventId = Event(visit).Id;
  item.State = visit.Time < run.ClaimDate ? TELiveOpsEventState::STARTED : TELiveOpsEventState::CLAIM;
  item.StartDate = item.StartedDate = run.Began;
  item.ClaimDate = run.ClaimDate;
  item.EndDate = run.EndDate;
  item.ClaimState = PointsOf(visit, visit.Player()).IsClaimed ? TEAllianceCrateClaimState::CLAIMED
                                                              : TEAllianceCrateClaimState::UNCLAIMED;
  for (TListPlayerModelsResponse* items : {&told, &visit.Player().Of<Inventory>().Items}) {
    items->PlayerAllianceCrateLiveOpsEventListResponse->PlayerAllianceCrateLiveOpsEventList = {item};
  }
}

void AddCratePoints(Visit& visit, int32_t points) {
  if (visit.Player().Of<Membership>().State != TEStateInAlliance::JOINED) return;
  PointsOf(visit, visit.Player()).Points += points;
  TellAlliance(visit, *visit.Changes.ModifiedPlayerModels);
}

// Returns the best crate whose score the alliance has reached; "": none. Until the event has ended, only the largest
// crate is final.
static std::string Earned(Visit& visit) {
  int32_t total = 0;
  const std::vector<TAllianceEvent> events = CratesOf(visit, AllianceOf(visit));
  for (const TPlayerScore& one : events.at(0).PlayersScore) total += one.Score;
  std::map<int32_t, std::string> crates;  // by score; only crates of the catalogue, because the game shows no others
  for (const auto& [score, crateId] : Event(visit).RewardCrateReferences) {
    for (const TCrate& crate : visit.World.Of<Catalogue>().Models.CrateListResponse->CrateList) {
      if (crate.Id == crateId) crates[score] = crate.HashReference;
    }
  }
  const auto next = crates.upper_bound(total);
  const bool isSure = next == crates.end() || visit.Time >= Run(visit).ClaimDate;
  return isSure && next != crates.begin() ? std::prev(next)->second : "";
}
static void Claim(TClaimAllianceCrateResponse& told, Visit& visit) {
  CratePoints& points = PointsOf(visit, visit.Player());
  const std::string crate = Earned(visit);
  if (crate.empty() || points.IsClaimed) Visit::Refuse(TECustomErrorType::ERROR_ALLIANCE_CRATE_FAILED_TO_CLAIM);
  points.IsClaimed = true;
  told.ItemDrops = GiveReward(visit, crate);
  TellAlliance(visit, *visit.Changes.ModifiedPlayerModels);
}
static const Answer _claim("/alliance/crate/claim", &Claim);

}  // namespace Quib::Samples
