// The crate that an alliance earns together: whoever wins a raid brings points for it.

#include "app/samples/server/Alliances.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Residents.h"
#include "app/samples/server/RewardInfos.h"
#include "protocol/alliance_search.h"
#include "protocol/envelope.h"
#include "protocol/live_ops_alliance.h"

namespace Quib::Samples {

using namespace Client;

static constexpr int64_t _day = 24 * 60 * 60 * 1000, _collecting = 2 * _day, _claiming = _day;

struct CrateEvent {
  int64_t Opened = 0;  // when a player first asked; each event is followed by the next
};
struct CratePoints {  // of a player
  int64_t Run = 0;    // when the event began to which the points belong
  int32_t Points = 0;
  bool IsClaimed = false;
};

static const TAllianceCrateLiveOpsEvent& Event(Visit& visit) {
  return visit.World.Of<Catalogue>().Models.AllianceCrateLiveOpsEventListResponse->AllianceCrateLiveOpsEventList.at(0);
}
static int64_t Began(Visit& visit) {
  int64_t& opened = visit.World.Of<CrateEvent>().Opened;
  if (opened == 0) opened = visit.Time;
  return visit.Time - (visit.Time - opened) % (_collecting + _claiming);
}
static CratePoints& PointsOf(Visit& visit, ServerPlayer& player) {
  auto& points = player.Of<CratePoints>();
  if (points.Run != Began(visit)) points = {.Run = Began(visit)};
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
  const int64_t began = Began(visit);
  TPlayerAllianceCrateLiveOpsEvent item;
  item.Id = "my_" + Event(visit).Id;
  item.LiveopsEventId = Event(visit).Id;
  item.State = visit.Time < began + _collecting ? TELiveOpsEventState::STARTED : TELiveOpsEventState::CLAIM;
  item.StartDate = item.StartedDate = began;
  item.ClaimDate = began + _collecting;
  item.EndDate = began + _collecting + _claiming;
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

// The best crate whose score the alliance has reached; "": none. While the event goes on only the last one is sure.
static std::string Earned(Visit& visit) {
  int32_t total = 0;
  const std::vector<TAllianceEvent> events = CratesOf(visit, AllianceOf(visit));
  for (const TPlayerScore& one : events.at(0).PlayersScore) total += one.Score;
  std::string hash;
  const auto& scores = Event(visit).RewardCrateReferences;
  if (visit.Time < Began(visit) + _collecting && total < scores.Entries().back().first) return hash;
  for (const auto& [score, crateId] : scores) {
    for (const TCrate& crate : visit.World.Of<Catalogue>().Models.CrateListResponse->CrateList) {
      if (crate.Id == crateId && score <= total) hash = crate.HashReference;
    }
  }
  return hash;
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
