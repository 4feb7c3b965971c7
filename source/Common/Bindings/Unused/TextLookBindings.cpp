/*
 * Sets the colour of a label, a colour in its font material, or its font and material together. A
 * label that isn't wired is looked up on the object itself. The last binding asks the localization
 * service at each value, so it uses the mapping that is current then.
 */
#include "source/Common/Bindings/Unused/TextLookBindings.h"

#include "engine/ui/Graphic.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Localization/FontMapping.h"
#include "source/Common/Localization/LocalizationService.h"

namespace Quib {

DESCRIBE(TextColorBinding, Binding, _text);
DESCRIBE(TextMaterialColorBinding, Binding, _text, _shaderParameter);
DESCRIBE(IndexBasedFontMaterialBinding, Binding, _tmProUGUI, _materials);

void TextColorBinding::SetValue(const Engine::Any& value) {
  if (!_text) _text = Owner().Find<Engine::Label>();
  _text->Color = value.Get<Engine::Color>();
}

void TextMaterialColorBinding::HandleCreation() {
  if (!_text) _text = Owner().Find<Engine::Label>();
}

void TextMaterialColorBinding::SetValue(const Engine::Any& value) {
  // None leaves the last colour in place.
  if (!value.IsNone()) _text->OwnFontMaterial()->Set(_shaderParameter, value.Get<Engine::Color>());
}

void IndexBasedFontMaterialBinding::HandleCreation() {
  if (!_tmProUGUI) _tmProUGUI = Owner().Find<Engine::Label>();
  // SetValue may put a replacement into the label, so the mapping must be asked with the name of
  // this first font.
  if (_tmProUGUI) _originalFont = _tmProUGUI->Font;
}

void IndexBasedFontMaterialBinding::SetValue(const Engine::Any& value) {
  const auto* index = value.As<int32_t>();
  // With three materials, 3 is ignored but -1 goes on to the error below. The signed size matters:
  // against an unsigned one, -1 would count as huge and be ignored too.
  if (!_tmProUGUI || !index || *index >= std::ssize(_materials)) return;
  if (*index < 0) throw Engine::OutOfRangeError("Font material not found: " + std::to_string(*index) + ".", "value");
  Engine::Ref<Engine::Font> font = _originalFont;
  Engine::Ref<Engine::Material> material = _materials[size_t(*index)];
  const auto localization = Glidan::ServiceFactory::Instance().Resolve<LocalizationService>();
  if (const auto mapping = localization->CurrentFontMapping(); mapping && font) {
    const TextMeshFontMapped mapped = mapping->GetReplacementMapped(font->Name, material->Name);
    // Font and material are replaced together or not at all.
    if (!mapped.FontAsset || !mapped.FontMaterial) return;
    font = mapped.FontAsset;
    material = mapped.FontMaterial;
  }
  _tmProUGUI->Font = font;
  _tmProUGUI->SharedFontMaterial = material;
}

}  // namespace Quib
