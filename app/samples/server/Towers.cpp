// The endurance towers. Characters stay wounded until they are revived; so do the defenders of a stage.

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

static Towers& All(Visit& visit) {
  auto& towers = visit.World.Of<Towers>();
  if (towers.Opened == 0) towers.Opened = visit.Time;
  return towers;
}

template <class Records>
static const auto& Find(const Records& records, const std::string& id) {
  for (const auto& record : records) {
    if (record.Id == id) return record;
  }
  Visit::Refuse(ERROR_BATTLE_MISSING_PARAMETERS, id);
}
static const TEnduranceTowerLiveOpsEvent& EventOf(Visit& visit, const std::string& id) {
  return Find(All(visit).Told.EventConfigs, id);
}
static const TEnduranceTower& TowerOf(Visit& visit, const std::string& eventId) {
  return Find(All(visit).Told.EnduranceTowers, EventOf(visit, eventId).EnduranceTowerId);
}

static bool IsOn(Visit& visit, const TEnduranceTowerLiveOpsEvent& event) {
  const int64_t time = visit.Time - All(visit).Opened;
  return event.StartDate <= time && time < event.EndDate;
}

static void RequireOn(Visit& visit, const std::string& eventId) {
  if (!IsOn(visit, EventOf(visit, eventId))) Visit::Refuse(ERROR_ENDURANCE_TOWER_EVENT_INVALID, eventId);
}

static void TellTowers(const TEvaluateEnduranceTowerRequest& asked, TEvaluateEnduranceTowerResponse& told,
                       Visit& visit) {
  if (asked.SendConfig) told = All(visit).Told;
  for (const TEnduranceTowerLiveOpsEvent& event : All(visit).Told.EventConfigs) {
    const int64_t opened = All(visit).Opened;
    if (!IsOn(visit, event)) continue;
    TPlayerEnduranceTowerEvent& active = told.ActiveEvents.emplace_back();
    active.EventId = event.Id;
    active.StartDate = opened + event.StartDate;
    active.EndDate = opened + event.EndDate;
  }
}
static const Answer _towers("/enduranceTower/evaluate", &TellTowers);

static const EventEnds _ends([](Visit& visit, int64_t by) {
  Towers& all = All(visit);
  for (TEnduranceTowerLiveOpsEvent& event : all.Told.EventConfigs) EventEnds::Move(event, visit.Time - all.Opened, by);
});

// ---- Stages

static void Enter(Visit& visit, TEnduranceTowerState& state, const TEnduranceTowerFloor& floor,
                  const TEnduranceTowerStage& stage) {
  if (state.CurrentFloorId != floor.Id) {
    for (const TItemDrop& drop : DrawReward(visit, floor.InitialStashRewardHash)) state.StashContent.push_back(drop);
  }
  state.CurrentFloorId = floor.Id;
  state.CurrentStageId = stage.Id;
  state.BattleState = BattleState::AVAILABLE;
  state.StageDefenders = Hurt();
}

static void GoTo(Visit& visit, TEnduranceTowerState& state, const TEnduranceTower& tower, const std::string& stageId) {
  for (const TEnduranceTowerFloor& floor : tower.Floors) {
    for (const TEnduranceTowerStage& stage : floor.Stages) {
      if (stage.Id == stageId) return Enter(visit, state, floor, stage);
    }
  }
}

// Enters the next stage. At the top the last stage is repeated.
static void GoUp(Visit& visit, TEnduranceTowerState& state, const TEnduranceTower& tower) {
  bool isNext = false;
  for (const TEnduranceTowerFloor& floor : tower.Floors) {
    for (const TEnduranceTowerStage& stage : floor.Stages) {
      if (isNext) return Enter(visit, state, floor, stage);
      isNext = stage.Id == state.CurrentStageId;
    }
  }
  Enter(visit, state, tower.Floors.back(), tower.Floors.back().Stages.back());
}

static TEnduranceTowerState& ClimbOf(Visit& visit, const std::string& eventId) {
  const TEnduranceTower& tower = TowerOf(visit, eventId);
  auto& climbs = visit.Player().Of<Climbs>().ByEvent;
  const auto [climb, isNew] = climbs.try_emplace(eventId);
  if (isNew) {
    climb->second.EnduranceTowerId = tower.Id;
    climb->second.StashLocked = true;
    Enter(visit, climb->second, tower.Floors.at(0), tower.Floors.at(0).Stages.at(0));
  }
  return climb->second;
}

static void TellState(const TGetEnduranceTowerStateRequest& asked, TGetEnduranceTowerStateResponse& told,
                      Visit& visit) {
  told.NewTowerState = !visit.Player().Of<Climbs>().ByEvent.contains(asked.EventId);
  told.EnduranceTowerStates = ClimbOf(visit, asked.EventId);
}
static const Answer _state("/enduranceTower/getState", &TellState);

static void Revive(const TEnduranceTowerReviveRequest& asked, Visit& visit) {
  RequireOn(visit, asked.EventId);
  TEnduranceTowerState& climb = ClimbOf(visit, asked.EventId);
  Hurt& hurt = asked.PredefinedAttacker ? climb.PredefinedCollectionStatus : climb.PlayerCollection;
  TEnduranceTowerCharacter& character = hurt[asked.CharacterId];
  if (character.ReviveCurveCounter != asked.ReviveCurveCounter) {
    Visit::Refuse(ERROR_BATTLE_MISSING_PARAMETERS, asked.CharacterId);
  }
  const TEnduranceTowerRules& rules = *EventOf(visit, asked.EventId).EnduranceTowerRules;
  for (const auto* curve : {&*rules.MainReviveIngredientCurve, &*rules.SecondaryReviveIngredientCurve}) {
    const auto step = curve->PaymentItems.find(asked.ReviveCurveCounter);
    const auto& price = step == curve->PaymentItems.end() ? std::prev(curve->PaymentItems.end())->second : step->second;
    if (price.at(0).ItemIdentifier != asked.ItemId) continue;
    Take(visit, asked.ItemId, price.at(0).ItemAmount);
    character.LostHp = 0;
    character.IsAlive = true;
    character.ReviveCurveCounter = int16_t(character.ReviveCurveCounter + 1);
    return;
  }
  Visit::Refuse(ERROR_BATTLE_MISSING_PARAMETERS, asked.ItemId);
}
static const Answer _revive("/enduranceTower/revive", &Revive);

// ---- Battles

static void TakeHealth(TBattleCharacter& fighter, const Hurt& hurt) {
  const auto known = hurt.find(fighter.Identifier);
  if (known == hurt.end()) return;
  fighter.LostHp = known->second.LostHp;
  fighter.IsAlive = known->second.IsAlive;
}
// Saves a character's wounds after a battle. A player who gives up also keeps the wounds that were healed during the
// battle: otherwise giving up would be the cheapest way to heal.
static void Remember(Hurt& hurt, const TBattleCharacter& fighter, bool hasGivenUp = false) {
  TEnduranceTowerCharacter& character = hurt[fighter.Identifier];
  character.CharacterId = fighter.Identifier;
  character.LostHp = std::max<int32_t>(fighter.LostHp, hasGivenUp ? character.LostHp : 0);
  character.IsAlive = fighter.IsAlive;
}
// Returns the state of the player's characters, or of those that the stage provides. The latter are first in the team.
static Hurt& HurtOf(TEnduranceTowerState& climb, const TEnduranceTowerStage& stage, const TBattleCharacter& attacker) {
  const bool isLent = size_t(attacker.Priority) < stage.PredefinedAttackers.size();
  return isLent ? climb.PredefinedCollectionStatus : climb.PlayerCollection;
}

static void Win(const TEnduranceTower& tower, const TEnduranceTowerStage& stage, TEnduranceTowerState& climb,
                TEnduranceTowerFinishBattleResponse& told, Visit& visit) {
  told.ItemDrops = GiveReward(visit, stage.RewardHash);
  told.StashDrops = DrawReward(visit, stage.StashRewardHash);
  for (const TItemDrop& drop : told.StashDrops) climb.StashContent.push_back(drop);
  if (!stage.UnlockStash) return GoUp(visit, climb, tower);
  climb.StashLocked = false;
  climb.BattleState = BattleState::COMPLETED;  // until the player has claimed the stash
}

static void Finish(const std::string& eventId, const TBattleResult& result, TBattleResume& told, Visit& visit) {
  const TEnduranceTower& tower = TowerOf(visit, eventId);
  TEnduranceTowerState& climb = ClimbOf(visit, eventId);
  const TEnduranceTowerStage& stage = Find(Find(tower.Floors, climb.CurrentFloorId).Stages, climb.CurrentStageId);
  const bool hasGivenUp = result.FinishFlow == TBattleFinishFlow::FORFEIT;
  for (const TBattleCharacter& fighter : result.PoweredLeftTeam) {
    Remember(HurtOf(climb, stage, fighter), fighter, hasGivenUp);
  }
  for (const TBattleCharacter& fighter : result.PoweredRightTeam) Remember(climb.StageDefenders, fighter);
  if (result.Stars > 0) Win(tower, stage, climb, *told.BattleData->EnduranceTowerFinishBattleResponse, visit);
}

static void Start(const TEnduranceTowerStartBattleRequest& asked, TBattleParameters& told, Visit& visit) {
  RequireOn(visit, asked.EventId);
  const TEnduranceTower& tower = TowerOf(visit, asked.EventId);
  TEnduranceTowerState& climb = ClimbOf(visit, asked.EventId);
  if (climb.AllStagesAvailable) GoTo(visit, climb, tower, asked.StageId);
  const bool isHere = climb.CurrentStageId == asked.StageId && climb.BattleState != BattleState::COMPLETED;
  if (!isHere) Visit::Refuse(ERROR_BATTLE_INVALID_PLAYER_STATE, asked.StageId);
  const TEnduranceTowerStage& stage = Find(Find(tower.Floors, climb.CurrentFloorId).Stages, asked.StageId);
  std::vector<TBattleCharacter> attackers = AttackersOf(visit, stage, asked.Attackers), defenders;
  if (attackers.empty()) Visit::Refuse(ERROR_BATTLE_MISSING_PARAMETERS);
  for (const TStageDefender& defender : stage.Defenders) AddFighter(visit, defender, defenders);
  for (TBattleCharacter& fighter : attackers) {
    TakeHealth(fighter, HurtOf(climb, stage, fighter));
    if (!fighter.IsAlive) Visit::Refuse(ERROR_BATTLE_INVALID_PLAYER_STATE, fighter.Identifier);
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
  battle.Finish = [eventId = std::string(asked.EventId)](const TBattleResult& result, TBattleResume& resume,
                                                         Visit& end) { Finish(eventId, result, resume, end); };
  told = Begin(visit, std::move(battle), [&] { TakeEnergy(visit, tower.EnergyId, stage.EnergyCost); });
}
static const Answer _start("/enduranceTower/startStage", &Start);

// ---- The stash. The next stage opens when it is claimed

static void Claim(const TEnduranceTowerClaimStashRequest& asked, TEnduranceTowerClaimStashResponse& told,
                  Visit& visit) {
  TEnduranceTowerState& climb = ClimbOf(visit, asked.EventId);
  if (climb.StashLocked || climb.CurrentStageId != asked.CurrentStageId) {
    Visit::Refuse(ERROR_BATTLE_INVALID_PLAYER_STATE, asked.CurrentStageId);
  }
  told.ItemDrops = climb.StashContent;
  for (const TItemDrop& drop : told.ItemDrops) Give(visit, drop.ItemId, drop.Amount);
  climb.StashContent = std::vector<TItemDrop>();
  climb.StashLocked = true;
  GoUp(visit, climb, TowerOf(visit, asked.EventId));
  told.EnduranceTowerState = climb;
}
static const Answer _claim("/enduranceTower/claimStash", &Claim);

// ---- Cheats

void CheatInTowers(Visit& visit, ClimbCheat cheat) {
  for (const TEnduranceTowerLiveOpsEvent& event : All(visit).Told.EventConfigs) {
    TEnduranceTowerState& climb = ClimbOf(visit, event.Id);
    if (cheat == ClimbCheat::Open || cheat == ClimbCheat::Close) {
      climb.AllStagesAvailable = cheat == ClimbCheat::Open;
      continue;
    }
    climb.PlayerCollection = Hurt();  // only wounded characters are listed
    if (cheat == ClimbCheat::Revive) continue;
    for (const auto& his : visit.Player().Of<Inventory>().Items.PlayerCharacterListResponse->PlayerCharacterList) {
      TEnduranceTowerCharacter& character = climb.PlayerCollection[his.ItemId];
      character.CharacterId = his.ItemId;
      character.IsAlive = false;
    }
  }
}

}  // namespace Quib::Samples
