#include "app/samples/game/UnseenBattle.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Features/BattleModes/BattleFacade.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Features/BattleView/VadovMaestroInput.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Game/BattleData/VadovDataProviderFactory.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Scenes/SceneFinishedLoadMessage.h"

namespace Quib {

DESCRIBE(UnseenBattle, Engine::Component);

using namespace Battle;

void UnseenBattle::HandleCreation() {
  Morvent::MessageRouter::AddListener<SceneFinishedLoadMessage>(
      Engine::Bind(this, [this](const SceneFinishedLoadMessage&) { _isOnStage = true; }));
  StartRoutine(Fight());
}

Engine::Routine UnseenBattle::Fight() {
  auto& locator = Glidan::ServiceFactory::Instance();
  const auto input = locator.Resolve<QuibStateManager>()->PopData().TryShare<VadovMaestroInput>();
  if (!input) co_return;  // the battle was abandoned while its scene came
  co_await Engine::Until([] { return VadovDataProviderFactory::GetFactory() != nullptr; });
  _battle = std::make_shared<BattleInstance>(input->CreateBattleInstanceData(VadovDataProviderFactory::GetFactory()));
  const auto facade = locator.Resolve<BattleFacade>();
  facade->BattleInstanceToUpdateSeed = _battle;
  locator.Resolve<QuibSceneManager>()->FinishSceneLoad();
  co_await Engine::Until([this, facade] { return _isOnStage && facade->ReadyForBattleStart; });

  _battle->BattleEvent.Add(Engine::Bind<&UnseenBattle::HandleQuestion>(this),
                           EventKindsOf(EFlowEventKind::WaitForInputVadovFlowEvent));
  Begins.Raise(*_battle);
  _battle->StartBattle();
  co_await Engine::Until([this] { return _battle->BattleState() == EBattleState::Ended; });
  facade->BattleInstanceToUpdateSeed = nullptr;
  TellEnd();
}

void UnseenBattle::HandleQuestion(BattleInstance& battle, const VadovFlowEventArgs& e) {
  const auto& question = *e.VadovFlowEvent->As<WaitForInputVadovFlowEvent>();
  const std::optional<Decision> decision = Decide ? Decide(question) : DecideByItself(question);
  if (decision) {
    question.Input(*decision->Target, decision->SkillId);
  } else {
    battle.SurrenderBattle();
  }
}

// The weakest target; of the skills that are ready the one that has waited longest, and of those the last.
UnseenBattle::Decision UnseenBattle::DecideByItself(const WaitForInputVadovFlowEvent& question) {
  BattlePooledList<VadovActiveSkill*> skills;
  question.TurnOwner->GetAvailableSkills(skills, /*mustIgnoreSilencedState=*/false);
  const VadovActiveSkill* chosen = nullptr;
  for (const VadovActiveSkill* skill : skills) {
    if (!chosen || skill->CurrentCooldown() >= chosen->CurrentCooldown()) chosen = skill;
  }
  const auto& targets = question.ValidTargets;
  return {targets.at(size_t(BattleInstance::GetAutoPlayTarget(targets))), chosen ? chosen->Id : ""};
}

void UnseenBattle::TellEnd() {
  const auto campaigns = Glidan::ServiceFactory::Instance().Resolve<CampaignBattleModeFacade>(true);
  EndMatchMessage end;
  end.EndedBattleInstance = _battle;
  end.IsSurrender = _battle->Surrendered();
  end.Stars = end.IsSurrender ? 0 : _battle->VadovModel->GetNumberOfStars();
  end.WonBattle = end.Stars > 0;
  end.IsCampaignBattle = campaigns && campaigns->CurrentStage;
  end.WonCrate = end.Stars == 3 && !end.IsCampaignBattle;
  Morvent::MessageRouter::RaiseMessage(end);
}

}  // namespace Quib
