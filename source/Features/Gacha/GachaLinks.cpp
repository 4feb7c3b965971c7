#include <algorithm>

#include "engine/core/Text.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharactersStates.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Gacha/GachaImpl.h"
#include "source/Features/Gacha/GachaStates.h"
#include "source/Features/Gacha/PrizeCharUnlockOrchestrator.h"
#include "source/Game/Catalogue/Models/GIGacha.h"
#include "source/Game/Catalogue/Models/PrioritizedModelReference.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/RegionFacade.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

struct SetGachaCommand : BaseDeepLinkCommand {
  explicit SetGachaCommand(std::string gachaTag) : GachaTag(std::move(gachaTag)) {}
  void Run() override {
    auto wheels = The<GachaFacade>();
    const auto references = wheels->GetGachaReferences();
    const auto named =
        std::ranges::find(references, GachaTag, [](const auto& one) { return Engine::ToLower(one->Tag); });
    if (named == references.end()) return;
    const std::string tag = (*named)->Tag;
    const auto look = wheels->GetGachaImplByTag(tag);
    if (!look) return;
    if (look->IsRegional) {
      const auto gacha = wheels->GetGachaByTag(tag);
      if (!gacha || !The<RegionFacade>()->IsRegionUnlocked(gacha->RegionId())) return;
    }
    wheels->SelectGacha(tag);
  }
  std::string GachaTag;  // in lower case, however the server writes it
};
static const DeepLinkManager::Processor _toWheel("gacha", [](const DeepLinkUrl& url) {
  const std::string tag = Engine::ToLower(url.Parameter("tag"));
  return DeepLinkManager::ToState(GachaStates::GACHA, {},
                                  tag.empty() ? nullptr : std::make_shared<SetGachaCommand>(tag));
});

// Unlocks the character if the player can, and reveals it as a wheel's prize.
struct UnlockCharacterCommand : BaseDeepLinkCommand {
  UnlockCharacterCommand(std::string charName, std::string nextUiState)
      : CharName(std::move(charName)), NextUiState(std::move(nextUiState)) {}
  void Run() override {
    The<CollectionFacade>()->SelectCharacterByName(CharName);
    const auto character = The<CharacterFacade>()->GetCharacterByName(CharName);
    if (!character) return;
    if (!character->Unlocked() && !The<InventoryFacade>()->UnlockCharacter(character->GameItemId())) return;
    The<PrizeCharUnlockOrchestrator>()->Initialize(character->GameItemId(), NextUiState);
    SetUiStatesCommand(GachaStates::PRIZE_CHARACTER).Execute();
  }
  std::string CharName, NextUiState;
};
static const DeepLinkManager::Processor _toUnlocking("unlock", [](const DeepLinkUrl& url) -> DeepLinkCommand {
  const std::string character = url.Parameter("character"), next = url.Parameter("goto");
  if (character.empty()) return nullptr;
  return std::make_shared<UnlockCharacterCommand>(character, next.empty() ? CharactersStates::COLLECTION_STATS : next);
});

}  // namespace Quib
