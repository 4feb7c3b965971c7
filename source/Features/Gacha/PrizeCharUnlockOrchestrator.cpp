#include "source/Features/Gacha/PrizeCharUnlockOrchestrator.h"

#include <algorithm>

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharactersStates.h"
#include "source/Features/Gacha/GachaStates.h"
#include "source/Game/Catalogue/Models/GIRecipes.h"
#include "source/Game/Inventory/CharacterUnlockRefusedMessage.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;
using enum CharacterPiecePrizeMessage::EState;
using enum CharacterPiecePrizeMessage::EStatus;

PrizeCharUnlockOrchestrator::PrizeCharUnlockOrchestrator() {
  MessageRouter::AddListener<CharacterUnlockRefusedMessage>(
      Engine::Bind<&PrizeCharUnlockOrchestrator::HandleRefused>(this));
}
void PrizeCharUnlockOrchestrator::HandleRefused(const CharacterUnlockRefusedMessage& message) {
  _refusedId = message.CharacterId;
  if (Character && Character->GameItemId() == _refusedId) Engine::Routines::Stop(_revealing);
}

bool PrizeCharUnlockOrchestrator::Unlock(const std::string& characterId) {
  if (!The<InventoryFacade>()->UnlockCharacter(characterId)) return false;
  Initialize(characterId, CharactersStates::COLLECTION_STATS);
  Morvent::UIManager::Instance().ChangeState(GachaStates::PRIZE_CHARACTER);
  return true;
}
void PrizeCharUnlockOrchestrator::Initialize(const std::string& characterId, const std::string& okButtonRedirect) {
  Engine::Routines::Stop(_revealing);
  Character = The<CharacterFacade>()->GetCharacterByGameItemId(characterId);
  OkButtonRedirect = okButtonRedirect;
  _refusedId.clear();
  _data = {};
  _isReady = Character != nullptr;
  if (!Character) return;
  const auto recipe = Character->GetUnlockRecipe();
  _data.TargetQuality = recipe ? recipe->TargetQuality() : Character->Quality();
  _data.TargetPromotionOwned = Character->PromotionOwned();
  _data.TicketsMax = _data.TicketsTarget = Character->PiecesToUnlock();
}

bool PrizeCharUnlockOrchestrator::IsSettled() const {
  return !Character || Character->Unlocked() || _refusedId == Character->GameItemId();
}

void PrizeCharUnlockOrchestrator::Start() {
  if (std::exchange(_isReady, false)) _revealing = Engine::Routines::Start(Reveal());
}

// The bar fills within a second, however many pieces the character takes.
Engine::Routine PrizeCharUnlockOrchestrator::Reveal() {
  CharacterPiecePrizeMessage step{.Data = _data, .State = UpdateProgressBar, .Status = Update};
  do {
    co_await Engine::NextFrame();
    step.Progress = _data.TicketsMax > 0 ? std::min(step.Progress + Engine::Time::Delta(), 1.0f) : 1;
    step.Data.TicketsCurrent = int32_t(step.Progress * float(_data.TicketsMax));
    MessageRouter::RaiseMessage(step);
  } while (step.Progress < 1);
  step.State = TriggerAnims;
  step.Status = Enter;
  MessageRouter::RaiseMessage(step);
}

}  // namespace Quib
