/*
 * Hands out shared fonts, sprites and materials by index and swaps the fonts to suit the language.
 * HandleCreation settles which manager is in use and keeps the authored fonts; HandleEnable then
 * connects to the localization service and builds the current list. Each rebuild raises
 * FontChanged, on which the texts fetch their font again. Images and materials are assigned once,
 * at the scene's start.
 */
#include "source/Common/Components/Unused/UISharedManager.h"

#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Localization/FontMapping.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Logging/QuibDebug.h"

namespace Quib {

DESCRIBE(UISharedManager, Engine::Component, _fontAssetsToBeUsed, _imagesToBeUsed, _materialsToBeUsed, _fallbackFont);
DESCRIBE(UIImageShared, Engine::Component, ImageReference, ImageFieldTarget);
DESCRIBE(UIMaterialShared, Engine::Component, MaterialReference, MaterialFieldTarget);
DESCRIBE(UITextShared, Engine::Component, FontReference, TargetText, _ignoreOverflowOnFontChanged);

template <class T>
static Engine::Ref<T> At(const std::vector<Engine::Ref<T>>& list, int32_t index) {
  return index >= 0 && size_t(index) < list.size() ? list[size_t(index)] : nullptr;
}

Engine::Ref<Engine::Sprite> UISharedManager::GetImage(int32_t index) const { return At(_imagesToBeUsed, index); }
Engine::Ref<Engine::Material> UISharedManager::GetMaterial(int32_t index) const {
  return At(_materialsToBeUsed, index);
}
Engine::Ref<Engine::Font> UISharedManager::GetFont(int32_t index) const {
  const auto font = At(_fontAssetsToBeUsed, index);
  // The fallback also stands in for an empty entry at a valid index. The result is null if the
  // fallback has no font either.
  return font ? font : At(_fontAssetsToBeUsed, _fallbackFont);
}

void UISharedManager::HandleCreation() {
  // A later manager removes itself, so the first one and its lists stay in use.
  if (_instance) return Engine::Destroy(*this);
  _instance = this;
  // Must be copied before CheckAndReplaceFont runs, because that overwrites the other list.
  _defaultFontList = _fontAssetsToBeUsed;
}

void UISharedManager::HandleEnable() {
  // A surplus manager must neither subscribe nor raise FontChanged.
  if (_instance.Get() != this) return;
  // Once the service is found, further enabling doesn't subscribe again. If it wasn't found, the
  // next enabling tries again.
  if (!_localization) {
    _localization = Glidan::ServiceFactory::Instance().SafeResolve<LocalizationService>();
    if (_localization) {
      _localization->FontChanged.Add(Engine::Bind(this, [this](LocalizationService&) { CheckAndReplaceFont(); }));
    }
  }
  CheckAndReplaceFont();
}

void UISharedManager::CheckAndReplaceFont() {
  const auto mapping = _localization ? _localization->CurrentFontMapping() : nullptr;
  // Starts from the authored fonts, because the mapping is asked by their names. If A becomes B in
  // one language and C in the next, the second lookup must ask for A, not for B. Fonts without a
  // replacement return to the authored ones in this way, too.
  _fontAssetsToBeUsed = _defaultFontList;
  for (Engine::Ref<Engine::Font>& font : _fontAssetsToBeUsed) {
    const auto replacement = mapping && font ? mapping->GetReplacement(font->Name) : nullptr;
    if (replacement) font = replacement;
  }
  FontChanged.Raise(*this);
}

// ---- Components that use them

void UIImageShared::HandleSceneStart() {
  const auto shared = UISharedManager::Instance();
  if (ImageFieldTarget && shared) ImageFieldTarget->Sprite = shared->GetImage(ImageReference);
}

void UIMaterialShared::HandleSceneStart() {
  const auto shared = UISharedManager::Instance();
  if (MaterialFieldTarget && shared) MaterialFieldTarget->Material = shared->GetMaterial(MaterialReference);
}

void UITextShared::HandleSceneStart() {
  if (!TargetText) TargetText = Owner().Find<Engine::Label>();
  if (!TargetText) return QuibDebug::LogWarningWithContext("No Text set as target for UITextShared", this);
  const auto shared = UISharedManager::Instance();
  if (!shared) return;
  shared->FontChanged.Add(Engine::Bind(this, [this](UISharedManager&) { CheckAndReplaceFont(); }));
  // The event reports later changes; the present font has to be fetched here.
  CheckAndReplaceFont();
}

static Engine::Ref<Engine::Material> FontMaterialOf(const Engine::Label& text) {
  // A material set on the text itself comes before the one of its font. Null if there is neither.
  return text.SharedFontMaterial || !text.Font ? text.SharedFontMaterial : text.Font->Material;
}

void UITextShared::CheckAndReplaceFont() {
  const auto shared = UISharedManager::Instance();
  if (!TargetText || !shared) return;
  // Read before the font is swapped, because the outline is recognized by the name of the material
  // in use until now. The copy is made once and kept for all later changes, so the shared material
  // itself isn't altered.
  const auto before = FontMaterialOf(*TargetText);
  if (!_textMaterialRef && before && before->Name.find("_Outline_Black") != std::string::npos) {
    _textMaterialRef = Engine::CopyAsset(before);
  }
  TargetText->Font = shared->GetFont(FontReference);
  TargetText->SharedFontMaterial = nullptr;  // it belonged to the font before
  if (!TargetText->SizesOwnContainer && !_ignoreOverflowOnFontChanged) TargetText->Overflow = "Overflow";
  if (!_textMaterialRef) return;
  // With the text's own material cleared above, this is the material of the new font. The outline
  // copy takes over its texture, or it would look for the new letters in the texture of the old
  // font.
  const auto letters = FontMaterialOf(*TargetText);
  _textMaterialRef->Set("_MainTex", letters ? letters->Get<Engine::Ref<Engine::Texture>>("_MainTex") : nullptr);
  TargetText->SharedFontMaterial = _textMaterialRef;
}

}  // namespace Quib
