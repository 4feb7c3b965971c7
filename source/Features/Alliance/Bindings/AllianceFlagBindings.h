#pragma once

#include "source/Common/Bindings/BaseLoadingWheelBinding.h"
#include "source/Features/Alliance/AllianceFlag.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"

namespace Engine {
struct Graphic;
struct Label;
}  // namespace Engine

namespace Quib {

class IMeshImageMaterial;

// Base of the bindings that show an alliance's flag by the mesh on their object. A shader turns the red, green and blue
// of the emblem into the flag's colours; the background behind the emblem takes the first of them.
class BaseAllianceFlagBinding : public BaseLoadingWheelBinding {
 public:
  void HandleCreation() override;
  Engine::Vector3 LoadingWheelLocalScale() const override;
  void SetPalette(const Engine::Ref<AllianceFlagPaletteAsset>& palette);  // null: keeps the colours

 protected:
  Engine::Ref<IMeshImageMaterial> _setMeshMaterialsComponent;

 private:
  std::string _RTextureVar = "_RampR", _GTextureVar = "_RampG", _BTextureVar = "_RampB";
  float _loadingWheelLocalScale = 0.01f;
  Engine::Ref<Engine::Material> _material;
  Engine::Ref<Engine::Material> _materialClone;
  Engine::Ref<Engine::Graphic> _cloth;  // takes the flag's first colour; may be missing
  DESCRIBED(BaseAllianceFlagBinding)
};

// The flag with the given ids of emblem and colours.
class AllianceFlagSourceAndPaletteBinding : public BaseAllianceFlagBinding {
 public:
  void HandleDestruction() override;
  void SetValue(const Engine::Any& value) override;
  bool IsLoaded(const AllianceFlagSourceAndPaletteAssetIds& ids) const;

 private:
  void Show();

  bool _loadSmallFlag = false;
  AllianceFlagSourceAndPaletteAssetIds _loadedIds;  // of the last requested flag
  AllianceFlag _flag;
  DESCRIBED(AllianceFlagSourceAndPaletteBinding)
};

// A flag's colours alone: an AllianceFlagPaletteAsset.
class FlagPaletteBinding : public BaseAllianceFlagBinding {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(FlagPaletteBinding)
};

ENUM(ColorComponentType, SetMeshMaterialsColor = 0, ParticleSystemStartColor = 1, ImageColor = 2, TextColor = 3,
     OutlineColor = 4, FontFxBavelShadowColor = 5, FontFxBavelHighlightColor = 6, FontFxGradientStartColor = 7,
     FontFxGradientEndColor = 8);

// One colour of a flag's palette, for the effects that celebrate a new alliance or a new member.
class ColorAllianceCreatedJoinedFeedbackBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;
  static void SetGradient(Engine::Label& text, const Engine::Color& top, const Engine::Color& bottom);

 private:
  void Paint(const Engine::Color& color) const;
  void Paint(Engine::Label& text, const Engine::Color& color) const;

  ColorComponentType _colorComponentType = ColorComponentType::SetMeshMaterialsColor;
  int32_t _colorPaletteIndex = 0;
  DESCRIBED(ColorAllianceCreatedJoinedFeedbackBinding)
};

}  // namespace Quib
