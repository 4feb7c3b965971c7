#pragma once

#include "source/Common/Assets/BundleAssetContainer.h"
#include "source/Game/Catalogue/BundleImageBindings.h"

namespace Engine {
struct SceneObject;
}

namespace Quib {

// The picture of what a card sells, a StoreProductViewData. A product without one shows what he gets.
class ProductPictureBinding : public BundleImageBinding {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(ProductPictureBinding)
};

// Puts an object of the content's bundles below its own, by the path of its template.
class BundleObjectBinding : public Binding {
 public:
  BundleObjectBinding();
  void HandleDestruction() override;
  void SetValue(const Engine::Any& value) override;

 private:
  void Clear();
  void Take(Engine::Ref<Engine::SceneObject> model);

  BundleAssetContainer<Engine::SceneObject> _container;
  Engine::Ref<Engine::SceneObject> _instance;
  DESCRIBED(BundleObjectBinding)
};

}  // namespace Quib
