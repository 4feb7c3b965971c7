/*
 * Stores small named values in the device's preferences. Calls turn the key into a prefixed name
 * with GetKey and pick one of two stores with StoreOf, so that reading, writing and deleting an
 * entry reach the same place. Bools travel as ints, and lists and objects as texts, so those
 * methods build on GetInt, SetInt, GetString and SetString.
 */
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"

#include <algorithm>
#include <ranges>

#include "engine/files/Preferences.h"
#include "source/Common/Environment/QuibServiceConfiguration.h"
#include "source/Common/Util/ByteArrayConverter.h"

namespace Quib {

// With the prefix "dev", the key AccessToken is stored as "dev_AccessToken". After a change of
// prefix, entries stored under the old one are no longer found.
std::string PersistenceServiceHelper::GetKey(const PersistentKey& key) {
  return QuibServiceConfiguration::Instance().EnvironmentPrefix + "_" + key.Name;
}

// All credentials are in one file, so that one account's login name is never stored with another one's password, even
// if the game is killed.
Engine::Preferences& PlayerPrefsPersistenceService::StoreOf(const PersistentKey& key) {
  // The comparison is by name, so a key made from the text "AccessToken" is a credential just like
  // the enum value. Adding or removing a name here sends its entry to the other store, where a
  // value saved earlier isn't found.
  static const PersistentKey credentials[] = {
      EPersistentDataKey::AccountOwner,         EPersistentDataKey::AccountUserId,
      EPersistentDataKey::AccountUserPass,      EPersistentDataKey::AccessToken,
      EPersistentDataKey::AppleSignInUserToken, EPersistentDataKey::AppleSignInAuthorizationCode};
  bool isCredential = std::ranges::find(credentials, key.Name, &PersistentKey::Name) != std::end(credentials);
  return isCredential ? Engine::Preferences::Protected() : Engine::Preferences::Plain();
}

// ---- Entries

bool PlayerPrefsPersistenceService::HasSavedData(const PersistentKey& key) {
  return StoreOf(key).Has(PersistenceServiceHelper::GetKey(key));
}
void PlayerPrefsPersistenceService::DeleteSavedData(const PersistentKey& key) {
  StoreOf(key).Remove(PersistenceServiceHelper::GetKey(key));
}
void PlayerPrefsPersistenceService::Save() { Engine::Preferences::Save(); }

int32_t PlayerPrefsPersistenceService::GetInt(const PersistentKey& key, int32_t defaultValue) {
  return StoreOf(key).GetInt(PersistenceServiceHelper::GetKey(key), defaultValue);
}
void PlayerPrefsPersistenceService::SetInt(const PersistentKey& key, int32_t value) {
  StoreOf(key).SetInt(PersistenceServiceHelper::GetKey(key), value);
}
bool PlayerPrefsPersistenceService::GetBool(const PersistentKey& key, bool defaultValue) {
  // Numbers above 0 count as true, and a default of true passes through GetInt as 1.
  return GetInt(key, defaultValue) > 0;
}
void PlayerPrefsPersistenceService::SetBool(const PersistentKey& key, bool value) { SetInt(key, value); }

std::string PlayerPrefsPersistenceService::GetString(const PersistentKey& key, const std::string& defaultValue) {
  return *StoreOf(key).GetText(PersistenceServiceHelper::GetKey(key), defaultValue);
}
void PlayerPrefsPersistenceService::SetString(const PersistentKey& key, const std::string& value) {
  StoreOf(key).SetText(PersistenceServiceHelper::GetKey(key), value);
}

// ---- Lists and objects are texts, too

std::vector<std::string> PlayerPrefsPersistenceService::GetStringArray(const PersistentKey& key, char separator) {
  // With ',' the text "a,,b" gives three items, the middle one empty. An entry that doesn't exist
  // gives no items, since its text is empty.
  std::string text = GetString(key);
  std::vector<std::string> items;
  for (auto item : std::views::split(text, separator)) items.emplace_back(item.begin(), item.end());
  return items;
}

Engine::Any PlayerPrefsPersistenceService::ReadObject(const PersistentKey& key) {
  std::string digits = GetString(key);
  // An empty text is no serialized object; the none returned here makes GetObject fall back to the
  // caller's default.
  if (digits.empty()) return {};
  return ByteArrayConverter::ByteArrayToObject(ByteArrayConverter::StringToByteArray(digits));
}

void PlayerPrefsPersistenceService::SetObject(const PersistentKey& key, const Engine::Any& value) {
  if (value.IsNone()) return;
  SetString(key, ByteArrayConverter::ByteArrayToString(ByteArrayConverter::ObjectToByteArray(value)));
}

}  // namespace Quib
