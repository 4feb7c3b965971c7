#include "source/Features/Gacha/Info/GachaInfoComparer.h"

#include <utility>

#include "engine/core/Text.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"

namespace Quib {

static std::pair<int32_t, GameItemType> TierOf(const GIModel& item) {
  switch (item.Type()) {
    case GameItemType::CharacterPiece:
      return {0, GameItemType::Unknown};
    case GameItemType::Material:
      return {1, GameItemType::Unknown};
    case GameItemType::Potion:
      return {2, GameItemType::Unknown};
    case GameItemType::Currency:
    case GameItemType::Token:
      return {3, GameItemType::Unknown};
    default:
      return {4, item.Type()};
  }
}

int32_t GachaInfoComparer::operator()(const RewardDrop& x, const RewardDrop& y) const {
  const auto first = x.GetGameItem(), second = y.GetGameItem();
  if (!first || !second) return int32_t(!first) - int32_t(!second);  // items that the catalogue doesn't know come last
  const auto one = TierOf(*first), other = TierOf(*second);
  if (one != other) return one < other ? -1 : 1;
  return Engine::CompareText(first->Name(), second->Name(), true);
}

}  // namespace Quib
