/*
 * Sorts characters by a row of numeric keys that the chosen criterion picks from a table. Each
 * character is wrapped together with its keys, computed once before the sort, so that comparisons
 * only read numbers and, for the alphabetical order, a prepared name. The sorted characters are
 * then written back into the caller's list.
 */
#include "source/Features/Collection/CollectionSortingOptions.h"

#include <algorithm>
#include <array>

#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/TextOrder.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"

namespace Quib {
namespace {

struct Listed {
  std::shared_ptr<CharacterDataInfo> Character;
  bool IsFavorite;
  std::string Name{};            // its bytes give the order
  std::array<double, 6> Keys{};  // computed once for each character; the highest comes first
};

using Key = double (*)(const Listed&);

double Power(const Listed& one) { return one.Character->GetAttributes()->Power(); }
double MaxPower(const Listed& one) { return one.Character->GetAttributes()->MaxPower(); }
double Rarity(const Listed& one) { return double(one.Character->GameItem->Rarity()); }
double Level(const Listed& one) { return one.Character->Level(); }
// Locked characters all get -1, below any real quality, so the next key decides between them.
double Rank(const Listed& one) { return one.Character->Unlocked() ? one.Character->Quality() : -1; }
double Evolution(const Listed& one) { return one.Character->Unlocked() ? one.Character->Evolution() : -1; }
double RankUpPercentage(const Listed& one) { return one.Character->GetRankUpPercentage(); }
// Negated because the highest key comes first: 5 missing pieces give -5, which beats -20.
double FewestPieces(const Listed& one) { return -one.Character->PiecesNeeded(); }
double PromotionReady(const Listed& one) { return one.Character->IsPromotionReady(); }
double PromotionOwned(const Listed& one) { return one.Character->PromotionOwned(); }
double PromotionBuffing(const Listed& one) { return one.Character->PromotionBuffing(); }

// The player's characters come first, then those that can be unlocked now.
double Availability(const Listed& one) { return one.Character->Unlocked() ? 2 : one.Character->CanUnlock() ? 1 : 0; }
// Favourites get 3 to 5 and others 0 to 2, so even a favourite that can't be unlocked yet precedes
// an owned character.
double FavoritesFirst(const Listed& one) { return Availability(one) + (one.IsFavorite ? 3 : 0); }
// Favourites of equal availability all tie at 0 and so keep the order they came in; only the
// others are sorted by power.
double PowerOfOthers(const Listed& one) { return one.IsFavorite ? 0 : Power(one); }

// The rows must follow the order of the enum's values. Unused places are null and give equal keys
// of 0.
constexpr Key _orders[][6] = {  // by ESortingCriteria
    {&FavoritesFirst, &PowerOfOthers},
    {&Availability, &Power, &Rarity},
    {&Availability, &Rank, &Rarity},
    {&Availability, &Level, &Power},
    {&Availability, &Evolution, &Power},
    {&Availability, &Rarity},
    {&Availability, &Rarity},  // sorted by name before rarity
    {&MaxPower, &Rarity},
    {&Availability, &RankUpPercentage, &FewestPieces, &Rarity},
    {&Availability, &PromotionReady, &PromotionOwned, &PromotionBuffing, &Power, &Rarity}};

}  // namespace

void CollectionSortingOptions::Order(ESortingCriteria criteria, Characters& characters,
                                     const std::unordered_set<std::string>& favorites,
                                     LocalizationService& localization) {
  // A criterion without a row leaves the list untouched; the cast turns a negative one into a huge
  // number, which is caught too.
  if (size_t(criteria) >= std::size(_orders)) return;
  std::vector<Listed> list;
  for (const auto& character : characters) {
    Listed& one = list.emplace_back(Listed{character, favorites.contains(character->GameItemId())});
    // For other criteria the names stay empty and equal, so they don't affect the order.
    if (criteria == ESortingCriteria::Alphanumeric) {
      one.Name = TextOrder::KeyOf(localization.Localize(character->GameItem->LocalizableName()));
    }
    std::ranges::transform(_orders[size_t(criteria)], one.Keys.begin(), [&](Key key) { return key ? key(one) : 0; });
  }
  std::ranges::stable_sort(list, [](const Listed& a, const Listed& b) {
    // The first key outranks the name: in the alphabetical order, owned characters from A to Z
    // precede those that can be unlocked, also from A to Z.
    if (a.Keys[0] != b.Keys[0]) return a.Keys[0] > b.Keys[0];
    return a.Name != b.Name ? a.Name < b.Name : a.Keys > b.Keys;
  });
  // The list has as many entries as before, so each place is simply overwritten.
  std::ranges::transform(list, characters.begin(), &Listed::Character);
}

}  // namespace Quib
