/*
 * Decides by an item's type where its picture lies, and names the bundle that holds it.
 * FindIconLocation fills in a path, a download address or a setup id with paths to fall back on.
 * TryGetBundleNameFromGameItemId looks the item up in the catalogue and, for a few types, turns
 * the path found that way into a bundle name.
 */
#include "source/Game/Catalogue/IconLocation.h"

#include <set>

#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/GameItemSetup.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Catalogue/Models/GIGadgetDrop.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// The picture that the catalogue names, or else the one with the item's name.
static IconLocation NamedIcon(const GIBaseItem& item) {
  const auto assets = The<AssetFacade>();
  return {.Path = assets->GetAssetEnginePath(item.AssetsMap()[EAssetType::Icon]),
          .OtherPath = assets->GetIconPath(item)};
}

IconLocation FindIconLocation(const GIModel& item) {
  const auto assets = The<AssetFacade>();
  // A model that isn't a GIBaseItem counts as Unknown, whatever its own type says. It ends in the
  // default case with nothing but SetupId, so the other cases can use `shown` without a null
  // check.
  const auto* shown = dynamic_cast<const GIBaseItem*>(&item);
  switch (shown ? item.Type() : GameItemType::Unknown) {
    case GameItemType::Character:
      return {.Path = assets->GetCharacterIconPath(static_cast<const GICharacter&>(item))};
    case GameItemType::CharacterPiece:
      if (const auto character = The<GameItemFacade>()->GetGameItemById<GICharacter>(
              static_cast<const GICharacterPiece&>(item).CharacterId())) {
        return {.Path = assets->GetCharacterIconPath(*character)};
      }
      // Without its character in the catalogue, a piece falls back to its own icon.
      return NamedIcon(*shown);
    case GameItemType::Experience:
    case GameItemType::AccountExperience:
      return {.Path = assets->GetXpIconPath()};
    case GameItemType::LeaderboardPoint:
      return {.Address = shown->AssetsMap()[EAssetType::Icon]};
    case GameItemType::GadgetDrop:  // uses the picture of its set
      if (const auto set =
              The<GameItemFacade>()->GetGameItemById<GIGadgetSet>(static_cast<const GIGadgetDrop&>(item).SetId())) {
        return {.Path = set->GetGadgetSetIconPath(*The<GameItemFacade>())};
      }
      return {};
    case GameItemType::Material:
    case GameItemType::Crate:
    case GameItemType::PlayerTitle:
    case GameItemType::GameEnergy:
      return NamedIcon(*shown);
    default:
      IconLocation place = shown ? NamedIcon(*shown) : IconLocation();
      // The paths stay filled in beside SetupId, so a caller whose setup lookup fails can still
      // try the bundles.
      place.SetupId = item.Id();
      return place;
  }
}

std::optional<std::string> TryGetBundleNameFromGameItemId(const std::string& gameItemId) {
  // FindIconLocation gives these types paths and no SetupId or Address. A type added here needs
  // the same, or an empty path would be converted to a bundle name.
  static const std::set<GameItemType> withOwnBundle{GameItemType::CharacterPiece, GameItemType::Material,
                                                    GameItemType::AccountExperience, GameItemType::GameEnergy};
  const auto model = The<GameItemFacade>()->GetModelById(gameItemId);
  const auto* item = dynamic_cast<const GIBaseItem*>(model.get());
  if (!item) return std::nullopt;
  if (item->Type() == GameItemType::Potion) return GameItemSetup::Path;
  if (!withOwnBundle.contains(item->Type())) return std::nullopt;
  const IconLocation place = FindIconLocation(*item);
  return AssetBundlePaths::AssetPathToBundleName(place.Path.empty() ? place.OtherPath : place.Path);
}

}  // namespace Quib
