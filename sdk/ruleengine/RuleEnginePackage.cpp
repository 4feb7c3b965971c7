#include "sdk/ruleengine/RuleEnginePackage.h"

#include "sdk/core/DeviceAttributesProvider.h"
#include "sdk/core/Packages.h"
#include "sdk/core/ProvidersApi.h"
#include "sdk/ruleengine/PredicateService.h"

namespace Kestrix::RuleEngine {

namespace {
const Packages::Entry<RuleEnginePackage> _entry(10, "com.kestrix.sdk.ruleengine", "ruleengine", "2.2.2");

// Evaluates "User:player.level" with the game's provider, once there is one.
class UserNamespaceProcessor : public GenericNamespaceProcessor {
  RuleValue Get(const std::string& key) override {
    Engine::Ref<IAttributesProvider> provider = _provider->Get();
    return provider ? provider->Get(key) : RuleValue();
  }
  Engine::Ref<AtomicReference<IAttributesProvider>> _provider = &ProvidersApi::SetupProvider<IAttributesProvider>();
};

// "Device:OSName"
class DeviceNamespaceProcessor : public GenericNamespaceProcessor {
  RuleValue Get(const std::string& key) override { return _provider->Get("Device:" + key); }
  Engine::Ref<DeviceAttributesProvider> _provider = &KestrixServiceFactory::GetService<DeviceAttributesProvider>();
};
}  // namespace

bool GenericNamespaceProcessor::IsNumber(const RuleValue& value) {
  return value.Is<double>() || value.Is<float>() || value.Is<int32_t>() || value.Is<int64_t>() ||
         value.Is<uint32_t>() || value.Is<uint64_t>();
}

RuleValue GenericNamespaceProcessor::Process(const std::string& key) {
  RuleValue value = Get(key);
  return IsNumber(value) ? RuleValue(value.ToNumber()) : value;
}

DeepLink& DeepLink::WithMetadata(const std::string& key, const std::string& value) {
  Metadata[key] = value;
  return *this;
}

std::string DeepLink::ToText() const {
  std::string text = Url;
  for (const auto& [key, value] : Metadata) text += "&" + key + "=" + value;
  return text;
}

void EventMetaData::AddAll(const Engine::ValueMap& data) {
  for (const auto& [key, value] : data) _data.emplace(key, value);
}

RuleValue EventMetaData::GetData(const std::string& key) const {
  auto found = _data.find(key);
  return found == _data.end() ? RuleValue() : found->second;
}

void RuleEnginePackage::Init() {
  auto& service = KestrixServiceFactory::Make<PredicateService>();
  service.AddNamespaceProcessor("User", &KestrixServiceFactory::Make<UserNamespaceProcessor>());
  service.AddNamespaceProcessor("Device", &KestrixServiceFactory::Make<DeviceNamespaceProcessor>());
  PredicateApi = &service;
  PredicateDebugApi = &service;
  PredicateNamespaceApi = &service;
  ReactivePredicateApi = &service;
}

}  // namespace Kestrix::RuleEngine
