#include "source/Common/Storage/PlayerPrefsPersistenceService.h"

#include "engine/files/Preferences.h"
#include "source/Common/Environment/QuibServiceConfiguration.h"

namespace Quib {

std::string PersistenceServiceHelper::GetKey(EPersistentDataKey dataKey) { return GetKey(Engine::EnumName(dataKey)); }
std::string PersistenceServiceHelper::GetKey(const std::string& key) {
  return QuibServiceConfiguration::Instance().EnvironmentPrefix + "_" + key;
}

int32_t PlayerPrefsPersistenceService::GetInt(EPersistentDataKey dataKey, int32_t defaultValue) {
  return Engine::Preferences::Plain().GetInt(PersistenceServiceHelper::GetKey(dataKey), defaultValue);
}
void PlayerPrefsPersistenceService::SetInt(EPersistentDataKey dataKey, int32_t value) {
  Engine::Preferences::Plain().SetInt(PersistenceServiceHelper::GetKey(dataKey), value);
}

}  // namespace Quib
