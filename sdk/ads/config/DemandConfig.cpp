/*
 * Reads the publisher's remote settings for one ad provider into plain structs and decides from
 * them whether the provider or one of its ad types may be used. Get combines one general property
 * with one entry for each ad type that TypesOf names. Whatever is missing keeps its default, so a
 * provider without settings ends up disabled instead of causing an error. The validity checks work
 * on the stored structs and don't ask the remote configuration again. GetTrackingInfo finds its
 * properties through the same two lookup functions as Get.
 */
#include "sdk/ads/config/DemandConfig.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "sdk/ads/config/AdsDynamicRemoteConfig.h"
#include "sdk/ads/config/ExactJson.h"
#include "sdk/core/NativeInfo.h"

namespace Kestrix::Ads {

using Engine::Any;
using Engine::EnumName;

// ---- Validation

bool GeneralDemandConfig::IsValid() const {
  // The member ProviderType hides the enumeration of the same name here, so its values need the
  // prefix Ads::.
  bool needsPublisherKey = ProviderType == Ads::ProviderType::NIMBUS;
  bool needsAppIdentifier = ProviderType == Ads::ProviderType::ANZU;
  // The extra value counts only for the provider that needs it: with an API key but no publisher
  // key, NIMBUS is invalid and MAX is valid.
  return Enabled && !ApiKey.empty() && !(needsPublisherKey && PublisherKey.empty()) &&
         !(needsAppIdentifier && AppIdentifier.empty());
}

// Providers without a case here, such as NIMBUS, need nothing but the enabled flag.
bool AdTypeDemandConfig::IsValid() const {
  switch (ProviderType) {
    case Ads::ProviderType::MAX:
      return Enabled && !AdUnits.empty();
    case Ads::ProviderType::TAPJOY:
      return Enabled && !PlacementId.empty();
    case Ads::ProviderType::AMAZON:
      return Enabled && !SlotUuid.empty();
    default:
      return Enabled;
  }
}

std::string AdTypeDemandConfig::GetAdUnit() const {
  if (AdUnits.empty()) return "";
  // The list can hold units for several apps. If the package name occurs twice, the first match
  // wins.
  auto own = std::ranges::find(AdUnits, NativeInfo::GetPackageName(), &MaxAdUnit::BundleId);
  return own == AdUnits.end() ? AdUnits.front().AdUnitId : own->AdUnitId;
}

bool DemandConfig::IsProviderEnabled() const {
  std::vector<AdType> types;
  for (const auto& [type, config] : ConfigByAdType) types.push_back(type);
  return IsProviderEnabled(types);
}
bool DemandConfig::IsProviderEnabled(const std::vector<AdType>& types) const {
  auto isValid = [this](AdType type) { return ConfigOf(type).IsValid(); };
  // An empty map leaves the decision to the general settings. Otherwise one valid type is enough,
  // and a requested type without an entry counts as disabled.
  return General.IsValid() && (ConfigByAdType.empty() || std::ranges::any_of(types, isValid));
}
// Has no exception for an empty map: a provider without ad type settings gives false here even if
// IsProviderEnabled gives true.
bool DemandConfig::IsAdTypeEnabled(AdType type) const { return General.IsValid() && ConfigOf(type).IsValid(); }
// Doesn't check Enabled or the slot, so true doesn't mean that the type is valid.
bool DemandConfig::IsAdTypeConfigServedByAmazonProvider(AdType type, ProviderType servingProvider) const {
  auto found = ConfigByAdType.find(type);
  return found != ConfigByAdType.end() && found->second.ProviderType == ProviderType::AMAZON &&
         found->second.ServingProvider == servingProvider;
}
// Searches instead of using operator[], which would insert an entry; a map that is no longer empty
// would change the result of IsProviderEnabled.
AdTypeDemandConfig DemandConfig::ConfigOf(AdType type) const {
  auto found = ConfigByAdType.find(type);
  return found == ConfigByAdType.end() ? AdTypeDemandConfig() : found->second;
}

// ---- Parsing

template <class T>
static void Read(const Any& json, std::string_view name, T& target) {
  // Keeps the target's default if the member is missing or has another type: "enabled" given as
  // the text "true" leaves false.
  if (auto value = FindExact<T>(json, name)) target = *value;
}

static std::string ConfigType() { return "AdsDemand-" + NativeInfo::GetPlatform(); }
static auto GeneralProperty(ProviderType provider) {
  return AdsDynamicRemoteConfig::GetProperty(ConfigType(), "general_config",
                                             {.Other = "provider_" + EnumName(provider)});
}
static auto AdTypeProperty(AdType type) {
  return AdsDynamicRemoteConfig::GetProperty(ConfigType(), "adtype_config", {.Type = type});
}

static GeneralDemandConfig ReadGeneral(ProviderType provider) {
  GeneralDemandConfig config{.ProviderType = provider};
  auto property = GeneralProperty(provider);
  if (!property) return config;
  const Any json = property->GetValueAsJson();
  Read(json, "enabled", config.Enabled);
  Read(json, "apiKey", config.ApiKey);
  Read(json, "publisherKey", config.PublisherKey);
  Read(json, "appIdentifier", config.AppIdentifier);
  return config;
}

static void ReadAdUnits(const Any& json, std::vector<AdTypeDemandConfig::MaxAdUnit>& adUnits) {
  for (const Any& element : FindList(json, "adUnits")) {
    // An element without both ids is skipped, and the others are still used.
    auto adUnitId = FindExact<std::string>(element, "adUnitId");
    auto bundleId = FindExact<std::string>(element, "bundleId");
    if (adUnitId && bundleId) adUnits.push_back({*adUnitId, *bundleId});
  }
}
static void ReadPaddings(const Any& json, std::vector<Padding>& paddings) {
  for (const Any& element : FindList(json, "paddings")) {
    auto type = FindExact<PaddingType>(element, "paddingType");
    auto value = FindExact<double>(element, "padding");
    // Type and value are required, and an unknown type name counts as missing. The price limits
    // may be absent and then stay empty.
    if (!type || !value) continue;
    paddings.push_back({*type, *value, FindExact<double>(element, "minCpm"), FindExact<double>(element, "maxCpm")});
  }
}

// Returns the first entry for the provider; the document has entries for several providers.
static Any FindEntry(AdType type, ProviderType provider) {
  auto property = AdTypeProperty(type);
  const Any document = property ? property->GetValueAsJson() : Any();
  for (size_t i = 0; i < document.Count(); ++i) {
    // An entry with a missing or unknown provider name gives an empty optional, which equals no
    // provider, so the search goes on.
    if (FindExact<ProviderType>(document[i], "providerType") == provider) return document[i];
  }
  return {};
}

static AdTypeDemandConfig ReadAdType(AdType type, ProviderType provider) {
  AdTypeDemandConfig config{.ProviderType = provider};
  // If the provider has no entry, the reads below find nothing, and the result is a disabled
  // configuration that carries just the provider.
  const Any entry = FindEntry(type, provider);
  Read(entry, "enabled", config.Enabled);
  ReadAdUnits(entry, config.AdUnits);
  config.Tag = FindExact<std::string>(entry, "tag");
  config.CompetitionsLimit = FindExact<int32_t>(entry, "competitionsLimit");
  ReadPaddings(entry, config.Paddings);
  Read(entry, "placementId", config.PlacementId);
  Read(entry, "contentCardTag", config.ContentCardTag);
  Read(entry, "slotUuid", config.SlotUuid);
  Read(entry, "servingProvider", config.ServingProvider);
  return config;
}

// Determines the keys of ConfigByAdType. The empty list for SOOMLA makes IsProviderEnabled depend
// on its general settings alone.
static std::vector<AdType> TypesOf(ProviderType provider) {
  switch (provider) {
    case ProviderType::TAPJOY:
      return {AdType::OFFERWALL};
    case ProviderType::SOOMLA:
      return {};
    case ProviderType::ANZU:
      return {AdType::NATIVE};
    default:
      return {AdType::BANNER, AdType::INTERSTITIAL, AdType::REWARDED};
  }
}

DemandConfig DemandConfig::Get(ProviderType provider) {
  DemandConfig config{ReadGeneral(provider), {}};
  // Each listed type gets an entry even if nothing is configured for it. So MAX with valid general
  // settings but no valid ad type is not enabled.
  for (AdType type : TypesOf(provider)) config.ConfigByAdType[type] = ReadAdType(type, provider);
  return config;
}

// ---- For the analytics

std::string DemandConfig::GetTrackingInfo() {
  Engine::ValueList sources;
  // Adds one element for each property that exists; the key tells whether its name is a provider
  // ("p") or an ad type ("t").
  auto add = [&](const auto& property, const char* key, const std::string& name) {
    if (!property) return;
    sources.push_back(Engine::ValueMap{
        {"i", property->id}, {key, Engine::ToLower(name)}, {"d", property->description}, {"v", property->version}});
  };
  for (ProviderType provider : Engine::EnumValues<ProviderType>()) {
    add(GeneralProperty(provider), "p", EnumName(provider));
  }
  // Ad types are listed once, not per provider, because one document holds the entries of several
  // providers.
  for (AdType type : Engine::EnumValues<AdType>()) add(AdTypeProperty(type), "t", EnumName(type));
  return Engine::Json::Write(sources);
}

}  // namespace Kestrix::Ads
