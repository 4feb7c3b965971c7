/*
 * Gives the rest of the game the texts and replacement fonts of the current language. The texts
 * come from a locale, which either reads tables or returns the keys. Once it is initialized,
 * SendReadyMessage announces the texts and starts to load the font mapping, if the language has
 * one. When that has arrived, RemapFonts stores it and raises FontChanged, so labels may show
 * their texts in the original font for a while.
 */
#include "source/Common/Localization/LocalizationService.h"

#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Content/QuibStaticContentManager.h"
#include "source/Common/Localization/FontMapping.h"
#include "source/Common/Localization/LanguageConfig.h"
#include "source/Common/Localization/LocEmptyImpl.h"
#include "source/Common/Localization/LocInternalImpl.h"
#include "source/Common/Localization/Localized.h"

namespace Quib {

bool LocalizationService::ShowLocalizationKeysOnly = false;

// The flag is read only here, so a change doesn't affect a service that exists. For keys only, the
// language is that of the first manager in the list, whatever its priority, or English if there is
// none.
static Engine::Owned<BaseLocaleImpl> MakeLocale() {
  auto managers = QuibStaticContentManager::Instance().GetAllManagersOfType<ILocalizationContentManager>();
  if (!LocalizationService::ShowLocalizationKeysOnly) return Engine::MakeOwned<LocInternalImpl>(managers);
  return Engine::MakeOwned<LocEmptyImpl>(managers.empty() ? LanguageConfig::English : managers[0]->Language());
}

LocalizationService::LocalizationService() : LocalizationService(MakeLocale()) {}

LocalizationService::LocalizationService(Engine::Owned<BaseLocaleImpl> locale) : _locale(std::move(locale)) {
  _locale->OnInitialized.Add(Engine::Bind<&LocalizationService::SendReadyMessage>(this));
}

// Gives up the handle of the font mapping, which is otherwise held as long as the service.
LocalizationService::~LocalizationService() { AssetHandleHelper::Clear(_fontMappingHandle); }

void LocalizationService::Dispose() { _locale->EndLife(); }  // texts that are still in use stay valid

// ---- Texts

bool LocalizationService::Ready() const { return _locale->Initialized(); }
const std::string& LocalizationService::CurrentLanguage() const { return _locale->CurrentLanguage().Language; }

std::string_view LocalizationService::GetLocalizedString(std::string_view key) const {
  return _locale->GetLocalizedString(key);
}
bool LocalizationService::HasLocalizedText(std::string_view key) const { return _locale->HasLocalizedString(key); }

// Returns a copy, which doesn't depend on the life of the service or of the key, unlike the view
// from GetLocalizedString.
std::string LocalizationService::Localize(std::string_view key) {
  std::string_view text = GetLocalizedString(key);
  bool hasLines = text.find("\\n") != std::string_view::npos || text.find("\\r") != std::string_view::npos;
  return hasLines ? LocaleTable::Unescape(text) : std::string(text);
}

// Asks first whether there is a text, because Localize alone would return the key, which a caller
// can't tell from a text.
std::string LocalizationService::GetLocalize(std::string_view localizationKey) {
  return HasLocalizedText(localizationKey) ? Localize(localizationKey) : "";
}

// Resolves the service on every call, so a service that was replaced meanwhile is not used any
// more.
std::string Localized(std::string_view key) {
  return Glidan::ServiceFactory::Instance().Resolve<LocalizationService>()->Localize(key);
}

void LocalizationService::SendReadyMessage() {
  Morvent::MessageRouter::RaiseMessage(LocalizationReadyMessage());
  // Lets go of an earlier mapping's handle before the member is overwritten below.
  AssetHandleHelper::Clear(_fontMappingHandle);
  const std::string& path = _locale->CurrentLanguage().FontMappingBundlePath;
  // Without a path nothing is loaded and FontChanged isn't raised from here, so the fonts stay as
  // they are.
  if (path.empty()) return;
  _fontMappingHandle = AssetBundleLoadFacade::AssetLoader().LoadAssetAsync(
      path, Engine::Bind<&LocalizationService::HandleFontsLoaded>(this));
}

// ---- Fonts

void LocalizationService::HandleFontsLoaded(const AssetHandleRef& handle) {
  RemapFonts(handle->Asset().As<ExoticTextMeshFontMapping>());
}

void LocalizationService::RemapFonts(Engine::Ref<ExoticTextMeshFontMapping> fontMapping) {
  // Stored before the event, so that listeners who ask for CurrentFontMapping get the new one.
  // Null is possible and means no replacements.
  _fontMapping = std::move(fontMapping);
  FontChanged.Raise(*this);
}

Engine::Ref<ExoticTextMeshFontMapping> LocalizationService::CurrentFontMapping() const { return _fontMapping; }

}  // namespace Quib
