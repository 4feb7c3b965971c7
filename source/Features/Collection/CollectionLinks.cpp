// Links to characters: to their screens, to their evolution, and links that unlock a character.

#include "framework/Locator/ServiceFactory.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharactersStates.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Collection/CollectionStates.h"
#include "source/Features/Gacha/GachaStates.h"
#include "source/Features/Gacha/PrizeCharUnlockOrchestrator.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {
namespace {

using Link = DeepLinkManager;

template <class T>
Engine::Ref<T> Facade() {
  return Glidan::ServiceFactory::Instance().Resolve<T>(true);
}

struct SetCollectionCharCommand : BaseDeepLinkCommand {
  explicit SetCollectionCharCommand(std::string charName) : CharName(std::move(charName)) {}
  void Run() override { Facade<CollectionFacade>()->SelectCharacterByName(CharName); }
  std::string CharName;
};

struct SetUnlockCharacterCommand : BaseDeepLinkCommand {
  SetUnlockCharacterCommand(const std::string& charName, std::string nextUiState)
      : BaseDeepLinkCommand(std::make_shared<SetCollectionCharCommand>(charName)),
        CharName(charName),
        NextUiState(std::move(nextUiState)) {}
  void Run() override {
    const auto character = Facade<CharacterFacade>()->GetCharacterByName(CharName);
    if (!character) return;
    const auto reveal = The<PrizeCharUnlockOrchestrator>();
    if (character->Unlocked()) {
      reveal->Initialize(character->GameItemId(), NextUiState);
    } else if (Facade<InventoryFacade>()->UnlockCharacter(character->GameItemId())) {
      reveal->OkButtonRedirect = NextUiState;
    } else {
      return;
    }
    SetUiStatesCommand(GachaStates::PRIZE_CHARACTER).Execute();
  }
  std::string CharName, NextUiState;
};

DeepLinkCommand ToCollection(const DeepLinkUrl& url) {
  if (url.Path.empty()) return Link::ToState(CollectionStates::COLLECTION);
  const std::string& place = url.Path.front();
  if (place == "teams") return Link::ToState(CollectionStates::COLLECTION_TEAMS);
  return Link::ToState(CharactersStates::COLLECTION_STATS, {}, std::make_shared<SetCollectionCharCommand>(place));
}

DeepLinkCommand ToEvolution(const DeepLinkUrl& url) {
  const std::string character = url.Parameter("character");
  if (character.empty()) return nullptr;
  return Link::ToState(CharactersStates::CHARACTER_EVOLUTION, {},
                       std::make_shared<SetCollectionCharCommand>(character));
}

DeepLinkCommand ToUnlock(const DeepLinkUrl& url) {
  const std::string character = url.Parameter("character"), next = url.Parameter("goto");
  if (character.empty()) return nullptr;
  return std::make_shared<SetUnlockCharacterCommand>(character,
                                                     next.empty() ? CharactersStates::COLLECTION_STATS : next);
}

const Link::Processor _links[] = {{"collection", &ToCollection}, {"evolution", &ToEvolution}, {"unlock", &ToUnlock}};

}  // namespace
}  // namespace Quib
