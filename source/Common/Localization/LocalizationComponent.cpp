/*
 * Fills a label with the text of its key and gives it the font of the player's language.
 * HandleSceneStart finds the label and the service and sets the font at once. The text follows
 * immediately if the service is ready, otherwise when LocalizationReadyMessage arrives.
 */
#include "source/Common/Localization/LocalizationComponent.h"

#include "engine/core/Text.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Components/SetUITextMaxRectAfterLength.h"
#include "source/Common/Localization/LocalizationService.h"

namespace Quib {

DESCRIBE(LocalizationComponent, Engine::Component, _text, _sizeFitter, key, isUpperCase, ignoreOverflowOnFontChanged);

// Shared by all components, so only the first one has to resolve it. It is resolved again after a
// reset.
Engine::Ref<LocalizationService> LocalizationComponent::_localizationService;
void LocalizationComponent::ResetLocalizationServiceReference() { _localizationService = {}; }

void LocalizationComponent::HandleSceneStart() {
  if (!_localizationService) {
    _localizationService = Glidan::ServiceFactory::Instance().SafeResolve<LocalizationService>();
  }
  if (!_text) _text = Owner().Find<Engine::Label>();
  if (!_sizeFitter) _sizeFitter = Owner().Find<SetUITextMaxRectAfterLength>();
  if (!_text || !_localizationService) return;
  _fontLocalizer.emplace(_text);
  // Has to be set before the font is replaced, since it decides what happens to the overflow
  // setting.
  _fontLocalizer->IgnoreOverflowOnFontChanged = ignoreOverflowOnFontChanged;
  _fontLocalizer->CheckAndReplaceFont();

  // A label without a key still gets its font, but keeps its text.
  if (key.empty()) return;
  if (_localizationService->Ready()) {
    ApplyLocalization();
  } else {
    Morvent::MessageRouter::AddListener<LocalizationReadyMessage>(
        Engine::Bind<&LocalizationComponent::HandleLocalizationReady>(this));
  }
}

void LocalizationComponent::HandleLocalizationReady(const LocalizationReadyMessage&) {
  // Stops listening first, so the text is set only once.
  Morvent::MessageRouter::RemoveListener<LocalizationReadyMessage>(
      Engine::Bind<&LocalizationComponent::HandleLocalizationReady>(this));
  ApplyLocalization();
}

void LocalizationComponent::ApplyLocalization() {
  if (!_text || !_localizationService) return;
  const bool hasOwnWord = !_text->Text.empty();
  // A label that already has words keeps them if the key has no text. An empty one shows the key,
  // which Localize then returns.
  if (hasOwnWord && !_localizationService->HasLocalizedText(key)) return;
  std::string text = GetParsedText(_localizationService->Localize(key));
  _text->Text = isUpperCase ? Engine::ToUpper(text) : text;
  // Comes last, because the size depends on the new text.
  if (_sizeFitter) _sizeFitter->UpdateTextSize();
}

}  // namespace Quib
