#include "source/Features/ResourceSearch/Find/ItemPlaces.h"

#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/ResourceSearchCampaignStages.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterQualityModel.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/ResourceSearch/ResourceSearchFacade.h"
#include "source/Features/StatBoosts/TuneUpsFacade.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/ResourceSearchEnduranceTower.h"
#include "source/Features/Zaph/ResourceSearchZaphAchievements.h"
#include "source/Features/Zaph/ResourceSearchZaphStages.h"
#include "source/Features/Zaph/ZaphAchievementCardContext.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventStageInfo.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static constexpr int32_t ATOM_CHAR_PIECE_MAX_AMOUNT = 2;  // for how many characters places are listed

template <class T>
static void Append(const std::vector<std::shared_ptr<T>>& found, ItemPlaces::Places& places) {
  places.insert(places.end(), found.begin(), found.end());
}
void ItemPlaces::Add(const std::vector<ItemSource>& sources, Places& places) {
  for (const ItemSource& source : sources) places.push_back(std::make_shared<ItemSource>(source));
}

// ---- One item

static void AddStages(const std::string& itemId, ItemPlaces::Places& places) {
  using enum ECampaignGroupFlags;
  const auto& campaigns = The<CampaignBattleModeFacade>()->ResourceSearchCampaignStages;
  for (const auto group : {Event, Fixed, DailyGoals}) {
    ResourceSearchCampaignStages::Places stages;
    campaigns->GetCampaignStagesSources(itemId, group, stages);
    Append(stages, places);
  }
}

static void AddTowersAndBosses(const std::string& itemId, ItemPlaces::Places& places) {
  ResourceSearchEnduranceTower::Places towers;
  The<EnduranceTowerFacade>()->ResourceSearchEnduranceTower->GetEnduranceTowersSources(itemId, towers);
  Append(towers, places);
  const auto bosses = The<ZaphEventFacade>();
  ResourceSearchZaphStages::Places stages;
  bosses->ResourceSearchZaphStages->GetZaphStagesSources(itemId, stages);
  Append(stages, places);
  Append(bosses->ResourceSearchZaphAchievements->GetZaphAchievementsSources(itemId), places);
}

static ItemPlaces::Search FindDirectly(const std::string& itemId, ItemPlaces::Places& places,
                                       IResourceSearchHandler::Finished found) {
  std::vector<StoreFacade::Card> offers;
  The<StoreFacade>()->GetOfferListReverseLookup(itemId, offers);
  Append(offers, places);
  std::vector<ItemSource> sources;
  auto search = The<ResourceSearchFacade>()->GetSources(itemId, sources, std::move(found));
  ItemPlaces::Add(sources, places);
  AddStages(itemId, places);
  AddTowersAndBosses(itemId, places);
  return search;
}

// ---- Atoms

// The characters whose further pieces become atoms.
static CharacterFacade::Characters StrongestOf(const std::string& regionId) {
  CharacterFacade::Characters characters;
  The<CharacterFacade>()->GetCharactersByRegionId(regionId, characters);
  std::erase_if(characters, [](const auto& character) {
    return !CharacterQualityModel(character).IsAtMaxQuality() || !character->GICharPieces;
  });
  The<CollectionFacade>()->OrderCharacterList(ESortingCriteria::Rarity, characters);
  return characters;
}

static void AddPiecesFor(const GIMaterial& atom, ItemPlaces::Places& places) {
  if (atom.RelatedRegionList().empty()) return;
  int32_t found = 0;
  for (const auto& character : StrongestOf(atom.RelatedRegionList()[0])) {
    const size_t before = places.size();
    FindDirectly(character->GICharPieces->Id(), places, {});
    if (places.size() > before && ++found == ATOM_CHAR_PIECE_MAX_AMOUNT) return;
  }
}

ItemPlaces::Search ItemPlaces::Find(const std::string& itemId, Places& places, IResourceSearchHandler::Finished found) {
  auto search = FindDirectly(itemId, places, std::move(found));
  const auto tuneUps = The<TuneUpsFacade>();
  const auto atom = tuneUps->IsItemAnAtom(itemId) ? tuneUps->GetMaterialById(itemId) : nullptr;
  if (atom) AddPiecesFor(*atom, places);
  return search;
}

}  // namespace Quib
