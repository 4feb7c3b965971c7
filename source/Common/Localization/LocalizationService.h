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

// A message, once: from now on keys have their texts.
struct LocalizationReadyMessage {};

// The texts of the player's language. A key is found exactly as it is written; one without a text is shown itself.
class LocalizationService : public BaseLocalizationService, public Morvent::IDisposable {
 public:
  static bool ShowLocalizationKeysOnly;  // for those who check screens; counts for the next service that is made

  LocalizationService();
  explicit LocalizationService(Engine::Owned<BaseLocaleImpl> locale);
  ~LocalizationService() override;
  void Dispose() override;

  bool Ready() const;
  const std::string& CurrentLanguage() const;  // as the device names it: "English"

  // For a text to show. GetLocalize gives "" where a key would show.
  std::string Localize(std::string_view key) override;
  std::string GetLocalize(std::string_view localizationKey);
  // The text as the table has it, "\n" and the like still escaped. Nothing is copied: it lives as long as the service,
  // and a key without a text is the caller's own.
  std::string_view GetLocalizedString(std::string_view key [[clang::lifetimebound]]) const;
  bool HasLocalizedText(std::string_view key) const;

  // Other fonts for languages that need them; none for most.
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
