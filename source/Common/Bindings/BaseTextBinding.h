#pragma once

#include <optional>
#include <string>

#include "source/Common/Localization/FontLocalizer.h"
#include "source/Common/Localization/PlayerText.h"
#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct SizeFitter;
}

namespace Quib {

class LocalizationService;

// The base of bindings that write a text, in the fonts of the player's language. If there is a size fitter, the
// rectangle is resized to fit the text.
class BaseTextBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetText(std::string text);
  void CheckAndReplaceFont();
  static void ResetLocalizationServiceReference();  // the next text looks the service up again

 protected:
  static LocalizationService& _localization();
  EPlayerText _playerText = EPlayerText::None;  // what the value is, if players have written it

 private:
  bool _isUpperCase = false;
  Engine::Ref<Engine::Label> _text;             // null: the one on its object
  Engine::Ref<Engine::SizeFitter> _sizeFitter;  // null: the one on its object
  bool _ignoreContentSizeFitter = false;        // looks for none
  bool _ignoreOverflowOnFontChanged = true;
  std::optional<FontLocalizer> _fontLocalizer;
  bool _isReported = false;  // the missing text component was logged
  DESCRIBED(BaseTextBinding)
};

}  // namespace Quib
