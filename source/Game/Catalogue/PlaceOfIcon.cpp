#include "source/Game/Catalogue/PlaceOfIcon.h"

#include <set>

#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Common/Bindings/BaseBundleGraphicBinding.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/GameItemSetup.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

// The picture that the catalogue names, or else the one called like the item.
static IconPlace NamedIcon(const GIBaseItem& item) {
  const auto assets = The<AssetFacade>();
  return {.Path = assets->GetAssetEnginePath(item.AssetsMap()[EAssetType::Icon]),
          .OtherPath = assets->GetIconPath(item)};
}

IconPlace PlaceOfIcon(const GIModel& item) {
  const auto assets = The<AssetFacade>();
  const auto* shown = dynamic_cast<const GIBaseItem*>(&item);
  switch (shown ? item.Type() : GameItemType::Unknown) {
    case GameItemType::Character:
      return {.Path = assets->GetCharacterIconPath(static_cast<const GICharacter&>(item))};
    case GameItemType::CharacterPiece:
      if (const auto character = The<GameItemFacade>()->GetGameItemById<GICharacter>(
              static_cast<const GICharacterPiece&>(item).CharacterId())) {
        return {.Path = assets->GetCharacterIconPath(*character)};
      }
      return NamedIcon(*shown);
    case GameItemType::Experience:
    case GameItemType::AccountExperience:
      return {.Path = assets->GetXpIconPath()};
    case GameItemType::LeaderboardPoint:
      return {.Address = shown->AssetsMap()[EAssetType::Icon]};
    case GameItemType::GadgetDrop:  // shows its set and rarity instead
      return {};
    case GameItemType::Material:
    case GameItemType::Crate:
    case GameItemType::PlayerTitle:
    case GameItemType::GameEnergy:
      return NamedIcon(*shown);
    default:
      IconPlace place = shown ? NamedIcon(*shown) : IconPlace();
      place.SetupId = item.Id();
      return place;
  }
}

// ---- What Common asks of the catalogue

void BaseBundleGraphicBinding::LoadFromMaterialWithFallback(const std::shared_ptr<GIBaseItem>& item) {
  const bool hasIcon = item && item->AssetsMap().contains(EAssetType::Icon);
  const IconPlace place = hasIcon ? NamedIcon(*item) : IconPlace();
  LoadWithFallback(place.Path, place.OtherPath);
}

std::optional<std::string> AssetBundlePaths::TryGetBundleNameFromGameItem(const std::shared_ptr<GIModel>& gameItem) {
  static const std::set<GameItemType> withOwnBundle{GameItemType::CharacterPiece, GameItemType::Material,
                                                    GameItemType::AccountExperience, GameItemType::GameEnergy};
  if (!dynamic_cast<const GIBaseItem*>(gameItem.get())) return std::nullopt;
  if (gameItem->Type() == GameItemType::Potion) return GameItemSetup::Path;
  if (!withOwnBundle.contains(gameItem->Type())) return std::nullopt;
  const IconPlace place = PlaceOfIcon(*gameItem);
  return AssetPathToBundleName(place.Path.empty() ? place.OtherPath : place.Path);
}
std::optional<std::string> AssetBundlePaths::TryGetBundleNameFromGameItemId(const std::string& gameItemId) {
  return TryGetBundleNameFromGameItem(The<GameItemFacade>()->GetModelById(gameItemId));
}

}  // namespace Quib
