#pragma once

#include <optional>

#include "engine/ui/Graphic.h"

namespace Quib {

class LocalizationService;
struct TextMeshFontMapped;

// Gives a text the fonts of the player's language, now and whenever they change. Ends with its owner.
class FontLocalizer : public Engine::Object {
 public:
  explicit FontLocalizer(Engine::Ref<Engine::Label> text);
  ~FontLocalizer() override;

  bool IgnoreOverflowOnFontChanged = false;  // what the text does when it is too long stays as it is then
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

// Gives the text on its object the fonts of the player's language; its words come from elsewhere.
class FontChangeListener : public Engine::Component {
 public:
  void HandleEnable() override;

 private:
  bool ignoreOverflowOnFontChanged = false;
  std::optional<FontLocalizer> _fontLocalizer;
  DESCRIBED(FontChangeListener)
};

}  // namespace Quib
