#include "source/Features/Collection/TeamCard/TeamBadgeBinding.h"

#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Assets/CharacterTagAssetBundleHelper.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(TeamBadgeBinding, TagIconBinding);

void TeamBadgeBinding::SetValue(const Engine::Any& value) {
  const auto* name = value.As<std::string>();
  const std::string badge = name ? *name : "";
  if (badge == _badge && _picture) return;  // already shown, or still loading
  _badge = badge;
  AssetHandleHelper::Clear(_picture);
  TagIconBinding::SetValue(value);
  if (!CharacterTagAssetBundleHelper::GetAtlasPath(badge).empty()) return;
  _picture = The<AssetFacade>()->GetAssetByIdAsync(badge, Engine::Bind<&TeamBadgeBinding::ApplyPicture>(this));
  LoadingWheelSetActive(_picture != nullptr);
}

void TeamBadgeBinding::ApplyPicture(const AssetHandleRef& picture) {
  if (picture != _picture) return;
  LoadingWheelSetActive(false);
  SetSprite(AssetFacade::GetSpriteFromAssetHandle(picture));
}

void TeamBadgeBinding::HandleDestruction() {
  AssetHandleHelper::Clear(_picture);
  TagIconBinding::HandleDestruction();
}

}  // namespace Quib
