#pragma once

#include "source/Game/Catalogue/BundleImageBindings.h"
#include "source/Game/Catalogue/ItemIconBindings.h"
#include "source/Game/Catalogue/Unused/BundleMeshBindings.h"

namespace Quib {

// Like its base, for an item whose shader may also need to know which part of the picture it draws.
class GenericItemIconBinding : public RewardIconBinding {
 public:
  bool SetNativeSize = false;  // the image becomes as large as the picture
  bool AutoAddRelativePositionAsUv1 = true;

  void SetValue(const Engine::Any& value) override;  // a GIBaseItem

 protected:
  void SetSprite(const Engine::Ref<Engine::Sprite>& sprite) override;
  DESCRIBED(GenericItemIconBinding)
};

// ---- Bindings for one kind of item

class CharacterIconBinding : public BundleRawImageBinding {
 public:
  void SetValue(const Engine::Any& value) override;  // a GICharacter
  DESCRIBED(CharacterIconBinding)
};
class CharacterMeshIconBinding : public BundleMeshImageBinding {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(CharacterMeshIconBinding)
};
class MaterialIconBinding : public BundleRawImageBinding {
 public:
  void SetValue(const Engine::Any& value) override;  // any GIBaseItem, not only a material
  DESCRIBED(MaterialIconBinding)
};

}  // namespace Quib
