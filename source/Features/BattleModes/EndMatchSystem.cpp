#include "source/Features/BattleModes/EndMatchSystem.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Battle/BattleInstance.h"
#include "source/Features/BattleModes/EndMatchFacade.h"
#include "source/Features/BattleView/NewVadovFacade.h"
#include "source/Features/BattleView/StageMessages.h"
#include "source/Features/Crates/SoloStarCrateFacade.h"
#include "source/Game/Screens/InAppMessageInterstitial.h"
#include "source/Game/Screens/UiFlowFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using Morvent::MessageRouter;

static const InitializeInventoryFacade::Entry<EndMatchSystem> _entry(29);

EndMatchSystem::EndMatchSystem(Engine::Ref<EndMatchFacade> endMatchFacade, Engine::Ref<UiFlowFacade> uiFlowFacade,
                               Engine::Ref<QuibStateManager> quibStateManager)
    : _endMatchFacade(std::move(endMatchFacade)),
      _uiFlowFacade(std::move(uiFlowFacade)),
      _quibStateManager(std::move(quibStateManager)) {
  MessageRouter::AddListener<EndMatchMessage>(Engine::Bind<&EndMatchSystem::OnEndMatchMessage>(this));
}

void EndMatchSystem::OnEndMatchMessage(const EndMatchMessage& message) {
  LastBattle = message.EndedBattleInstance;
  if (ForcesInvalidBattles && LastBattle) LastBattle->ForceInvalid();
  IsVictory = message.WonBattle && !message.IsSurrender;
  IsSurrender = message.IsSurrender;
  Stars = message.Stars;
  WonCrate = Stars == 3 && _stage->FillsStarCrate();
  Speed = The<NewVadovFacade>()->FastForward;  // the end screen resets it
  WaitingFinishedRequest = true;
  _afterResponse.Clear();
  _endMatchFacade->ShowEndMatch(*_stage);  // after the values above: the end screen may read them at once
  InAppMessageInterstitial::TriggerPostBattle(_stage->IsAgainstPlayer(), IsVictory);
  _stage->OnBattleFinished(LastBattle, Stars, IsVictory, IsSurrender,
                           Engine::Bind<&EndMatchSystem::ApplyRewards>(this));
  // The server counts the stars for crates only when it receives the battle's end.
  if (_stage->FillsStarCrate() && Stars > 0)
    CallAfterResponse([] { The<SoloStarCrateFacade>()->GetSoloStarCrateInfo(); });
}

void EndMatchSystem::AbandonRequest() {
  WaitingFinishedRequest = false;
  _endMatchFacade->ResetIsOnEndMatch();
  _uiFlowFacade->SetCrateUiState(UiStateHelper::None);
  _quibStateManager->RequestStateChange(GameState::Home);
}

void EndMatchSystem::ApplyRewards(const Drops& rewards) {
  Rewards = rewards;
  WaitingFinishedRequest = false;
  SendEndMatchRequestResponseReceived();
}

void EndMatchSystem::SendEndMatchRequestResponseReceived() {
  OnEndMatchRequestResponseReceived.Raise();
  _afterResponse.Raise();
  _afterResponse.Clear();
}

void EndMatchSystem::CallAfterResponse(Engine::Callback<void()> callback) {
  if (!WaitingFinishedRequest) return callback();
  _afterResponse.Add(std::move(callback));
}

}  // namespace Quib
