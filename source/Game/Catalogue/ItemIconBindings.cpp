/*
 * Shows the icons of catalogue items and of skills. RewardIconBinding works out the place of the
 * icon when its value is set. An icon in the bundles is loaded by the base class straight away;
 * one from the setup asset or an address is requested while the object is active, and ShowSprite
 * falls back to the bundle paths if that fails. SkillIconBinding reduces its value to an icon name
 * and leaves the loading to its base class.
 */
#include "source/Game/Catalogue/ItemIconBindings.h"

#include "engine/ui/Graphic.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Downloads/DownloadableAssetSystem.h"
#include "source/Common/Util/SpriteHelper.h"
#include "source/Game/BattleData/TuneUpStatsData.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(RewardIconBinding, BaseBundleGraphicBinding);
DESCRIBE(SkillIconBinding, BundleMaterialImageBinding, _iconShadow);

// ---- Any item

void RewardIconBinding::SetValue(const Engine::Any& value) {
  if (const auto* context = value.As<RewardIconContext>()) return ShowIcon(context->Reward.get(), context->IconType);
  ShowIcon(value.As<GIModel>(), AssetFacade::EIconType::Regular);
}

void RewardIconBinding::ShowIcon(const GIModel* item, AssetFacade::EIconType type) {
  // Comes first, so that a request for the previous item is dropped before _place changes.
  Forget();
  _place = item ? FindIconLocation(*item) : IconLocation();
  _assetIconType = type;
  // Remembered because SetAsset gets just the texture and can't tell what item it belongs to.
  _isCrate = item && item->Type() == GameItemType::Crate;
  if (IsInBundles()) return LoadWithFallback(_place.Path, _place.OtherPath);
  LoadWithFallback("", "");  // shows nothing until the icon is loaded
  if (Owner().IsActiveInScene()) RequestIcon();
}

// A place with a SetupId doesn't count as in the bundles even if it has paths too; those are used
// after the setup lookup has failed.
bool RewardIconBinding::IsInBundles() const { return _place.SetupId.empty() && _place.Address.empty(); }

void RewardIconBinding::HandleEnable() {
  BaseBundleGraphicBinding::HandleEnable();
  // HandleDisable dropped the request, so the icon is requested anew each time the object is
  // enabled.
  if (!IsInBundles()) RequestIcon();
}
void RewardIconBinding::HandleDisable() {
  Forget();
  BaseBundleGraphicBinding::HandleDisable();
}

void RewardIconBinding::Forget() {
  _icon.Forget();
  DownloadableAssetHelper::Clear(_download);
}

void RewardIconBinding::RequestIcon() {
  using Texture = Engine::Ref<Engine::Texture>;
  Forget();
  // Set before the request because the answer may come during the call. ShowSprite then clears the
  // flag, and the check at the end doesn't start a wheel that nothing would stop.
  _isRequested = true;
  auto showSprite = _icon.MakeCallback([this](const Engine::Ref<Engine::Sprite>& sprite) { ShowSprite(sprite); });
  if (!_place.SetupId.empty()) {
    The<AssetFacade>()->TryGetGameItemIconByTypeAsync(_place.SetupId, _assetIconType, showSprite);
  } else {
    _download = DownloadableAssetSystem::Instance().LoadAsset<Texture>(
        _place.Address, DownloadableAssetConversion::ToTexture2D(),
        [showSprite](const DownloadableAssetRef<Texture>& asset) mutable {
          showSprite(SpriteHelper::CreateSprite(asset->Asset()));
        },
        [showSprite]() mutable { showSprite(Engine::Ref<Engine::Sprite>()); });
  }
  if (_isRequested) LoadingWheelSetActive(true, true);
}

void RewardIconBinding::ShowSprite(const Engine::Ref<Engine::Sprite>& sprite) {
  _isRequested = false;
  DisableLoadingWheel(true);
  // Also reached when a download fails. A place that has just an address has two empty paths here.
  if (!sprite) return LoadWithFallback(_place.Path, _place.OtherPath);
  if (auto graphic = GraphicContainer()) graphic->Color.A = 1;
  SetSprite(sprite);
}

void RewardIconBinding::SetAsset(const Engine::Ref<Engine::Texture>& texture) {
  // A crate without a texture gets a substitute sprite, but only while its object is active.
  const bool isLost = !texture && _isCrate && Owner().IsActiveInScene();
  SetSprite(isLost ? AssetFacade::SafeLoadCrateSprite({}) : SpriteHelper::CreateSprite(texture));
}

void RewardIconBinding::SetSprite(const Engine::Ref<Engine::Sprite>& sprite) {
  if (auto graphic = GraphicContainer()) ShowPicture(*graphic, sprite);
}

// ---- Skills

void SkillIconBinding::SetValue(const Engine::Any& value) {
  // The checks run in turn, and a later match replaces an earlier one. If none fits, the name
  // stays empty and the base class gets an empty value instead of a path.
  std::string icon;
  if (const auto* skill = value.As<Battle::ISkill>()) icon = skill->Icon;
  if (const auto* stats = value.As<TuneUpStatsData>()) icon = stats->Icon;
  if (const auto* name = value.As<std::string>()) icon = *name;
  // Fills in the texture name only if none was set, and does so before the base class handles the
  // value.
  if (MaterialTextureName.empty()) MaterialTextureName = "_UV1Tex";
  BundleMaterialImageBinding::SetValue(icon.empty() ? Engine::Any() : The<AssetFacade>()->GetSkillIconPath(icon));
}

void SkillIconBinding::SetAsset(const Engine::Ref<Engine::Texture>& texture) {
  // The shadow gets the same texture as the icon, so the two change together.
  if (_iconShadow) ApplyTo(*_iconShadow, texture);
  BundleMaterialImageBinding::SetAsset(texture);
}

}  // namespace Quib
