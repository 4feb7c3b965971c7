#include "source/Common/Bindings/BaseTextBinding.h"

#include "engine/core/Text.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Logging/QuibDebug.h"

namespace Quib {

DESCRIBE(BaseTextBinding, Binding, _isUpperCase, _playerText, _text, _sizeFitter, _ignoreContentSizeFitter,
         _ignoreOverflowOnFontChanged);

// All texts share one reference to the service: there are thousands of them.
static Engine::Ref<LocalizationService> _sharedLocalization;
void BaseTextBinding::ResetLocalizationServiceReference() { _sharedLocalization = {}; }

LocalizationService& BaseTextBinding::_localization() {
  if (!_sharedLocalization) _sharedLocalization = Glidan::ServiceFactory::Instance().Resolve<LocalizationService>();
  return *_sharedLocalization;
}

void BaseTextBinding::HandleCreation() {
  if (!_text) _text = Owner().Find<Engine::Label>();
  if (!_sizeFitter && !_ignoreContentSizeFitter) _sizeFitter = Owner().Find<Engine::SizeFitter>();
  CheckAndReplaceFont();
}

void BaseTextBinding::SetText(std::string text) {
  if (!_text) _text = Owner().Find<Engine::Label>();
  if (!_text) {
    if (!std::exchange(_isReported, true)) QuibDebug::LogErrorFormat("{0} has no Label for its text", Owner().Name);
    return;
  }
  _text->Text = _isUpperCase ? Engine::ToUpper(text) : std::move(text);
  if (_sizeFitter) {
    const bool isShown = Owner().IsActiveInScene();
    if (isShown && _sizeFitter->FitsWidth) _sizeFitter->Fit(0);
    if (isShown && _sizeFitter->FitsHeight) _sizeFitter->Fit(1);
    _sizeFitter->SetEnabled(!isShown);  // nothing to do until the next text; a hidden one fits when it is shown
  }
  CheckAndReplaceFont();
}

void BaseTextBinding::CheckAndReplaceFont() {
  if (!_text) return;
  if (!_fontLocalizer) {
    _fontLocalizer.emplace(_text);
    _fontLocalizer->IgnoreOverflowOnFontChanged = _ignoreOverflowOnFontChanged;
  }
  _fontLocalizer->CheckAndReplaceFont();
}

}  // namespace Quib
