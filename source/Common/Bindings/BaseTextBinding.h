#pragma once

#include <optional>
#include <string>

#include "source/Common/Localization/FontLocalizer.h"
#include "source/Common/Localization/PlayersWords.h"
#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct SizeFitter;
}

namespace Quib {

class LocalizationService;

// Base of the bindings that write a text: in the fonts of the player's language, and its rectangle fitted to it.
class BaseTextBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetText(std::string text);
  void CheckAndReplaceFont();
  static void ResetLocalizationServiceReference();  // when the services are made anew

 protected:
  static LocalizationService& _localization();
  EPlayersWords _playersWords = EPlayersWords::None;  // what the value is, if players have written it

 private:
  bool _isUpperCase = false;
  Engine::Ref<Engine::Label> _text;             // none: that of the object
  Engine::Ref<Engine::SizeFitter> _sizeFitter;  // none: that of the object
  bool _ignoreContentSizeFitter = false;        // looks for none
  bool _ignoreOverflowOnFontChanged = true;
  std::optional<FontLocalizer> _fontLocalizer;
  bool _isReported = false;  // that there is no text
  DESCRIBED(BaseTextBinding)
};

}  // namespace Quib
