#include "source/Common/Storage/AppleSignInDataProvider.h"

#include "source/Common/Storage/PlayerPrefsPersistenceService.h"

namespace Quib {

using enum EPersistentDataKey;

bool AppleSignInDataProvider::HasUserId() const {
  return PlayerPrefsPersistenceService::HasSavedData(AppleSignInUserId);
}
bool AppleSignInDataProvider::HasUserToken() const {
  return PlayerPrefsPersistenceService::HasSavedData(AppleSignInUserToken);
}
bool AppleSignInDataProvider::HasUserName() const {
  return PlayerPrefsPersistenceService::HasSavedData(AppleSignInUserName);
}
bool AppleSignInDataProvider::HasUserEmail() const {
  return PlayerPrefsPersistenceService::HasSavedData(AppleSignInUserEmail);
}

std::string AppleSignInDataProvider::GetUserId() const {
  return PlayerPrefsPersistenceService::GetString(AppleSignInUserId);
}
std::string AppleSignInDataProvider::GetUserToken() const {
  return PlayerPrefsPersistenceService::GetString(AppleSignInUserToken);
}
std::string AppleSignInDataProvider::GetUserName() const {
  return PlayerPrefsPersistenceService::GetString(AppleSignInUserName);
}
std::string AppleSignInDataProvider::GetUserEmail() const {
  return PlayerPrefsPersistenceService::GetString(AppleSignInUserEmail);
}
std::string AppleSignInDataProvider::GetUserAuthorizationCode() const {
  return PlayerPrefsPersistenceService::GetString(AppleSignInAuthorizationCode);
}

void AppleSignInDataProvider::SaveUserId(const std::string& userId) {
  PlayerPrefsPersistenceService::SetString(AppleSignInUserId, userId);
}
void AppleSignInDataProvider::SaveUserToken(const std::string& userToken) {
  PlayerPrefsPersistenceService::SetString(AppleSignInUserToken, userToken);
}
void AppleSignInDataProvider::SaveUserName(const std::string& userName) {
  PlayerPrefsPersistenceService::SetString(AppleSignInUserName, userName);
}
void AppleSignInDataProvider::SaveUserEmail(const std::string& userEmail) {
  PlayerPrefsPersistenceService::SetString(AppleSignInUserEmail, userEmail);
}
void AppleSignInDataProvider::SaveUserAuthorizationCode(const std::string& authorizationCode) {
  PlayerPrefsPersistenceService::SetString(AppleSignInAuthorizationCode, authorizationCode);
}

void AppleSignInDataProvider::Save() { PlayerPrefsPersistenceService::Save(); }
void AppleSignInDataProvider::DeleteAll() {
  for (EPersistentDataKey key : {AppleSignInUserId, AppleSignInUserToken, AppleSignInUserName, AppleSignInUserEmail,
                                 AppleSignInAuthorizationCode}) {
    PlayerPrefsPersistenceService::DeleteSavedData(key);
  }
}

}  // namespace Quib
