#pragma once

#include "engine/ui/Graphic.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Features/AllianceWars/AllianceWarsTotemInfo.h"
#include "source/Game/Catalogue/ImageBindings.h"

namespace Quib {

// The picture and the colours of a buff.
struct AllianceWarsBuffPalette : Engine::DataAsset {
  Engine::Ref<Engine::Texture> Image;
  float ExhaustedAlpha = 0.5f;  // the picture's, once the buff's node is beaten
  Engine::Color TextColor, OutlineColor;
  DESCRIBED(AllianceWarsBuffPalette)
};

// Shows a buff by its BuffPaletteLoadData: its picture, and a text beside it in its colours.
class AllianceWarsBuffPalleteBinding : public RawImageBinding {
 public:
  void SetValue(const Engine::Any& value) override;
  void HandleDestruction() override;

 private:
  void HandlePalette(const AssetHandleRef& handle);

  Engine::Ref<Engine::Label> _text;  // may be missing
  BuffPaletteLoadData _value;
  AssetHandleRef _assetHandle;
  DESCRIBED(AllianceWarsBuffPalleteBinding)
};

}  // namespace Quib
