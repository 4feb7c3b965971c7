#pragma once

#include "source/Common/Bindings/BaseTextBinding.h"

namespace Quib {

class SetUITextMaxRectAfterLength;

// Shows a value, or the values of a list, in a pattern: "{0:N0} of {1}". Until the first value, the text of the scene
// stays. After the value is cleared, as when a row gets another element, nothing is shown.
class TextBinding : public BaseTextBinding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  std::string _format;                                   // empty: "{0}"
  Engine::Ref<SetUITextMaxRectAfterLength> _setMaxRect;  // null: the one on its object
  bool _ignoreSetUITextMaxRectAfterLength = false;       // looks for none
  bool _hasShownValue = false;
  DESCRIBED(TextBinding)
};

// The value is the key of a text; without one nothing is shown.
class LocalizedTextBinding : public TextBinding {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(LocalizedTextBinding)
};

// The pattern is a text of the player's language: "You own {0:N0}".
class LocalizedFormatTextBinding : public BaseTextBinding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  std::string _localizationKey;
  bool _localizeBindValue = false;  // the value is a key, too
  DESCRIBED(LocalizedFormatTextBinding)
};

}  // namespace Quib
