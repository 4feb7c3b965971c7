#include "source/Battle/Flow/VadovFlow.h"

#include <algorithm>

#include "source/Battle/BattleInstance.h"
#include "source/Battle/Behaviors/VadovAIBehaviorController.h"
#include "source/Battle/Common/BattleMath.h"
#include "source/Battle/Common/VadovGameplayException.h"
#include "source/Battle/Flow/SkillUse.h"
#include "source/Battle/Score/BattleAchievements.h"
#include "source/Battle/Score/ScoringModule.h"
#include "source/Battle/Skills/PassiveHandler.h"
#include "source/Battle/Skills/SkillHandler.h"

namespace Quib::Battle {

VadovFlow::VadovFlow(VadovModel& vadovModel)
    : _vadovModel(vadovModel),
      _aiController(std::make_unique<VadovAIBehaviorController>(vadovModel)),
      _skillUse(std::make_unique<SkillUse>(vadovModel)),
      _maxSpeedBarFillTime(vadovModel.GlobalDataProvider()[EGlobalVadovVariable::MaxSpeedBarFillTime]),
      _randomTargetChance(vadovModel.GlobalDataProvider()[EGlobalVadovVariable::RandomTargetChance]) {}

VadovFlow::~VadovFlow() = default;

void VadovFlow::ChangeState(EVadovFlowState state, FlowEventList& events) {
  if (state == EVadovFlowState::None || state == EVadovFlowState::Loading) return;
  VadovStateContext context(_vadovModel);
  EVadovFlowState next = HandleState(state, context);
  context.AddEvent<StateChangeVadovFlowEvent>(state, next);
  events.Append(context.Events);
}

EVadovFlowState VadovFlow::HandleState(EVadovFlowState flowState, VadovContext& state) {
  switch (flowState) {
    case EVadovFlowState::BeforeBattleStart:
      return HandleBeforeBattleStart(state);
    case EVadovFlowState::BattleStart:
      return HandleBattleStart(state);
    case EVadovFlowState::LateBattleStart:
      return HandleLateBattleStart(state);
    case EVadovFlowState::Tick:
      return HandleTick(state);
    case EVadovFlowState::TurnStart:
      return HandleTurnStart(state);
    case EVadovFlowState::WaitForInput:
      return HandleWaitForInput(state);
    case EVadovFlowState::Vadov:
      return HandleVadov(state);
    case EVadovFlowState::TurnEnd:
      return HandleTurnEnd(state);
    case EVadovFlowState::BeforeBattleEnd:
      return HandleBeforeBattleEnd(state);
    case EVadovFlowState::BattleEnd:
      return HandleBattleEnd(state);
    default:
      return EVadovFlowState::None;
  }
}

EVadovFlowState VadovFlow::HandleBeforeBattleStart(VadovContext& state) {
  _vadovModel.ScoringModule->ResetScores();
  _vadovModel.BattleAchievementModule->ResetAchievements();
  state.AddEvent<BattleBeforeStartFlowEvent>(_vadovModel.AllCharacters);
  RunMoment(EActivationMoment::BeforeBattleStart, state);
  return EVadovFlowState::BattleStart;
}

EVadovFlowState VadovFlow::HandleBattleStart(VadovContext& state) {
  state.AddEvent<BattleStartFlowEvent>();
  RunMoment(EActivationMoment::BattleStart, state);
  LostHpHandler::ApplyLostHp(state);
  return EVadovFlowState::LateBattleStart;
}

EVadovFlowState VadovFlow::HandleLateBattleStart(VadovContext& state) {
  state.AddEvent<BattleLateStartFlowEvent>();
  RunMoment(EActivationMoment::LateBattleStart, state);
  return EVadovFlowState::Tick;
}

EVadovFlowState VadovFlow::HandleBeforeBattleEnd(VadovContext& state) {
  state.AddEvent<BattleBeforeEndFlowEvent>(_vadovModel.AllCharacters);
  RunMoment(EActivationMoment::BeforeBattleEnd, state);
  return EVadovFlowState::BattleEnd;
}

EVadovFlowState VadovFlow::HandleBattleEnd(VadovContext& state) {
  HandleScores(EVadovFlowState::BattleEnd, state);
  if (!state.NewOutcomes.empty()) state.AddEvent<OutOfTurnOutcomesVadovFlowEvent>(state.NewOutcomes);
  return EVadovFlowState::None;
}

// Skills that were given to a whole team run first. Their perpetrator is the team's first fighter, even a knocked-out
// one.
void VadovFlow::RunMoment(EActivationMoment moment, VadovContext& state) {
  for (const auto& skill : _vadovModel.AttackerInjectedSkills) {
    _vadovModel.SkillHandler->RunSkill(*skill, moment, state, *_vadovModel.Team1.at(0), true);
  }
  for (const auto& skill : _vadovModel.DefenderInjectedSkills) {
    if (_vadovModel.Team2.empty()) break;  // all defenders are missing in the catalogue
    _vadovModel.SkillHandler->RunSkill(*skill, moment, state, *_vadovModel.Team2.at(0), true);
  }
  _vadovModel.PassiveHandler->RunPassives(state, moment);
}

void VadovFlow::HandleScores(EVadovFlowState flowState, VadovContext& context) {
  _vadovModel.ScoringModule->HandleScores(flowState, context);
  _vadovModel.BattleAchievementModule->HandleBattleAchievements(flowState, context);
}

// The view fills all action bars in the time that the fastest one takes; a whole bar takes MaxSpeedBarFillTime.
static float GetAnimationDuration(const std::vector<VadovCharacter*>& characters,
                                  const std::vector<CustomFloat>& initialValues, CustomFloat maxSpeedBarFillTime) {
  CustomFloat longest;
  for (size_t i = 0; i < characters.size(); ++i) {
    CustomFloat progress = BattleMath::Min(VadovModel::MaxActionTimer, characters[i]->ActionTimer()) - initialValues[i];
    if (i == 0 || progress > longest) longest = progress;
  }
  return (maxSpeedBarFillTime * (longest / VadovModel::MaxActionTimer)).ToFloat();
}

EVadovFlowState VadovFlow::HandleTick(VadovContext& state) {
  std::optional<int32_t> ticks = _vadovModel.GetTicksUntilReady();
  if (!ticks) {
    if (_vadovModel.Validator().IsBattleOver()) return EVadovFlowState::BeforeBattleEnd;
    throw VadovGameplayException("Action timer tick loop detected.");
  }
  std::vector<CustomFloat> initialValues;
  bool isWanted = state.IsWanted<ActionTimerUpdateFlowEvent>();
  if (isWanted) {
    for (const VadovCharacter* character : _vadovModel.AllCharacters) initialValues.push_back(character->ActionTimer());
  }
  if (*ticks > 0) _vadovModel.TickActionTimers(*ticks);
  if (isWanted) {
    float duration = GetAnimationDuration(_vadovModel.AllCharacters, initialValues, _maxSpeedBarFillTime);
    state.AddEvent<ActionTimerUpdateFlowEvent>(_vadovModel.AllCharacters, initialValues, duration);
  }
  return _vadovModel.Validator().IsBattleOver() ? EVadovFlowState::BeforeBattleEnd : EVadovFlowState::TurnStart;
}

EVadovFlowState VadovFlow::HandleTurnStart(VadovContext& state) {
  VadovCharacter& turnOwner = *_vadovModel.GetFirstReadyCharacter();
  _vadovModel.TurnOwner = &turnOwner;
  _vadovModel.Arena.StartTurn();
  ++turnOwner.TurnCount;
  bool isValidAttacker = _vadovModel.Validator().IsValidAttacker(turnOwner, true);
  state.AddEvent<TurnStartFlowEvent>(turnOwner, isValidAttacker, _vadovModel.TurnCount + 1);

  ReportActiveEffects(EActiveEffectEvent::TurnStart, state);
  VadovStateContext turn(_vadovModel);
  turnOwner.OnTurnStart(turn);
  ReportOutcomes(EVadovFlowState::TurnStart, turn, state);
  Fighters knockedOut;
  for (const BaseEffectOutcome* outcome : turn.NewOutcomes) {
    bool isNew = outcome->As<KnockoutOutcome>() && std::ranges::count(knockedOut, outcome->Target) == 0;
    if (isNew) knockedOut.push_back(outcome->Target);
  }
  if (!knockedOut.empty()) state.AddEvent<KOVadovFlowEvent>(std::move(knockedOut), _vadovModel.TurnCount);
  RunPassives(EActivationMoment::TurnStart, turn, state);
  bool hasBehaviour = IsControlledByBehaviour(turnOwner);
  if (hasBehaviour) ProcessBehaviour(turnOwner);
  ReportActiveEffects(EActiveEffectEvent::TurnStart, state);
  ++_vadovModel.TurnCount;

  // A behaviour itself decides what a stunned or frozen fighter does.
  bool canAct = !_vadovModel.Validator().IsBattleOver() &&
                _vadovModel.Validator().IsValidAttacker(turnOwner, /*checkStunTags=*/!hasBehaviour);
  return canAct ? EVadovFlowState::WaitForInput : EVadovFlowState::TurnEnd;
}

// Reports what lasting effects did by themselves at the start or end of a turn.
void VadovFlow::ReportOutcomes(EVadovFlowState flowState, VadovContext& turn, VadovContext& state) {
  if (turn.NewOutcomes.empty()) return;
  HandleScores(flowState, turn);
  state.AddEvent<OutOfTurnOutcomesVadovFlowEvent>(turn.NewOutcomes);
}

void VadovFlow::RunPassives(EActivationMoment moment, const VadovContext& turn, VadovContext& state) {
  VadovStateContext reactions(_vadovModel);
  reactions.SetCurrentOutcomes(turn.NewOutcomes);
  _vadovModel.PassiveHandler->RunPassives(reactions, moment);
  state.Events.Append(reactions.Events);
}

void VadovFlow::ReportActiveEffects(EActiveEffectEvent tickEvent, VadovContext& state) {
  state.AddEvent<ActiveEffectTickFlowEvent>(_vadovModel.AllCharacters, tickEvent);
}

bool VadovFlow::IsControlledByBehaviour(const VadovCharacter& character) const {
  return character.Team == EVadovTeam::Team2 && _vadovModel.HasAIBehaviour(character.GameItemId());
}

void VadovFlow::ProcessBehaviour(VadovCharacter& character) {
  _aiController->Clear();
  _aiController->ProcessAIBehavior(character);
}

EVadovFlowState VadovFlow::HandleWaitForInput(VadovContext& state) {
  VadovCharacter& turnOwner = *_vadovModel.TurnOwner;
  CharacterList validTargets, tauntTargets, stealthTargets, aliveTargets;
  _vadovModel.Validator().GetTargetsFor(turnOwner, validTargets, tauntTargets, stealthTargets, aliveTargets);
  if (turnOwner.Team == EVadovTeam::Team1) {
    state.AddEvent<WaitForInputVadovFlowEvent>(turnOwner, std::move(validTargets), std::move(tauntTargets),
                                               std::move(stealthTargets), std::move(aliveTargets));
  } else {
    DecideForComputer(state, validTargets);
  }
  return EVadovFlowState::Vadov;
}

void VadovFlow::DecideForComputer(VadovContext& state, const CharacterList& validTargets) {
  const VadovCharacter& turnOwner = *_vadovModel.TurnOwner;
  VadovValidator& rng = _vadovModel.Validator();
  auto drawIndex = [&](size_t count) { return size_t(rng.GetRandomIndex(int32_t(count))); };
  const VadovAIBehaviourContext& decision = _aiController->Context;
  if (_vadovModel.HasAIBehaviour(turnOwner.GameItemId()) && decision.IsValid()) {
    VadovCharacter* target = decision.OverwriteTarget;
    if (!target) target = validTargets.at(drawIndex(validTargets.size()));
    state.AddEvent<AIInputVadovFlowEvent>(*decision.SkillId, target);
    return;
  }
  BattlePooledList<VadovActiveSkill*> skills;
  turnOwner.GetAvailableSkills(skills, /*mustIgnoreSilencedState=*/false);
  if (skills.empty()) {
    state.AddEvent<AIInputVadovFlowEvent>("", validTargets.at(0));
    return;
  }
  auto target = size_t(BattleInstance::GetVadovTarget(validTargets, rng, _randomTargetChance));
  const VadovActiveSkill& skill = *skills[drawIndex(skills.size())];
  state.AddEvent<AIInputVadovFlowEvent>(skill.Id, validTargets.at(target));
}

// An extra action is no new turn: cooldowns and the timer stay as they are.
EVadovFlowState VadovFlow::HandleVadov(VadovContext& state) {
  _skillUse->UseSelectedSkill(state.Events);
  VadovCharacter& turnOwner = *_vadovModel.TurnOwner;
  bool canActAgain = turnOwner.IsAlive() && turnOwner.ExtraActions() > 0 && !_vadovModel.Validator().IsBattleOver();
  if (!canActAgain) return EVadovFlowState::TurnEnd;
  turnOwner.AddExtraActions(-1);
  if (IsControlledByBehaviour(turnOwner)) ProcessBehaviour(turnOwner);
  return EVadovFlowState::WaitForInput;
}

EVadovFlowState VadovFlow::HandleTurnEnd(VadovContext& state) {
  VadovCharacter& turnOwner = *_vadovModel.TurnOwner;
  state.AddEvent<ActionTimerUpdateFlowEvent>(turnOwner, turnOwner.ActionTimer(), 0.0f);
  ReportActiveEffects(EActiveEffectEvent::TurnEnd, state);
  VadovStateContext turn(_vadovModel);
  turnOwner.OnTurnEnd(turn);
  for (BaseVadovFlowEvent* flowEvent : turn.Events) {
    if (flowEvent->As<IdleSwapVadovFlowEvent>()) state.Events.Add(*flowEvent);
  }
  ReportOutcomes(EVadovFlowState::TurnEnd, turn, state);
  RunPassives(EActivationMoment::TurnEnd, turn, state);
  ReportActiveEffects(EActiveEffectEvent::TurnEnd, state);

  if (_vadovModel.Validator().IsBattleOver()) return EVadovFlowState::BeforeBattleEnd;
  return _vadovModel.GetFirstReadyCharacter() ? EVadovFlowState::TurnStart : EVadovFlowState::Tick;
}

}  // namespace Quib::Battle
