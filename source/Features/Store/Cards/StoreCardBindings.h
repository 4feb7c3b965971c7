#pragma once

#include "source/Common/Assets/BundleAssetContainer.h"
#include "source/Game/Catalogue/BundleImageBindings.h"

namespace Engine {
struct SceneObject;
}

namespace Quib {

// Shows the picture of a StoreProductViewData. A product without a picture shows the first item that it gives.
class ProductPictureBinding : public BundleImageBinding {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(ProductPictureBinding)
};

// Shows a template of the content's bundles, given by its path, as a child of this object.
class BundleObjectBinding : public Binding {
 public:
  BundleObjectBinding();
  void HandleDestruction() override;
  void SetValue(const Engine::Any& value) override;

 private:
  void Clear();
  void Attach(Engine::Ref<Engine::SceneObject> model);

  BundleAssetContainer<Engine::SceneObject> _container;
  Engine::Ref<Engine::SceneObject> _instance;
  DESCRIBED(BundleObjectBinding)
};

}  // namespace Quib
