#pragma once

#include <optional>

#include "source/Common/Localization/FontLocalizer.h"

namespace Quib {

struct LocalizationReadyMessage;
class SetUITextMaxRectAfterLength;

// Sets the text on its object to the text of one key, once.
class LocalizationComponent : public Engine::Component {
 public:
  static void ResetLocalizationServiceReference();  // for tests that replace the service
  void HandleSceneStart() override;

 protected:
  virtual std::string GetParsedText(const std::string& sourceText) const { return sourceText; }

 private:
  void HandleLocalizationReady(const LocalizationReadyMessage&);
  void ApplyLocalization();

  static Engine::Ref<LocalizationService> _localizationService;
  Engine::Ref<Engine::Label> _text;
  Engine::Ref<SetUITextMaxRectAfterLength> _sizeFitter;
  std::string key;
  bool isUpperCase = false, ignoreOverflowOnFontChanged = false;
  std::optional<FontLocalizer> _fontLocalizer;
  DESCRIBED(LocalizationComponent)
};

}  // namespace Quib
