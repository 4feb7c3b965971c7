#include "source/Features/BattleView/Director/VadovMaestro.h"

#include "engine/core/Log.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/BattleInstance.h"
#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/BattleView/BossMusicStorage.h"
#include "source/Features/BattleView/IVadovView.h"
#include "source/Game/Scenes/LoadingScreenFadeOutMessage.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using namespace Battle;

VadovMaestro::VadovMaestro(std::shared_ptr<Battle::BattleInstance> battleInstance, IVadovView& vadovView)
    : BattleInstance(std::move(battleInstance)), _turnOrder(BattleInstance), _vadovView(vadovView) {
  BattleInstance->BattleEvent.Add(Engine::Bind<&VadovMaestro::HandleBattleEvent>(this));
  _vadovView->Busy.OnIdle.Add(Engine::Bind<&VadovMaestro::HandleIdle>(this));
  _vadovView->OnInput.Add(Engine::Bind<&VadovMaestro::HandleInput>(this));
}

// ---- The beginning and the end

// Runs the rules up to the next request for input. If they fail, for example because the battle has no end, the battle
// is given up.
static void RunRules(const std::function<void()>& play) {
  try {
    play();
  } catch (const std::exception&) {
    Engine::Log::WriteException("The battle can't continue");
    if (const auto battles = The<BattleFacade>()) battles->GiveUpBattle();
  }
}

void VadovMaestro::StartBattle() { Morvent::EventProxy::StartCoroutine(Start()); }

Engine::Routine VadovMaestro::Start() {
  co_await Engine::Until([this] { return !_vadovView->Busy.IsBusy(); });
  if (const auto scenes = Glidan::ServiceFactory::Instance().Resolve<QuibSceneManager>(true)) scenes->FinishSceneLoad();
  _isVadovReady = true;
  Morvent::MessageRouter::RaiseMessage(LoadingScreenFadeOutStartMessage());
  The<BossMusicStorage>()->PlayBossMusicIfApplicable();
  const auto battles = The<BattleFacade>();
  co_await Engine::Until([battles] { return !battles || battles->ReadyForBattleStart; });
  RunRules([this] { BattleInstance->StartBattle(); });
}

void VadovMaestro::SurrenderBattle() {
  if (std::exchange(_isOver, true)) return;
  BattleInstance->SurrenderBattle();  // a result that the rules have already reached stays
  _inputRequest = nullptr;
  _eventQueue.clear();  // the player doesn't want to see the remaining events
  _eventQueue.push_back(std::make_shared<StateChangeVadovFlowEvent>(EVadovFlowState::BattleEnd, EVadovFlowState::None));
  ProcessEvents();
}

// ---- Events, one after the other

void VadovMaestro::HandleBattleEvent(Battle::BattleInstance&, const VadovFlowEventArgs& e) {
  if (e.VadovFlowEvent->As<PassiveLoopErrorVadovFlowEvent>()) MergeReactions();
  _eventQueue.push_back(e.VadovFlowEvent);
  ProcessEvents();
}

// True if the event is a skill or a result of one. Any other event ends the sequence of an attack and its reactions.
static bool IsOfSkill(const std::shared_ptr<const BaseVadovFlowEvent>& flowEvent) {
  static constexpr FlowEventKinds kinds =
      EventKindsOf(CharacterSkillVadovFlowEvent::OwnKind, KOVadovFlowEvent::OwnKind, ReviveVadovFlowEvent::OwnKind,
                   IdleSwapVadovFlowEvent::OwnKind, CharacterToggleSkillFlowEvent::OwnKind,
                   OutOfTurnOutcomesVadovFlowEvent::OwnKind);
  return (EventKindsOf(flowEvent->Kind) & kinds) != 0;
}

static ESkillType TypeOf(const std::shared_ptr<const BaseVadovFlowEvent>& flowEvent) {
  const auto* skill = flowEvent->As<CharacterSkillVadovFlowEvent>();
  return skill ? skill->UsedSkill->SkillType : ESkillType::None;
}
static bool IsPassive(ESkillType type) {  // a skill without a type is used by other skills, even by an attack
  return type != ESkillType::None && type != ESkillType::Active;
}

static const Outcomes* OutcomesOf(const BaseVadovFlowEvent& flowEvent) {
  if (const auto* skill = flowEvent.As<CharacterSkillVadovFlowEvent>()) return &skill->EffectOutcomes;
  const auto* lasting = flowEvent.As<OutOfTurnOutcomesVadovFlowEvent>();
  return lasting ? &lasting->Outcomes : nullptr;
}

// Called when passive skills have triggered each other until the rules stopped them. Showing them one by one would take
// minutes, so those that aren't shown yet are joined into as few events as possible.
void VadovMaestro::MergeReactions() {
  const auto end = _eventQueue.end();
  auto first = std::find_if_not(_eventQueue.rbegin(), _eventQueue.rend(), &IsOfSkill).base();
  const auto attack = std::ranges::find(first, end, ESkillType::Active, &TypeOf);
  first = std::ranges::find_if(attack == end ? first : attack, end, &IsPassive, &TypeOf);
  const std::vector<FlowEvent> reactions(first, end);
  _eventQueue.erase(first, end);
  Outcomes joined;
  const auto flush = [&] {
    if (!joined.empty()) _eventQueue.push_back(std::make_shared<OutOfTurnOutcomesVadovFlowEvent>(joined));
    joined.clear();
  };
  for (const FlowEvent& reaction : reactions) {
    if (const Outcomes* outcomes = OutcomesOf(*reaction)) {
      joined.insert(joined.end(), outcomes->begin(), outcomes->end());
    } else {
      flush();  // other events, such as knockouts, keep their place in between
      _eventQueue.push_back(reaction);
    }
  }
  flush();
}

void VadovMaestro::HandleIdle() {
  if (std::exchange(_needsReset, false)) _vadovView->ResetScene();
  ProcessEvents();
}

void VadovMaestro::ProcessEvents() {
  // Input may arrive while its request is being shown. Then the loop below continues with what follows.
  if (std::exchange(_isProcessing, true)) return;
  while (!_eventQueue.empty() && !_vadovView->Busy.IsBusy()) {
    const FlowEvent flowEvent = std::move(_eventQueue.front());
    _eventQueue.pop_front();
    Engine::FrameClock::Guard("An event of the battle can't be shown", [&] { Show(flowEvent); });
  }
  _isProcessing = false;
}

void VadovMaestro::Show(const FlowEvent& flowEvent) {
  Engine::FrameClock::Guard("The battle's view failed", [&] { _vadovView->HandleEvent(*flowEvent); });
  Engine::FrameClock::Guard("The order of turns can't be shown", [&] { _turnOrder.HandleEvent(*flowEvent); });
  if (flowEvent->As<WaitForInputVadovFlowEvent>()) RequestInput(flowEvent);
  if (const auto* change = flowEvent->As<StateChangeVadovFlowEvent>()) HandleStateChange(*change);
}

void VadovMaestro::HandleStateChange(const StateChangeVadovFlowEvent& change) {
  if (change.ToState == EVadovFlowState::Vadov || change.FromState == EVadovFlowState::BattleStart) _needsReset = true;
  if (change.FromState != EVadovFlowState::BattleEnd) return;
  _isOver = true;
  auto end = std::make_shared<BattleEndFlowEvent>();
  end->EndedBattleInstance = BattleInstance;
  end->IsSurrender = BattleInstance->Surrendered();
  end->Stars = end->IsSurrender ? 0 : BattleInstance->VadovModel->GetNumberOfStars();
  _eventQueue.push_back(end);
}

// ---- The player's choices

void VadovMaestro::RequestInput(const FlowEvent& flowEvent) {
  const auto& inputRequest = *flowEvent->As<WaitForInputVadovFlowEvent>();
  BattlePooledList<VadovActiveSkill*> skills;
  inputRequest.TurnOwner->GetAvailableSkills(skills, /*mustIgnoreSilencedState=*/false);
  if (skills.empty()) return RunRules([&] { inputRequest.Input(*inputRequest.ValidTargets[0], ""); });
  _inputRequest = flowEvent;
  _vadovView->WaitForInput(inputRequest);
}

void VadovMaestro::HandleInput(VadovCharacter& target, const std::string& skillId) {
  if (const auto inputRequest = std::exchange(_inputRequest, nullptr)) {
    RunRules([&] { inputRequest->As<WaitForInputVadovFlowEvent>()->Input(target, skillId); });
  }
}

}  // namespace Quib
