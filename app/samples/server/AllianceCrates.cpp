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

static const TAllianceCrateLiveOpsEvent& Event(ServerCall& call) {
  return call.World.Of<Catalogue>().Models.AllianceCrateLiveOpsEventListResponse->AllianceCrateLiveOpsEventList.at(0);
}
static CrateEvent& Run(ServerCall& call) {
  auto& run = call.World.Of<CrateEvent>();
  while (run.EndDate <= call.Time) {
    const int64_t begin = run.EndDate > 0 ? run.EndDate : call.Time;
    run = {begin, begin + _collecting, begin + _collecting + _claiming};
  }
  return run;
}
static const EventEnds _ends([](ServerCall& call, int64_t by) { EventEnds::Move(Run(call), call.Time, by); });

static CratePoints& PointsOf(ServerCall& call, ServerPlayer& player) {
  auto& points = player.Of<CratePoints>();
  if (points.Run != Run(call).Began) points = {.Run = Run(call).Began};
  return points;
}

std::vector<TAllianceEvent> CratesOf(ServerCall& call, const Alliance& alliance) {
  TAllianceEvent event;
  event.LiveOpsEventIdentifier = Event(call).Id;
  for (const TAlliancePlayer& member : alliance.Facts.Players) {
    const auto player = call.World.Players.find(member.Id);
    if (player == call.World.Players.end()) continue;
    const bool isResident = IsResident(player->second);
    TPlayerScore& score = event.PlayersScore.emplace_back();
    score.Id = member.Id;
    score.Name = member.Name;
    score.Level = member.Level;
    score.Score = isResident ? member.Trophies / 12 : PointsOf(call, player->second).Points;
  }
  return {event};
}

void FillCrate(ServerCall& call, TListPlayerModelsResponse& response) {
  const CrateEvent& run = Run(call);
  TPlayerAllianceCrateLiveOpsEvent item;
  item.Id = "my_" + Event(call).Id;
  item.LiveopsEventId = Event(call).Id;
  item.State = call.Time < run.ClaimDate ? TELiveOpsEventState::STARTED : TELiveOpsEventState::CLAIM;
  item.StartDate = item.StartedDate = run.Began;
  item.ClaimDate = run.ClaimDate;
  item.EndDate = run.EndDate;
  item.ClaimState = PointsOf(call, call.Player()).IsClaimed ? TEAllianceCrateClaimState::CLAIMED
                                                            : TEAllianceCrateClaimState::UNCLAIMED;
  for (TListPlayerModelsResponse* items : {&response, &call.Player().Of<Inventory>().Items}) {
    items->PlayerAllianceCrateLiveOpsEventListResponse->PlayerAllianceCrateLiveOpsEventList = {item};
  }
}

void AddCratePoints(ServerCall& call, int32_t points) {
  if (call.Player().Of<Membership>().State != TEStateInAlliance::JOINED) return;
  PointsOf(call, call.Player()).Points += points;
  FillAlliance(call, *call.Changes.ModifiedPlayerModels);
}

// Returns the best crate whose score the alliance has reached; "": none. While the members still collect points, only
// the largest crate counts.
static std::string Earned(ServerCall& call) {
  int32_t total = 0;
  const std::vector<TAllianceEvent> events = CratesOf(call, OwnAlliance(call));
  for (const TPlayerScore& one : events.at(0).PlayersScore) total += one.Score;
  std::map<int32_t, std::string> crates;  // by score; only crates of the catalogue, because the game shows no others
  for (const auto& [score, crateId] : Event(call).RewardCrateReferences) {
    for (const TCrate& crate : call.World.Of<Catalogue>().Models.CrateListResponse->CrateList) {
      if (crate.Id == crateId) crates[score] = crate.HashReference;
    }
  }
  const auto next = crates.upper_bound(total);
  const bool isSure = next == crates.end() || call.Time >= Run(call).ClaimDate;
  return isSure && next != crates.begin() ? std::prev(next)->second : "";
}
static void Claim(TClaimAllianceCrateResponse& response, ServerCall& call) {
  CratePoints& points = PointsOf(call, call.Player());
  const std::string crate = Earned(call);
  if (crate.empty() || points.IsClaimed) ServerCall::Refuse(TECustomErrorType::ERROR_ALLIANCE_CRATE_FAILED_TO_CLAIM);
  points.IsClaimed = true;
  response.ItemDrops = GiveReward(call, crate);
  FillAlliance(call, *call.Changes.ModifiedPlayerModels);
}
static const Endpoint _claim("/alliance/crate/claim", &Claim);

}  // namespace Quib::Samples
