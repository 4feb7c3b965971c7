#pragma once

#include <memory>

#include "engine/assets/DataAsset.h"
#include "engine/core/Callback.h"
#include "framework/Locator/IDisposable.h"
#include "source/Common/Localization/BaseLocalizationService.h"

namespace Quib {

class BaseLocaleImpl;
struct ExoticTextMeshFontMapping;
struct IAssetHandle;

// A message that is sent once, after the first texts were read, or if there are none.
struct LocalizationReadyMessage {};

// The texts of the player's language. Keys are case-sensitive. If a key has no text, the key itself is shown.
class LocalizationService : public BaseLocalizationService, public Morvent::IDisposable {
 public:
  static bool ShowLocalizationKeysOnly;  // for checking screens; takes effect when the next service is created

  LocalizationService();
  explicit LocalizationService(Engine::Owned<BaseLocaleImpl> locale);
  ~LocalizationService() override;
  void Dispose() override;

  bool Ready() const;
  const std::string& CurrentLanguage() const;  // as the device names it: "English"

  // Returns the text to show. If there is none, that is the key itself, or "" from GetLocalize.
  std::string Localize(std::string_view key) override;
  std::string GetLocalize(std::string_view localizationKey);
  // Returns the text as it is in the table, still with escapes such as "\n". Nothing is copied: it lives as long as the
  // service. If the key has no text, returns the caller's key.
  std::string_view GetLocalizedString(std::string_view key [[clang::lifetimebound]]) const;
  bool HasLocalizedText(std::string_view key) const;

  // The replacement fonts for the current language. Null if it needs none, or until they are loaded.
  Engine::Ref<ExoticTextMeshFontMapping> CurrentFontMapping() const;
  Engine::Event<LocalizationService&> FontChanged;
  void RemapFonts(Engine::Ref<ExoticTextMeshFontMapping> fontMapping);

 private:
  void SendReadyMessage();
  void HandleFontsLoaded(const std::shared_ptr<IAssetHandle>& handle);

  Engine::Owned<BaseLocaleImpl> _locale;
  std::shared_ptr<IAssetHandle> _fontMappingHandle;
  Engine::Ref<ExoticTextMeshFontMapping> _fontMapping;
};

}  // namespace Quib
