/*
 * Swaps a label's font for the one that the current language's mapping names, and puts the
 * designed look back if the mapping has none. The look is recorded once, before the first swap,
 * and replacements are looked up by the designed font's name. So a change of language starts from
 * the design, not from the previous replacement. Without a localization service the label stays as
 * it is.
 */
#include "source/Common/Localization/FontLocalizer.h"

#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Localization/FontMapping.h"
#include "source/Common/Localization/LocalizationService.h"

namespace Quib {

FontLocalizer::FontLocalizer(Engine::Ref<Engine::Label> text)
    : _text(std::move(text)),
      _localizationService(Glidan::ServiceFactory::Instance().SafeResolve<LocalizationService>()) {
  if (_localizationService)
    _localizationService->FontChanged.Add(Engine::Bind<&FontLocalizer::HandleFontChanged>(this));
}

FontLocalizer::~FontLocalizer() {
  // The handler is bound to this object, so it must not stay registered after the object is gone.
  if (_localizationService)
    _localizationService->FontChanged.Remove(Engine::Bind<&FontLocalizer::HandleFontChanged>(this));
}

void FontLocalizer::CheckAndReplaceFont() {
  if (!_text || !_text->Font || !_localizationService) return;
  if (!_designed) _designed = {_text->Font, _text->SharedFontMaterial, _text->Overflow};
  Engine::Ref<ExoticTextMeshFontMapping> mapping = _localizationService->CurrentFontMapping();
  if (!mapping || !_designed->Font) return;

  const Engine::Ref<Engine::Material>& material =
      _text->SharedFontMaterial ? _text->SharedFontMaterial : _text->Font->Material;
  TextMeshFontMapped mapped = mapping->GetReplacementMapped(_designed->Font->Name, material ? material->Name : "");
  if (mapped.FontAsset) {
    ReplaceFont(mapped);
  } else {
    RestoreFont();
  }
}

// A material belongs to one font. Another font uses its own material, unless the mapping has a better one.
void FontLocalizer::ReplaceFont(const TextMeshFontMapped& mapped) {
  // With no mapped material, a change of font clears the shared one, while a label that already
  // has the mapped font keeps its material.
  if (mapped.FontMaterial || _text->Font != mapped.FontAsset) _text->SharedFontMaterial = mapped.FontMaterial;
  _text->Font = mapped.FontAsset;
  if (_localizationService->CurrentLanguage() != "Russian") _text->Style = "";
  if (!_text->SizesOwnContainer && !IgnoreOverflowOnFontChanged) _text->Overflow = _designed->Overflow;
}

void FontLocalizer::RestoreFont() {
  // Must be compared before the font is set back; afterwards the two would always be equal and the
  // material would never be restored.
  if (_text->Font != _designed->Font) _text->SharedFontMaterial = _designed->Material;
  _text->Font = _designed->Font;
  _text->Overflow = _designed->Overflow;
}

DESCRIBE(FontChangeListener, Engine::Component, ignoreOverflowOnFontChanged);

void FontChangeListener::HandleEnable() {
  if (!_fontLocalizer) {
    _fontLocalizer.emplace(Owner().Find<Engine::Label>());
    // Set before the first check, because ReplaceFont already reads it.
    _fontLocalizer->IgnoreOverflowOnFontChanged = ignoreOverflowOnFontChanged;
  }
  _fontLocalizer->CheckAndReplaceFont();
}

}  // namespace Quib
