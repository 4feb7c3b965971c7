#include "source/Features/Store/Cards/StoreCardBindings.h"

#include "engine/scene/SceneObject.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIBaseProduct.h"
#include "source/Game/Catalogue/PlaceOfIcon.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

DESCRIBE(ProductPictureBinding, BundleImageBinding);
DESCRIBE(BundleObjectBinding, Binding);

static std::shared_ptr<GIModel> FirstGoodOf(const StoreProductViewData& card) {
  if (card.RewardItem) return card.RewardItem;
  const auto product = card.Product->BaseProduct();
  const auto goods = product ? product->PurchasedItems() : std::vector<GIQuantifiedGameItemReference>();
  return goods.empty() ? nullptr : The<GameItemFacade>()->GetModelById(goods[0].ItemId);
}

void ProductPictureBinding::SetValue(const Engine::Any& value) {
  const auto* card = value.As<StoreProductViewData>();
  if (!card || !card->MainIconUrl.empty()) return LoadWithFallback("", "");
  const auto good = FirstGoodOf(*card);
  const IconPlace place = good ? PlaceOfIcon(*good) : IconPlace();
  LoadWithFallback(card->MainIconAssetPath, place.Path.empty() ? place.OtherPath : place.Path);
}

BundleObjectBinding::BundleObjectBinding() {
  _container.OnAssetLoaded = Engine::Bind<&BundleObjectBinding::Take>(this);
}

void BundleObjectBinding::HandleDestruction() {
  Binding::HandleDestruction();
  _container.Unload();
}

void BundleObjectBinding::SetValue(const Engine::Any& value) {
  const std::string path = value.IsNone() ? "" : value.Get<std::string>();
  if (path == _container.CurrentAssetPath()) return;
  Clear();
  if (!path.empty()) _container.Load(path);
}

void BundleObjectBinding::Clear() {
  Engine::Destroy(_instance);
  _instance = nullptr;
  _container.Unload();
}

void BundleObjectBinding::Take(Engine::Ref<Engine::SceneObject> model) {
  if (model) _instance = &Engine::Copy(model, &Owner());
}

}  // namespace Quib
