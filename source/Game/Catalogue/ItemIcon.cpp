// What Common asks of the catalogue: where the icon of an item lies.
#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Common/Bindings/BaseBundleGraphicBinding.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/GameItemSetup.h"
#include "source/Game/Catalogue/Models/GIAsset.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"

namespace Quib {

// The icon entry of an item is the id of an Asset model, and the EnginePath of that model is the
// first choice. The path that GetIconPath builds from the item is the second. Without an item or
// an icon entry both paths are empty.
void BaseBundleGraphicBinding::LoadFromMaterialWithFallback(const std::shared_ptr<GIBaseItem>& item) {
  if (!item || !item->AssetsMap().contains(EAssetType::Icon)) return LoadWithFallback("", "");
  auto& services = Glidan::ServiceFactory::Instance();
  const auto model =
      services.Resolve<GameItemFacade>()->GetModelById(item->AssetsMap()[EAssetType::Icon], GameItemType::Asset);
  // The cast gives null for a missing model as well as for one of another class; both leave the
  // first path empty.
  const auto* asset = dynamic_cast<const GIAsset*>(model.get());
  LoadWithFallback(asset ? asset->EnginePath() : "", services.Resolve<AssetFacade>()->GetIconPath(*item));
}

// Gives the path for the few kinds of items handled here and nullopt for the rest, such as crates.
// A piece takes the icon of its character; if that isn't in the catalogue, the piece goes on to
// the type checks below like any other item.
static std::optional<std::string> PathOfIcon(const GIBaseItem& item) {
  auto& services = Glidan::ServiceFactory::Instance();
  auto assets = services.Resolve<AssetFacade>();
  if (const auto* piece = dynamic_cast<const GICharacterPiece*>(&item)) {
    auto character = services.Resolve<GameItemFacade>()->GetGameItemById<GICharacter>(piece->CharacterId());
    if (character) return assets->GetCharacterIconPath(*character);
  }
  if (item.Type() == GameItemType::Material) return assets->GetAssetEnginePath(item.AssetsMap()[EAssetType::Icon]);
  if (item.Type() == GameItemType::AccountExperience) return assets->GetXpIconPath();
  if (item.Type() == GameItemType::GameEnergy) return assets->GetMappedAssetEnginePath(item, EAssetType::Icon);
  return std::nullopt;
}

// A null model fails the cast and gives nullopt. Potions are answered before PathOfIcon, which has
// no case for them, with the path of the shared setup asset as it is. Other paths are converted to
// a bundle name.
std::optional<std::string> AssetBundlePaths::TryGetBundleNameFromGameItem(const std::shared_ptr<GIModel>& gameItem) {
  const auto* item = dynamic_cast<const GIBaseItem*>(gameItem.get());
  if (!item) return std::nullopt;
  if (item->Type() == GameItemType::Potion) return GameItemSetup::Path;
  const auto path = PathOfIcon(*item);
  return path ? std::optional(AssetPathToBundleName(*path)) : std::nullopt;
}
std::optional<std::string> AssetBundlePaths::TryGetBundleNameFromGameItemId(const std::string& gameItemId) {
  return TryGetBundleNameFromGameItem(
      Glidan::ServiceFactory::Instance().Resolve<GameItemFacade>()->GetModelById(gameItemId));
}

}  // namespace Quib
