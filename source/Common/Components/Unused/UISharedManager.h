#pragma once

#include <vector>

#include "engine/ui/Graphic.h"

namespace Quib {

class LocalizationService;

// Fonts, pictures and materials that many scenes name by their place in its lists. The fonts are those of the player's
// language. The first one that lives serves all.
class UISharedManager : public Engine::Component {
 public:
  static Engine::Ref<UISharedManager> Instance() { return _instance; }

  Engine::Event<UISharedManager&> FontChanged;  // perhaps to the same ones
  // None: there is no such place.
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
  Engine::Ref<Engine::Label> TargetText;  // none: that of the object

  void HandleSceneStart() override;
  void CheckAndReplaceFont();

 private:
  bool _ignoreOverflowOnFontChanged = false;  // a text that is too long stays cut as it is
  Engine::Ref<Engine::Material> _textMaterialRef;
  DESCRIBED(UITextShared)
};

}  // namespace Quib
