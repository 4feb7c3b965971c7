#include "source/Common/Bindings/TextBinding.h"

#include "engine/core/Text.h"
#include "source/Common/Bindings/ListValue.h"
#include "source/Common/Components/SetUITextMaxRectAfterLength.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/StringUtils.h"

namespace Quib {

DESCRIBE(TextBinding, BaseTextBinding, _format, _setMaxRect, _ignoreSetUITextMaxRectAfterLength);
DESCRIBE(LocalizedTextBinding, TextBinding);
DESCRIBE(LocalizedFormatTextBinding, BaseTextBinding, _localizationKey, _localizeBindValue);

void TextBinding::HandleCreation() {
  BaseTextBinding::HandleCreation();
  if (!_setMaxRect && !_ignoreSetUITextMaxRectAfterLength) _setMaxRect = Owner().Find<SetUITextMaxRectAfterLength>();
}

static std::string Formatted(std::string_view format, const Engine::Any& value) {
  if (!IsList(value)) return format.empty() ? value.ToText() : Engine::Format(format, value);
  std::vector<Engine::Any> arguments;
  for (size_t i = 0; i < value.Count(); ++i) arguments.push_back(value[i]);
  return Engine::FormatList(format.empty() ? "{0}" : format, arguments);
}

void TextBinding::SetValue(const Engine::Any& value) {
  if (value.IsNone() && !_hasShownValue) return;
  _hasShownValue = true;
  const bool isTheirs = _playerText != EPlayerText::None;
  const Engine::Any shown = isTheirs ? Engine::Any(PlayerText::Show(_playerText, value.ToText())) : value;
  SetText(value.IsNone() ? "" : Formatted(_format, shown));
  if (_setMaxRect) _setMaxRect->UpdateTextSize();
}

void LocalizedTextBinding::SetValue(const Engine::Any& value) {
  const std::string key = value.ToText();
  TextBinding::SetValue(key.empty() ? "" : _localization().Localize(key));
}

void LocalizedFormatTextBinding::SetValue(const Engine::Any& value) {
  const std::string pattern = _localization().Localize(_localizationKey);
  if (!_localizeBindValue && !value.As<std::string>()) return SetText(StringUtils::TryFormat(pattern, value));
  const std::string text = _localizeBindValue ? _localization().Localize(value.ToText()) : value.ToText();
  SetText(StringUtils::TryFormat(pattern, PlayerText::Show(_playerText, text)));
}

}  // namespace Quib
