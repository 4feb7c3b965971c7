#include "source/Game/Screens/UIPaletteBinding.h"

#include "source/Common/Components/FontFX.h"
#include "source/Common/Components/SetMeshMaterials.h"
#include "source/Common/Util/SpriteHelper.h"
#include "source/Game/Catalogue/BundleImageBindings.h"
#include "source/Game/Screens/UIPaletteAsset.h"

namespace Quib {

DESCRIBE(UIPaletteBindedItem, void, ImageComponent, SetMeshMaterialsComponent, TextComponent, BindingType, ColorIndex,
         MaterialPropertyName);
DESCRIBE(UIPaletteBinding, Binding, PrimaryText, SecondaryText, RawImage, BGTexture, Bindings, _clearTexturesWhenNull);

static const Engine::NameId _background = "_UV1Tex", _color1 = "_Color1", _color2 = "_Color2";

void UIPaletteBinding::SetValue(const Engine::Any& value) {
  const auto* palette = value.As<UIPaletteAsset>();
  _fontMaterial = nullptr;  // the texts may have got another font since, with a material of its own
  if (palette) {
    Apply(*palette);
  } else if (_clearTexturesWhenNull) {
    ClearTextures();
  }
}

void UIPaletteBinding::Apply(const UIPaletteAsset& palette) {
  for (const UIPaletteBindedItem& item : Bindings) Apply(item, palette);
  SetFace(PrimaryText, palette.TitleRampTexture);
  SetFace(SecondaryText, palette.TitleRampTexture);
  ShowPictures(palette.MainImage, palette.BGTexture);
}

// The shader draws the background into the image. A renderer without shaders shows the background as the image.
void UIPaletteBinding::ShowPictures(const Engine::Ref<Engine::Texture>& main,
                                    const Engine::Ref<Engine::Texture>& background) {
  if (RawImage) ShowPicture(*RawImage, SpriteHelper::CreateSprite(main));
  if (!BGTexture) return;
  BGTexture->OwnMaterial()->Set(_background, background);
  BGTexture->OverrideSprite = SpriteHelper::CreateSprite(background);
}

void UIPaletteBinding::Apply(const UIPaletteBindedItem& item, const UIPaletteAsset& palette) {
  using enum UIPaletteBindingType;
  constexpr Engine::Color missing{1, 0, 1, 1};
  const Engine::Color color = item.ColorIndex < palette.Colors.size() ? palette.Colors[item.ColorIndex] : missing;
  const bool hasPicture = item.ColorIndex < palette.OtherImages.size();
  const auto& graphic = item.ImageComponent;
  const auto& mesh = item.SetMeshMaterialsComponent;
  const auto& text = item.TextComponent;
  switch (item.BindingType) {
    case TextComponentColor:
      if (text) text->Color = color;
      break;
    case FontFXBevelShadowColor:
      if (const auto effect = text ? text->Owner().Find<FontFX>() : nullptr) effect->BevelShadowColor = color;
      break;
    case FontFXHighlightColor:
      if (const auto effect = text ? text->Owner().Find<FontFX>() : nullptr) effect->BevelHighlightColor = color;
      break;
    case ImageMaterialColor1Property:
    case ImageMaterialColor2Property:
      if (graphic)
        graphic->OwnMaterial()->Set(item.BindingType == ImageMaterialColor1Property ? _color1 : _color2, color);
      break;
    case SetMeshMaterialsColor1Property:
    case SetMeshMaterialsColor2Property:
      if (mesh) mesh->OwnMaterial()->Set(item.BindingType == SetMeshMaterialsColor1Property ? _color1 : _color2, color);
      break;
    case ImageComponentColor:
      if (graphic) graphic->Color = color;
      break;
    case OutlineColor:
    case ShadowColor:
      if (text)
        FontMaterialFor(*text).Set(item.BindingType == OutlineColor ? "_OutlineColor" : "_UnderlayColor", color);
      break;
    case ImageMaterialTexture1Property:
      if (graphic && hasPicture)
        graphic->OwnMaterial()->Set(item.MaterialPropertyName, palette.OtherImages[item.ColorIndex]);
      break;
    case RawImageTexture:
      if (const auto picture = graphic.As<Engine::RawImage>(); picture && hasPicture)
        picture->Texture = palette.OtherImages[item.ColorIndex];
      break;
  }
}

void UIPaletteBinding::ClearTextures() {
  SetFace(PrimaryText, nullptr);
  SetFace(SecondaryText, nullptr);
  ShowPictures(nullptr, nullptr);
  for (const UIPaletteBindedItem& item : Bindings) {
    if (item.MaterialPropertyName.empty() || !item.ImageComponent || !item.ImageComponent->Material) continue;
    item.ImageComponent->OwnMaterial()->Set(item.MaterialPropertyName, Engine::Ref<Engine::Texture>());
  }
}

Engine::Material& UIPaletteBinding::FontMaterialFor(Engine::Label& text) {
  if (!_fontMaterial) _fontMaterial = text.OwnFontMaterial();
  text.SharedFontMaterial = _fontMaterial;
  return *_fontMaterial;
}

void UIPaletteBinding::SetFace(const Engine::Ref<Engine::Label>& text, const Engine::Ref<Engine::Texture>& face) {
  if (text) FontMaterialFor(*text).Set("_FaceTex", face);
}

}  // namespace Quib
