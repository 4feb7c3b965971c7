#include "source/Features/BattleView/Director/QuibInputHandler.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/BattleInstance.h"
#include "source/Battle/BattleUtils.h"
#include "source/Features/BattleModes/IStageInfo.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/BattleView/Director/QuibUIView.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"

namespace Quib {

using Morvent::MessageRouter;
using namespace Battle;

QuibInputHandler::QuibInputHandler(QuibVadovView& view) : StagePart(view) {
  MessageRouter::AddListener<OnSelectedCharacter>(Engine::Bind<&QuibInputHandler::HandleSelectedCharacter>(this));
  MessageRouter::AddListener<OnSelectedSkill>(Engine::Bind<&QuibInputHandler::HandleSelectedSkill>(this));
  MessageRouter::AddListener<OnAutoBattleButtonClick>(Engine::Bind<&QuibInputHandler::HandleAutoBattle>(this));
  MessageRouter::AddListener<StageTotemClickMessage>(Engine::Bind<&QuibInputHandler::HandleTotem>(this));
  MessageRouter::AddListener<SurrenderBattleMessage>(Engine::Bind<&QuibInputHandler::HandleSurrender>(this));
}

void QuibInputHandler::WaitForInput(const WaitForInputVadovFlowEvent& inputRequest) {
  _inputRequest = &inputRequest;
  const auto& targets = inputRequest.ValidTargets;
  const bool isStillValid = std::ranges::find(targets, _selectedDefender) != targets.end();
  SelectDefender(isStillValid ? *_selectedDefender : *targets[0], /*isInstant=*/true);
  MessageRouter::RaiseMessage(AttackerSelectedMessage{inputRequest.TurnOwner});
  MessageRouter::RaiseMessage(WaitingSkillSelection());
  _view.Interface->SelectAttacker(*inputRequest.TurnOwner, targets);
  _view.Interface->ShowUI();
  if (_isAutoBattle) PlayByItself();
}

EAutoPlayBehavior QuibInputHandler::GetAutoPlayBehavior() const {
  if (!_hasManualPlayed) return EAutoPlayBehavior::Full;
  return _hasAutoPlayed ? EAutoPlayBehavior::Partial : EAutoPlayBehavior::None;
}

// ---- The target

void QuibInputHandler::SelectDefender(VadovCharacter& defender, bool isInstant) {
  _selectedDefender = &defender;
  const bool isNemesis = defender.Tags.HasAnyTag(_inputRequest->TurnOwner->NemesisTags);
  _view.Interface->SelectDefender(defender, isNemesis, isInstant);
}

void QuibInputHandler::HandleSelectedCharacter(const OnSelectedCharacter& message) {
  if (!_inputRequest) return;
  const std::string& id = message.CharacterSceneObjectName;
  const auto target = std::ranges::find(_inputRequest->ValidTargets, id, &VadovCharacter::UniqueId);
  if (target == _inputRequest->ValidTargets.end()) return ExplainRefusal(id);
  SelectDefender(**target, /*isInstant=*/false);
}

void QuibInputHandler::ExplainRefusal(const std::string& targetId) const {
  const std::string& selectedId = _selectedDefender->UniqueId;
  if (!_inputRequest->TauntTargets.empty()) _view.Interface->TauntDefenderSelection(selectedId, targetId);
  const auto& hidden = _inputRequest->StealthTargets;
  if (std::ranges::find(hidden, targetId, &VadovCharacter::UniqueId) == hidden.end()) return;
  _view.Interface->StealthDefenderSelection(selectedId, targetId);
}

// ---- The skill

// Refuses a skill that isn't ready. The rules would play it, but then the server may reject the whole battle.
void QuibInputHandler::HandleSelectedSkill(const OnSelectedSkill& message) {
  if (!_inputRequest) return;
  BattlePooledList<VadovActiveSkill*> skills;
  _inputRequest->TurnOwner->GetAvailableSkills(skills, /*mustIgnoreSilencedState=*/false);
  const auto isChosen = [&](const VadovActiveSkill* skill) { return skill->Id == message.SkillId; };
  if (std::ranges::none_of(skills, isChosen)) return;
  _hasManualPlayed = true;
  SendDecision(*_selectedDefender, message.SkillId);
}

void QuibInputHandler::HandleAutoBattle(const OnAutoBattleButtonClick& message) {
  _isAutoBattle = message.AutoBattleOn;
  if (_isAutoBattle && _inputRequest) PlayByItself();
}

void QuibInputHandler::PlayByItself() {
  _hasAutoPlayed = true;
  const auto decision = BattleUtils::DecideAutomatically(*_inputRequest);
  SendDecision(*decision.Target, decision.SkillId);
}

// Hides the interface first: the input may bring the player's next turn, which shows it again.
void QuibInputHandler::SendDecision(VadovCharacter& target, const std::string& skillId) {
  _inputRequest = nullptr;
  _view.Interface->HideUI();
  OnInput.Raise(target, skillId);
}

// ---- The player's other actions

void QuibInputHandler::HandleTotem(const StageTotemClickMessage& message) {
  if (_inputRequest && message.Stage) message.Stage->HandleStageTotemClicked();
}

void QuibInputHandler::HandleSurrender(const SurrenderBattleMessage&) {
  _inputRequest = nullptr;
  _view.Interface->HideUI();
  _view.Interface->HideSelection();  // usually RunSkill hides it, but no skill follows here
}

}  // namespace Quib
