#pragma once

#include <vector>

#include "engine/ui/Graphic.h"

namespace Quib {

class LocalizationService;

// Fonts, pictures and materials that many scenes use by their index. The fonts are those of the player's language. All
// scenes use the first manager that exists.
class UISharedManager : public Engine::Component {
 public:
  static Engine::Ref<UISharedManager> Instance() { return _instance; }

  Engine::Event<UISharedManager&> FontChanged;  // perhaps to the same ones
  // Null if the index is invalid.
  Engine::Ref<Engine::Sprite> GetImage(int32_t index) const;
  Engine::Ref<Engine::Material> GetMaterial(int32_t index) const;
  Engine::Ref<Engine::Font> GetFont(int32_t index) const;  // the fallback in its stead
  void CheckAndReplaceFont();

  void HandleCreation() override;
  void HandleEnable() override;

 private:
  static inline Engine::Ref<UISharedManager> _instance;

  std::vector<Engine::Ref<Engine::Font>> _fontAssetsToBeUsed;
  std::vector<Engine::Ref<Engine::Sprite>> _imagesToBeUsed;
  std::vector<Engine::Ref<Engine::Material>> _materialsToBeUsed;
  int32_t _fallbackFont = 0;
  std::vector<Engine::Ref<Engine::Font>> _defaultFontList;  // as authored
  Engine::Ref<LocalizationService> _localization;
  DESCRIBED(UISharedManager)
};

class UIImageShared : public Engine::Component {
 public:
  int32_t ImageReference = 0;
  Engine::Ref<Engine::Image> ImageFieldTarget;
  void HandleSceneStart() override;
  DESCRIBED(UIImageShared)
};

class UIMaterialShared : public Engine::Component {
 public:
  int32_t MaterialReference = 0;
  Engine::Ref<Engine::Image> MaterialFieldTarget;
  void HandleSceneStart() override;
  DESCRIBED(UIMaterialShared)
};

// A text in a shared font, whichever that is now. A black outline stays around it.
class UITextShared : public Engine::Component {
 public:
  int32_t FontReference = 0;
  Engine::Ref<Engine::Label> TargetText;  // null: the one on its object

  void HandleSceneStart() override;
  void CheckAndReplaceFont();

 private:
  bool _ignoreOverflowOnFontChanged = false;  // a text that is too long stays cut as it is
  Engine::Ref<Engine::Material> _textMaterialRef;
  DESCRIBED(UITextShared)
};

}  // namespace Quib
