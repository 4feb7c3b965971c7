// Links to the collection, and to the screens of its characters.

#include "source/Features/Characters/CharactersStates.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Collection/CollectionStates.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {
namespace {

using Link = DeepLinkManager;

// Selects the character when the command runs, not when the link is read, so it owns a copy of the
// name.
struct SetCollectionCharCommand : BaseDeepLinkCommand {
  explicit SetCollectionCharCommand(std::string charName) : CharName(std::move(charName)) {}
  void Run() override { The<CollectionFacade>()->SelectCharacterByName(CharName); }
  std::string CharName;
};

DeepLinkCommand ToCollection(const DeepLinkUrl& url) {
  if (url.Path.empty()) return Link::ToState(CollectionStates::COLLECTION);
  // Only the first part of the path counts. With "teams" the teams open; any other word is taken
  // as a character's name, and an unknown one still opens the screen but leaves the selection
  // unchanged.
  const std::string& place = url.Path.front();
  if (place == "teams") return Link::ToState(CollectionStates::COLLECTION_TEAMS);
  return Link::ToState(CharactersStates::COLLECTION_STATS, {}, std::make_shared<SetCollectionCharCommand>(place));
}

DeepLinkCommand ToEvolution(const DeepLinkUrl& url) {
  const std::string character = url.Parameter("character");
  // Without a character there is no command, whereas a collection link without a path still opens
  // the list.
  if (character.empty()) return nullptr;
  return Link::ToState(CharactersStates::CHARACTER_EVOLUTION, {},
                       std::make_shared<SetCollectionCharCommand>(character));
}

const Link::Processor _links[] = {{"collection", &ToCollection}, {"evolution", &ToEvolution}};

}  // namespace
}  // namespace Quib
