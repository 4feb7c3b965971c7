#include "source/Features/AllianceWars/Map/AllianceWarsBuffPalette.h"

#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Bindings/FontColors.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceWarsBuffPalette, Engine::DataAsset, Image, ExhaustedAlpha, TextColor, OutlineColor);
DESCRIBE(AllianceWarsBuffPalleteBinding, RawImageBinding, _text);

void AllianceWarsBuffPalleteBinding::SetValue(const Engine::Any& value) {
  AssetHandleHelper::Clear(_assetHandle);
  const auto* buff = value.As<BuffPaletteLoadData>();
  if (buff && buff->AssetId.empty()) return;
  Show(RawImageBindingSetup::Off);
  if (!buff) return;
  _value = *buff;
  _assetHandle = The<AssetFacade>()->GetAssetByIdAsync(
      _value.AssetId, Engine::Bind<&AllianceWarsBuffPalleteBinding::HandlePalette>(this));
}

void AllianceWarsBuffPalleteBinding::HandlePalette(const AssetHandleRef& handle) {
  const auto palette = handle->Asset().As<AllianceWarsBuffPalette>();
  if (!palette) return AssetHandleHelper::Clear(_assetHandle);
  _targetAlpha = _value.IsExhausted ? palette->ExhaustedAlpha : 1;
  Show({ERawImageBindingState::On, palette->Image});
  if (!_text) return;
  _text->Color = palette->TextColor;
  FontColors::SetOutline(*_text, palette->OutlineColor);
}

void AllianceWarsBuffPalleteBinding::HandleDestruction() {
  AssetHandleHelper::Clear(_assetHandle);
  RawImageBinding::HandleDestruction();
}

}  // namespace Quib
