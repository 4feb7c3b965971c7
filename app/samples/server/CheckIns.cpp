// The event in which members check in each day. The reward can be claimed on the next day.

#include "app/samples/server/Alliances.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Residents.h"
#include "protocol/alliance_check_in.h"

namespace Quib::Samples {

using namespace Client;

static const char* const _eventId = "check_in";
static constexpr int64_t _day = 24 * 60 * 60 * 1000;
static const std::map<int32_t, int32_t> _goldByCheckIns = {{1, 50}, {3, 100}, {10, 500}};

struct CheckIns {
  std::set<int64_t> Days;  // the days on which the player has checked in
  int64_t ClaimedOn = 0;   // the day of the player's last reward
};

static bool WasThere(ServerPlayer& player, int64_t day) {
  if (IsResident(player)) return (day + player.Id.back()) % 4 > 0;  // three days out of four, not the same ones for all
  return player.Of<CheckIns>().Days.contains(day);
}

static TAllianceCheckInPlayerCheckIn CheckInOf(ServerPlayer& player, int64_t day) {
  TAllianceCheckInPlayerCheckIn checkIn;
  checkIn.PlayerId = player.Id;
  checkIn.HasCheckedIn = WasThere(player, day);
  int32_t inARow = 0;
  while (WasThere(player, day - inARow)) ++inARow;
  checkIn.CheckInDaysInARow = inARow;
  return checkIn;
}

static int32_t GoldOf(const TAllianceCheckInEventState& state) {  // for yesterday's check-ins
  const auto count =
      std::ranges::count_if(state.CheckInPlayersYesterday, [](const auto& one) { return one.HasCheckedIn; });
  int32_t gold = 0;
  for (const auto& [checkIns, reward] : _goldByCheckIns) gold += checkIns <= count ? reward : 0;
  return gold;
}

static TAllianceCheckInEventState StateOf(ServerCall& call) {
  const int64_t today = call.Today();
  const auto& own = call.Player().Of<CheckIns>();
  using enum TEAllianceCheckInActionState;
  TAllianceCheckInEventState state;
  state.EventId = _eventId;
  for (const TAlliancePlayer& member : OwnAlliance(call).Facts.Players) {
    const auto player = call.World.Players.find(member.Id);
    if (player == call.World.Players.end()) continue;
    state.CheckInPlayersYesterday.push_back(CheckInOf(player->second, today - 1));
    state.CheckInPlayersToday.push_back(CheckInOf(player->second, today));
  }
  state.ClaimState = own.ClaimedOn == today ? DONE : GoldOf(state) > 0 ? AVAILABLE : UNAVAILABLE;
  state.CheckInState = own.Days.contains(today) ? DONE : AVAILABLE;
  state.NextClaimTimestamp = call.NextMidnight();
  return state;
}

static void List(TListAllianceCheckInEventAndState& response, ServerCall& call) {
  if (call.Player().Of<Membership>().AllianceId.empty()) return;
  TAllianceCheckInEventAndState& event = response.Events.emplace_back();
  event.EventConfig->Id = event.EventConfig->Name = _eventId;
  event.EventConfig->StartDate = (call.Today() - 1) * _day;
  event.EventConfig->EndDate = (call.Today() + 7) * _day;
  event.EventConfig->RibbonColor = 0x5CCB3C;
  event.EventConfig->LocalizationKeysMap = {{"TITLE", "alliance_check_in_title"},
                                            {"DESCRIPTION", "alliance_check_in_description"}};
  event.EventConfig->AssetsMap = {{TEAssetType::ALLIANCE_CHECK_IN_ACTION_PENDING, "check_in_open"},
                                  {TEAssetType::ALLIANCE_CHECK_IN_ACTION_DONE, "check_in_done"},
                                  {TEAssetType::ALLIANCE_CHECK_IN_LAST_DAY_DONE, "check_in_done"}};
  for (const auto& [checkIns, gold] : _goldByCheckIns) {
    TAllianceCheckInMilestone& milestone = event.EventConfig->Milestones.emplace_back();
    milestone.Milestone = checkIns;
    TItemDrop& reward = milestone.Reward.emplace_back();
    reward.ItemId = "gold";
    reward.Amount = gold;
  }
  event.EventState = StateOf(call);
}
static const Endpoint _list("/allianceCheckIn/listByPlayer", &List);

static void GetState(TAllianceCheckInEventState& response, ServerCall& call) { response = StateOf(call); }
static const Endpoint _state("/allianceCheckIn/getState", &GetState);

static void ClaimAndCheckIn(TAllianceCheckInClaimAndCheckIn& response, ServerCall& call) {
  auto& own = call.Player().Of<CheckIns>();
  const TAllianceCheckInEventState before = StateOf(call);
  if (before.CheckInState == TEAllianceCheckInActionState::DONE) {  // then yesterday's reward is claimed, too
    ServerCall::Refuse(TECustomErrorType::ERROR_INVALID_OPERATION_ALLIANCE_CHECK_IN);
  }
  if (before.ClaimState == TEAllianceCheckInActionState::AVAILABLE) {
    own.ClaimedOn = call.Today();
    Drop(call, "gold", GoldOf(before));
  }
  own.Days.insert(call.Today());
  response.State = StateOf(call);
}
static const Endpoint _claim("/allianceCheckIn/claimAndCheckIn", &ClaimAndCheckIn);

}  // namespace Quib::Samples
