#pragma once

#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Engine {
struct Sprite;
}

namespace Quib {

// The icon of a tag, which is its data. The icon is in the bundle that is named here, else in the atlas of its kind.
class AssetTagViewModel : public ViewModel {
 public:
  PropertyBinding<Engine::Ref<Engine::Sprite>> Icon;
  PropertyBinding<bool> ShowLoadingWheel;
  std::string AssetBundleName;

  void SetData(const Engine::Any& data) override;
  void HandleDestruction() override;

 private:
  bool Load(const std::string& tag);  // false: there is no such icon
  void Show(const Engine::Ref<Engine::Sprite>& icon);

  AssetHandleRef _iconAssetHandle;
  DESCRIBED(AssetTagViewModel)
};

}  // namespace Quib
