#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Graphic;
struct Image;
struct Label;
struct Material;
struct RawImage;
struct Texture;
}  // namespace Engine

namespace Quib {

class SetMeshMaterials;
struct UIPaletteAsset;

ENUM(UIPaletteBindingType, TextComponentColor = 0, FontFXBevelShadowColor = 1, FontFXHighlightColor = 2,
     ImageMaterialColor1Property = 3, ImageMaterialColor2Property = 4, OutlineColor = 5,
     SetMeshMaterialsColor1Property = 6, SetMeshMaterialsColor2Property = 7, ImageComponentColor = 8, ShadowColor = 9,
     ImageMaterialTexture1Property = 10, RawImageTexture = 11);

// A part of the screen that takes one colour or picture of a palette.
struct UIPaletteBindedItem {
  Engine::Ref<Engine::Graphic> ImageComponent;
  Engine::Ref<SetMeshMaterials> SetMeshMaterialsComponent;
  Engine::Ref<Engine::Label> TextComponent;
  UIPaletteBindingType BindingType = UIPaletteBindingType::TextComponentColor;
  uint32_t ColorIndex = 0;  // in Colors, or in OtherImages; magenta: the palette has no such colour
  std::string MaterialPropertyName = "_Mask";
  RECORD(UIPaletteBindedItem)
};

// Gives a part of a screen the colours and pictures of a palette (UIPaletteAsset), such as that of a league or an
// event. Other parts drawn with the same materials don't change.
class UIPaletteBinding : public Binding {
 public:
  Engine::Ref<Engine::Label> PrimaryText, SecondaryText;
  Engine::Ref<Engine::RawImage> RawImage;
  Engine::Ref<Engine::Image> BGTexture;
  std::vector<UIPaletteBindedItem> Bindings;

  void SetValue(const Engine::Any& value) override;

 private:
  void Apply(const UIPaletteAsset& palette);
  void Apply(const UIPaletteBindedItem& item, const UIPaletteAsset& palette);
  void ClearTextures();
  void ShowPictures(const Engine::Ref<Engine::Texture>& main, const Engine::Ref<Engine::Texture>& background);
  // All texts that a palette changes share one material, made like that of the first text.
  Engine::Material& FontMaterialFor(Engine::Label& text);
  void SetFace(const Engine::Ref<Engine::Label>& text, const Engine::Ref<Engine::Texture>& face);

  bool _clearTexturesWhenNull = false;
  Engine::Ref<Engine::Material> _fontMaterial;
  DESCRIBED(UIPaletteBinding)
};

}  // namespace Quib
