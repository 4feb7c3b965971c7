#include "source/Features/Store/Cards/StoreCardBindings.h"

#include "engine/scene/SceneObject.h"
#include "source/Features/Store/ProductPicture.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Game/Catalogue/IconLocation.h"
#include "source/Game/Catalogue/Models/GIModel.h"

namespace Quib {

DESCRIBE(ProductPictureBinding, BundleImageBinding);
DESCRIBE(BundleObjectBinding, Binding);

void ProductPictureBinding::SetValue(const Engine::Any& value) {
  const auto* card = value.As<StoreProductViewData>();
  if (!card || !card->MainIconUrl.empty()) return LoadWithFallback("", "");
  const auto good = FirstGoodOf(*card);
  const IconLocation location = good ? FindIconLocation(*good) : IconLocation();
  LoadWithFallback(card->MainIconAssetPath, location.Path.empty() ? location.OtherPath : location.Path);
}

BundleObjectBinding::BundleObjectBinding() {
  _container.OnAssetLoaded = Engine::Bind<&BundleObjectBinding::Attach>(this);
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

void BundleObjectBinding::Attach(Engine::Ref<Engine::SceneObject> model) {
  if (model) _instance = &Engine::Copy(model, &Owner());
}

}  // namespace Quib
