// The endurance towers. Characters stay wounded until they are revived, the defenders of a stage until it is won.

#include "app/samples/server/Towers.h"

#include "app/samples/server/Battles.h"
#include "app/samples/server/EventEnds.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/RewardInfos.h"

namespace Quib::Samples {

using namespace Client;
using enum TECustomErrorType;
using BattleState = TEEnduranceTowerBattleState;
using Hurt = SortedMap<std::string, TEnduranceTowerCharacter>;

// Runs the endurance towers: which events are on, how far each player has climbed, the stage
// battles and the stash of rewards. The offered towers and their opening time belong to the world,
// while each player has one climb per event, which ClimbOf creates on first use. Start opens a
// battle with the wounds noted in the climb, and Finish writes the new wounds back and calls Win
// if a star was earned. Win either moves the climb to the next stage or unlocks the stash, and
// then Claim has to move it on.
static Towers& All(ServerCall& call) {
  auto& towers = call.World.Of<Towers>();
  // Zero means not opened yet. The first call sets the origin from which the events' dates are
  // counted.
  if (towers.Opened == 0) towers.Opened = call.Time;
  return towers;
}

// Returns a reference into the given records, so they must outlive its use. An unknown id ends the
// call with a refusal, which is why nothing is returned after the loop.
template <class Records>
static const auto& Find(const Records& records, const std::string& id) {
  for (const auto& record : records) {
    if (record.Id == id) return record;
  }
  ServerCall::Refuse(ERROR_BATTLE_MISSING_PARAMETERS, id);
}
static const TEnduranceTowerLiveOpsEvent& EventOf(ServerCall& call, const std::string& id) {
  return Find(All(call).Offered.EventConfigs, id);
}
static const TEnduranceTower& TowerOf(ServerCall& call, const std::string& eventId) {
  // Goes from the event to its tower in two steps, and a missing link in either is refused.
  return Find(All(call).Offered.EnduranceTowers, EventOf(call, eventId).EnduranceTowerId);
}

static bool IsOn(ServerCall& call, const TEnduranceTowerLiveOpsEvent& event) {
  // Brings the time of the call onto the scale of the events' dates. The end is exclusive: an
  // event from 0 to 1000 is on at 999 and off at 1000.
  const int64_t time = call.Time - All(call).Opened;
  return event.StartDate <= time && time < event.EndDate;
}

static void RequireOn(ServerCall& call, const std::string& eventId) {
  if (!IsOn(call, EventOf(call, eventId))) ServerCall::Refuse(ERROR_ENDURANCE_TOWER_EVENT_INVALID, eventId);
}

static void GetTowers(const TEvaluateEnduranceTowerRequest& request, TEvaluateEnduranceTowerResponse& response,
                      ServerCall& call) {
  // Comes first because the assignment replaces the whole response, including active events added
  // before it.
  if (request.SendConfig) response = All(call).Offered;
  for (const TEnduranceTowerLiveOpsEvent& event : All(call).Offered.EventConfigs) {
    const int64_t opened = All(call).Opened;
    if (!IsOn(call, event)) continue;
    TPlayerEnduranceTowerEvent& active = response.ActiveEvents.emplace_back();
    active.EventId = event.Id;
    // Clients get absolute times: with towers opened at 5000, a start date of 100 is sent as 5100.
    active.StartDate = opened + event.StartDate;
    active.EndDate = opened + event.EndDate;
  }
}
static const Endpoint _towers("/enduranceTower/evaluate", &GetTowers);

static const EventEnds _ends([](ServerCall& call, int64_t by) {
  Towers& all = All(call);
  // The events' dates are relative, so the time passed along with them has to be relative too.
  for (TEnduranceTowerLiveOpsEvent& event : all.Offered.EventConfigs)
    EventEnds::Move(event, call.Time - all.Opened, by);
});

// ---- Stages

static void Enter(ServerCall& call, TEnduranceTowerState& state, const TEnduranceTowerFloor& floor,
                  const TEnduranceTowerStage& stage) {
  // A floor's initial stash is drawn only when the floor changes. Moving within a floor or
  // repeating the top stage adds nothing here.
  if (state.CurrentFloorId != floor.Id) {
    for (const TItemDrop& drop : DrawReward(call, floor.InitialStashRewardHash)) state.StashContent.push_back(drop);
  }
  state.CurrentFloorId = floor.Id;
  state.CurrentStageId = stage.Id;
  state.BattleState = BattleState::AVAILABLE;
  // Each stage starts with unhurt defenders. The wounds of the player's characters are left alone
  // and go along to the next stage.
  state.StageDefenders = Hurt();
}

static void GoTo(ServerCall& call, TEnduranceTowerState& state, const TEnduranceTower& tower,
                 const std::string& stageId) {
  for (const TEnduranceTowerFloor& floor : tower.Floors) {
    for (const TEnduranceTowerStage& stage : floor.Stages) {
      // If no stage has this id the climb stays as it is, and Start then refuses the request
      // because the current stage differs.
      if (stage.Id == stageId) return Enter(call, state, floor, stage);
    }
  }
}

// Enters the next stage. At the top the last stage is repeated.
static void GoUp(ServerCall& call, TEnduranceTowerState& state, const TEnduranceTower& tower) {
  // The flag outlives the inner loop, so the step also crosses floors: with floors A, B and C, D,
  // the stage after B is C.
  bool isNext = false;
  for (const TEnduranceTowerFloor& floor : tower.Floors) {
    for (const TEnduranceTowerStage& stage : floor.Stages) {
      if (isNext) return Enter(call, state, floor, stage);
      isNext = stage.Id == state.CurrentStageId;
    }
  }
  Enter(call, state, tower.Floors.back(), tower.Floors.back().Stages.back());
}

static TEnduranceTowerState& ClimbOf(ServerCall& call, const std::string& eventId) {
  const TEnduranceTower& tower = TowerOf(call, eventId);
  auto& climbs = call.Player().Of<Climbs>().ByEvent;
  // Adds an entry only if the event has none. References to entries of a std::map stay valid when
  // others are added, so callers may hold on to the result.
  const auto [climb, isNew] = climbs.try_emplace(eventId);
  if (isNew) {
    climb->second.EnduranceTowerId = tower.Id;
    climb->second.StashLocked = true;
    Enter(call, climb->second, tower.Floors.at(0), tower.Floors.at(0).Stages.at(0));
  }
  return climb->second;
}

static void GetState(const TGetEnduranceTowerStateRequest& request, TGetEnduranceTowerStateResponse& response,
                     ServerCall& call) {
  // Has to be asked before ClimbOf, which creates the missing climb.
  response.NewTowerState = !call.Player().Of<Climbs>().ByEvent.contains(request.EventId);
  response.EnduranceTowerStates = ClimbOf(call, request.EventId);
}
static const Endpoint _state("/enduranceTower/getState", &GetState);

static void Revive(const TEnduranceTowerReviveRequest& request, ServerCall& call) {
  RequireOn(call, request.EventId);
  TEnduranceTowerState& climb = ClimbOf(call, request.EventId);
  Hurt& hurt = request.PredefinedAttacker ? climb.PredefinedCollectionStatus : climb.PlayerCollection;
  TEnduranceTowerCharacter& character = hurt[request.CharacterId];
  // The client names the number of revivals it knows of. As each revival raises the counter,
  // sending the same request again is refused and not charged twice.
  if (character.ReviveCurveCounter != request.ReviveCurveCounter) {
    ServerCall::Refuse(ERROR_BATTLE_MISSING_PARAMETERS, request.CharacterId);
  }
  const TEnduranceTowerRules& rules = *EventOf(call, request.EventId).EnduranceTowerRules;
  // Either of two items can pay for a revival. The requested item decides which curve applies, and
  // an item on neither is refused below.
  for (const auto* curve : {&*rules.MainReviveIngredientCurve, &*rules.SecondaryReviveIngredientCurve}) {
    const auto step = curve->PaymentItems.find(request.ReviveCurveCounter);
    // Past the end of the curve the last price stays in force: with steps 0 to 2, a counter of 4
    // costs as much as step 2. The curve must not be empty.
    const auto& price = step == curve->PaymentItems.end() ? std::prev(curve->PaymentItems.end())->second : step->second;
    if (price.at(0).ItemIdentifier != request.ItemId) continue;
    // Paid before healing, so that the wounds stay if the payment is refused.
    Take(call, request.ItemId, price.at(0).ItemAmount);
    character.LostHp = 0;
    character.IsAlive = true;
    character.ReviveCurveCounter = int16_t(character.ReviveCurveCounter + 1);
    return;
  }
  ServerCall::Refuse(ERROR_BATTLE_MISSING_PARAMETERS, request.ItemId);
}
static const Endpoint _revive("/enduranceTower/revive", &Revive);

// ---- Battles

static void TakeHealth(TBattleCharacter& fighter, const Hurt& hurt) {
  const auto wounds = hurt.find(fighter.Identifier);
  // Without an entry the fighter keeps the health it was created with.
  if (wounds == hurt.end()) return;
  fighter.LostHp = wounds->second.LostHp;
  fighter.IsAlive = wounds->second.IsAlive;
}
// Saves a character's wounds after a battle. A player who gives up also keeps the wounds that were healed during the
// battle: otherwise giving up would be the cheapest way to heal.
static void Remember(Hurt& hurt, const TBattleCharacter& fighter, bool hasGivenUp = false) {
  TEnduranceTowerCharacter& character = hurt[fighter.Identifier];
  character.CharacterId = fighter.Identifier;
  // With 300 lost before the battle and 100 after it, giving up keeps 300, while a battle that was
  // fought to its end saves 100. New wounds count in both cases.
  character.LostHp = std::max<int32_t>(fighter.LostHp, hasGivenUp ? character.LostHp : 0);
  character.IsAlive = fighter.IsAlive;
}
// Returns the state of the player's characters, or of those that the stage provides. The latter are first in the team.
static Hurt& HurtOf(TEnduranceTowerState& climb, const TEnduranceTowerStage& stage, const TBattleCharacter& attacker) {
  // The priority serves as the position in the team: with two provided attackers, 0 and 1 are lent
  // and 2 is the player's own.
  const bool isLent = size_t(attacker.Priority) < stage.PredefinedAttackers.size();
  return isLent ? climb.PredefinedCollectionStatus : climb.PlayerCollection;
}

static void Win(const TEnduranceTower& tower, const TEnduranceTowerStage& stage, TEnduranceTowerState& climb,
                TEnduranceTowerFinishBattleResponse& response, ServerCall& call) {
  response.ItemDrops = GiveReward(call, stage.RewardHash);
  // These drops are only drawn and kept in the climb. Claim hands them over later, unlike the
  // stage's own reward, which is given at once.
  response.StashDrops = DrawReward(call, stage.StashRewardHash);
  for (const TItemDrop& drop : response.StashDrops) climb.StashContent.push_back(drop);
  // Without an unlock the climb moves on at once, and the stash stays locked and keeps growing
  // over the stages.
  if (!stage.UnlockStash) return GoUp(call, climb, tower);
  climb.StashLocked = false;
  climb.BattleState = BattleState::COMPLETED;  // until the player has claimed the stash
}

static void Finish(const std::string& eventId, const TBattleResult& result, TBattleResume& response, ServerCall& call) {
  // Looks everything up again by the event's id, because the battle ends in a later call than the
  // one that started it. Whether the event is still on isn't checked, so a battle may outlast it.
  const TEnduranceTower& tower = TowerOf(call, eventId);
  TEnduranceTowerState& climb = ClimbOf(call, eventId);
  const TEnduranceTowerStage& stage = Find(Find(tower.Floors, climb.CurrentFloorId).Stages, climb.CurrentStageId);
  const bool hasGivenUp = result.FinishFlow == TBattleFinishFlow::FORFEIT;
  for (const TBattleCharacter& fighter : result.PoweredLeftTeam) {
    Remember(HurtOf(climb, stage, fighter), fighter, hasGivenUp);
  }
  // Must come before Win, which may enter the next stage and clear the defenders. Afterwards the
  // old defenders' wounds would end up in the new stage. Without a win they remain for the next
  // attempt.
  for (const TBattleCharacter& fighter : result.PoweredRightTeam) Remember(climb.StageDefenders, fighter);
  if (result.Stars > 0) Win(tower, stage, climb, *response.BattleData->EnduranceTowerFinishBattleResponse, call);
}

static void Start(const TEnduranceTowerStartBattleRequest& request, TBattleParameters& response, ServerCall& call) {
  RequireOn(call, request.EventId);
  const TEnduranceTower& tower = TowerOf(call, request.EventId);
  TEnduranceTowerState& climb = ClimbOf(call, request.EventId);
  // Moves the climb to the requested stage first, so that the check below passes for any stage of
  // the tower.
  if (climb.AllStagesAvailable) GoTo(call, climb, tower, request.StageId);
  // A completed stage can't be fought again until its stash is claimed, as that is what moves the
  // climb on.
  const bool isHere = climb.CurrentStageId == request.StageId && climb.BattleState != BattleState::COMPLETED;
  if (!isHere) ServerCall::Refuse(ERROR_BATTLE_INVALID_PLAYER_STATE, request.StageId);
  const TEnduranceTowerStage& stage = Find(Find(tower.Floors, climb.CurrentFloorId).Stages, request.StageId);
  std::vector<TBattleCharacter> attackers = AttackersOf(call, stage, request.Attackers), defenders;
  if (attackers.empty()) ServerCall::Refuse(ERROR_BATTLE_MISSING_PARAMETERS);
  for (const TStageDefender& defender : stage.Defenders) AddFighter(call, defender, defenders);
  for (TBattleCharacter& fighter : attackers) {
    // Sets the saved health before the check below, which would otherwise not notice characters
    // that fell in earlier battles.
    TakeHealth(fighter, HurtOf(climb, stage, fighter));
    if (!fighter.IsAlive) ServerCall::Refuse(ERROR_BATTLE_INVALID_PLAYER_STATE, fighter.Identifier);
  }
  for (TBattleCharacter& fighter : defenders) TakeHealth(fighter, climb.StageDefenders);
  OpenBattle battle;
  battle.Mode = Battle::EVadovGameMode::EnduranceTower;
  battle.RegionId = stage.RelatedRegion;
  battle.Parameters.Attackers = std::move(attackers);
  battle.Parameters.Defenders = std::move(defenders);
  for (const std::string& skill : stage.InjectedSkillList) {
    battle.Parameters.AttackerInjectedSkills.emplace_back().InjectedSkill = skill;
  }
  // Keeps its own copy of the id, since the request is gone by the time the battle ends.
  battle.Finish = [eventId = std::string(request.EventId)](const TBattleResult& result, TBattleResume& resume,
                                                           ServerCall& end) { Finish(eventId, result, resume, end); };
  // The energy is charged through Begin, after the checks above, so a start that they refuse costs
  // nothing.
  response = Begin(call, std::move(battle), [&] { TakeEnergy(call, tower.EnergyId, stage.EnergyCost); });
}
static const Endpoint _start("/enduranceTower/startStage", &Start);

// ---- The stash. The next stage opens when it is claimed

static void Claim(const TEnduranceTowerClaimStashRequest& request, TEnduranceTowerClaimStashResponse& response,
                  ServerCall& call) {
  TEnduranceTowerState& climb = ClimbOf(call, request.EventId);
  // Claiming locks the stash again, so a second claim is refused, even at the top, where the stage
  // stays the same.
  if (climb.StashLocked || climb.CurrentStageId != request.CurrentStageId) {
    ServerCall::Refuse(ERROR_BATTLE_INVALID_PLAYER_STATE, request.CurrentStageId);
  }
  response.ItemDrops = climb.StashContent;
  for (const TItemDrop& drop : response.ItemDrops) Give(call, drop.ItemId, drop.Amount);
  // Emptied before GoUp, because entering a new floor puts its initial stash in here, and clearing
  // it later would lose those drops.
  climb.StashContent = std::vector<TItemDrop>();
  climb.StashLocked = true;
  GoUp(call, climb, TowerOf(call, request.EventId));
  // Copied last, so that the client sees the stage it has moved to.
  response.EnduranceTowerState = climb;
}
static const Endpoint _claim("/enduranceTower/claimStash", &Claim);

// ---- Cheats

void CheatInTowers(ServerCall& call, ClimbCheat cheat) {
  for (const TEnduranceTowerLiveOpsEvent& event : All(call).Offered.EventConfigs) {
    // Also creates climbs for towers that the player hasn't entered, which GetState then no longer
    // reports as new.
    TEnduranceTowerState& climb = ClimbOf(call, event.Id);
    if (cheat == ClimbCheat::Open || cheat == ClimbCheat::Close) {
      // Only sets the flag that Start reads. The current stage and the wounds stay as they are.
      climb.AllStagesAvailable = cheat == ClimbCheat::Open;
      continue;
    }
    // Dropping the entries also resets the revival counters, so prices start at the first step
    // again.
    climb.PlayerCollection = Hurt();  // only wounded characters are listed
    if (cheat == ClimbCheat::Revive) continue;
    for (const auto& owned : call.Player().Of<Inventory>().Items.PlayerCharacterListResponse->PlayerCharacterList) {
      TEnduranceTowerCharacter& character = climb.PlayerCollection[owned.ItemId];
      character.CharacterId = owned.ItemId;
      // Start refuses these characters until they are revived. Those that a stage provides are
      // kept in another list and aren't affected.
      character.IsAlive = false;
    }
  }
}

}  // namespace Quib::Samples
