#include "source/Features/Home/Town/HomeScreenCharactersFacade.h"

#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/PlayerCharacterAttributeData.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Home/HomeScreenServiceOnline.h"
#include "source/Features/Home/Town/HomeScreenCharacterSlotInfo.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(HomeScreenCharacterSlotInfo, Engine::Component, _colliderSize, _colliderOffsetY, _waypoints);

void HomeScreenCharactersFacade::SetupCharacters(const std::vector<std::string>& sceneSlots,
                                                 Engine::Callback<void(const CharactersBySlot&)> chosen) {
  const auto choose = [this, sceneSlots, chosen = std::move(chosen)](const CharactersSlotsData& slots) {
    const Engine::Ref<CharacterFacade> characterFacade = ServiceLookup();
    const Characters characters = characterFacade->GetUnlockedCharactersList();
    CharactersSlotsSelectionRules::PlayerCharacters own;
    for (const auto& character : characters) own.Unlocked.insert(character->GameItemId());
    own.MostPowerful = GetMostPowerfulCharacter(characters);
    own.Preferred = GetRandomUnlockedPreferredCharacter(own.Unlocked, own.MostPowerful);
    chosen(CharactersSlotsSelectionRules(slots, std::move(own), _random).SelectCharacters(sceneSlots));
  };
  const Engine::Ref<HomeScreenServiceOnline> service = ServiceLookup();
  service->GetCharacterSlots(Engine::Bind(this, choose));
}

std::map<std::string, HomeScreenCharactersFacade::Slot> HomeScreenCharactersFacade::GetIntersectedSlots(
    const CharactersBySlot& characters, const std::vector<Slot>& slots) const {
  std::map<std::string, Slot> found;
  for (const Slot& slot : slots) {
    const auto character = characters.find(slot->Owner().Name);
    if (character != characters.end()) found[character->second] = slot;
  }
  return found;
}

std::string HomeScreenCharactersFacade::GetMostPowerfulCharacter(const Characters& characters) {
  const auto strongest =
      std::ranges::max_element(characters, {}, [](const auto& one) { return one->GetAttributes()->Power(); });
  return strongest == characters.end() ? "" : (*strongest)->GameItemId();
}

std::string HomeScreenCharactersFacade::GetRandomUnlockedPreferredCharacter(const std::set<std::string>& unlocked,
                                                                            const std::string& except) {
  const Engine::Ref<CollectionFacade> collection = ServiceLookup();
  std::vector<std::string> favorites;
  for (const std::string& character : unlocked) {
    if (collection->IsCharacterFavorite(character)) favorites.push_back(character);
  }
  if (favorites.empty()) return "";
  _random.seed(_seed);
  const size_t pick = _random() % favorites.size();
  if (favorites[pick] != except) return favorites[pick];
  if (favorites.size() == 1) return "";
  return favorites[pick + 1 < favorites.size() ? pick + 1 : pick - 1];
}

}  // namespace Quib
