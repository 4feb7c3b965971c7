#include "source/Features/Teams/TeamCertificate.h"

#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

void TeamCertificate::Show(const std::string& badge, const Engine::Ref<Engine::SceneObject>& place,
                           Engine::Callback<void()> shown) {
  Clear();
  if (badge.empty()) return;
  auto show = [this, place, shown](const AssetHandleRef& loaded) {
    const auto original = loaded->Asset().As<Engine::SceneObject>();
    if (loaded != _asset || !original || !place) return;
    _badge = Engine::Copy(original, place);
    _badge->SetLocalPosition({});
    _badge->SetLocalScale({1, 1, 1});
    _badge->SetActive(true);
    shown();
  };
  _asset = The<AssetFacade>()->GetAssetByIdAsync(badge, Engine::Bind(this, std::move(show)));
}

void TeamCertificate::Clear() {
  if (_badge) Engine::Destroy(_badge);
  _badge = nullptr;
  AssetHandleHelper::Clear(_asset);
}

}  // namespace Quib
