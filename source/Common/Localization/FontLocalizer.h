#pragma once

#include <optional>

#include "engine/ui/Graphic.h"

namespace Quib {

class LocalizationService;
struct TextMeshFontMapped;

// Sets the font of the player's language for a text: in `CheckAndReplaceFont`, and whenever the fonts change.
class FontLocalizer : public Engine::Object {
 public:
  explicit FontLocalizer(Engine::Ref<Engine::Label> text);
  ~FontLocalizer() override;

  bool IgnoreOverflowOnFontChanged = false;  // true: keeps the text's overflow setting when the font is replaced
  void CheckAndReplaceFont();

 private:
  struct Designed {
    Engine::Ref<Engine::Font> Font;
    Engine::Ref<Engine::Material> Material;
    std::string Overflow;
  };
  void HandleFontChanged(LocalizationService&) { CheckAndReplaceFont(); }
  void RestoreFont();
  void ReplaceFont(const TextMeshFontMapped& mapped);

  Engine::Ref<Engine::Label> _text;
  Engine::Ref<LocalizationService> _localizationService;
  std::optional<Designed> _designed;  // before the first change
};

// Sets the fonts of the player's language for the text on its object. Other code sets the text itself.
class FontChangeListener : public Engine::Component {
 public:
  void HandleEnable() override;

 private:
  bool ignoreOverflowOnFontChanged = false;
  std::optional<FontLocalizer> _fontLocalizer;
  DESCRIBED(FontChangeListener)
};

}  // namespace Quib
