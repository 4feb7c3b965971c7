#include "source/Features/Gacha/Unlock/UnlockViewModels.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Animation/Play.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Gacha/PrizeCharUnlockOrchestrator.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Inventory/CharacterUnlockRefusedMessage.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using enum CharacterPiecePrizeMessage::EState;

DESCRIBE(PrizeCharacterHeaderViewModel, ViewModel, Name, Stars);
DESCRIBE(PrizeCharacterFooterViewModel, ViewModel, Level, Progress, TicketProgress, Unlocked, CharacterGameItem);
DESCRIBE(PrizeCharacterOkViewModel, ViewModel, OkButtonEnabled, BtnOk);

static Engine::Ref<PrizeCharUnlockOrchestrator> Orchestrator() { return The<PrizeCharUnlockOrchestrator>(); }

// ---- The name and the stars

void PrizeCharacterHeaderViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&PrizeCharacterHeaderViewModel::HandleStep>(this);
}
void PrizeCharacterHeaderViewModel::OnShow() {
  ViewModel::OnShow();
  const auto& character = Orchestrator()->Character;
  Name = character ? GetLocalizedCharacterName(character->GameItem->Name()) : "";
  Stars = Battle::CharacterStarsData();
}
void PrizeCharacterHeaderViewModel::HandleStep(const CharacterPiecePrizeMessage& step) {
  if (step.State != TriggerAnims) return;
  Stars = CharacterFacade::GetStars(step.Data.TargetQuality, 0, step.Data.TargetPromotionOwned);
}

// ---- The pieces

void PrizeCharacterFooterViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&PrizeCharacterFooterViewModel::HandleStep>(this);
}
void PrizeCharacterFooterViewModel::OnShow() {
  ViewModel::OnShow();
  const auto orchestrator = Orchestrator();
  if (!orchestrator->Character) return;
  CharacterGameItem = orchestrator->Character->GameItem;
  Level = 0;
  Unlocked = false;
  Progress = 0;
  ShowPieces(0, orchestrator->GetContextData().TicketsMax);
  StartRoutine(ComeIn());
}
Engine::Routine PrizeCharacterFooterViewModel::ComeIn() {
  co_await Play(Owner().Find<Engine::Animator>(), "in", "In");
  Orchestrator()->Start();
}

void PrizeCharacterFooterViewModel::ShowPieces(int32_t pieces, int32_t needed) {
  TicketProgress = std::to_string(pieces) + "/" + std::to_string(needed);
}
void PrizeCharacterFooterViewModel::HandleStep(const CharacterPiecePrizeMessage& step) {
  if (step.State == Idle) return;
  Progress = step.Progress;
  ShowPieces(step.Data.TicketsCurrent, step.Data.TicketsMax);
  if (step.State != TriggerAnims) return;
  Level = 1;
  Unlocked = true;
}

// ---- Closing the screen

void PrizeCharacterOkViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&PrizeCharacterOkViewModel::HandleRefused>(this);
}
void PrizeCharacterOkViewModel::OnShow() {
  ViewModel::OnShow();
  The<CharacterFacade>()->OnCharacterUnlocked.Add(Engine::Bind<&PrizeCharacterOkViewModel::HandleUnlocked>(this));
  Check();
  // A link may have opened the screen without a character.
  if (!Orchestrator()->Character) The<BackButtonFacade>()->GoBack();
}
void PrizeCharacterOkViewModel::OnHide() {
  The<CharacterFacade>()->OnCharacterUnlocked.Remove(Engine::Bind<&PrizeCharacterOkViewModel::HandleUnlocked>(this));
  ViewModel::OnHide();
}
void PrizeCharacterOkViewModel::Check() { OkButtonEnabled = Orchestrator()->IsSettled(); }

void PrizeCharacterOkViewModel::BtnOk() {
  The<BackButtonFacade>()->RemoveLastStateEntry();
  Morvent::UIManager::Instance().ChangeState(Orchestrator()->OkButtonRedirect);
  Morvent::MessageRouter::RaiseMessage(CharacterPiecePrizeMessage{.FinishedUnlock = true});
}

}  // namespace Quib
