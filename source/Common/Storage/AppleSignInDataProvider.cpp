#include "source/Common/Storage/AppleSignInDataProvider.h"

#include "source/Common/Storage/PlayerPrefsPersistenceService.h"

namespace Quib {

using enum EPersistentDataKey;
using Preferences = PlayerPrefsPersistenceService;

bool AppleSignInDataProvider::HasUserId() const { return Preferences::HasSavedData(AppleSignInUserId); }
bool AppleSignInDataProvider::HasUserToken() const { return Preferences::HasSavedData(AppleSignInUserToken); }
bool AppleSignInDataProvider::HasUserName() const { return Preferences::HasSavedData(AppleSignInUserName); }
bool AppleSignInDataProvider::HasUserEmail() const { return Preferences::HasSavedData(AppleSignInUserEmail); }

std::string AppleSignInDataProvider::GetUserId() const { return Preferences::GetString(AppleSignInUserId); }
std::string AppleSignInDataProvider::GetUserToken() const { return Preferences::GetString(AppleSignInUserToken); }
std::string AppleSignInDataProvider::GetUserName() const { return Preferences::GetString(AppleSignInUserName); }
std::string AppleSignInDataProvider::GetUserEmail() const { return Preferences::GetString(AppleSignInUserEmail); }
std::string AppleSignInDataProvider::GetUserAuthorizationCode() const {
  return Preferences::GetString(AppleSignInAuthorizationCode);
}

void AppleSignInDataProvider::SaveUserId(const std::string& userId) {
  Preferences::SetString(AppleSignInUserId, userId);
}
void AppleSignInDataProvider::SaveUserToken(const std::string& userToken) {
  Preferences::SetString(AppleSignInUserToken, userToken);
}
void AppleSignInDataProvider::SaveUserName(const std::string& userName) {
  Preferences::SetString(AppleSignInUserName, userName);
}
void AppleSignInDataProvider::SaveUserEmail(const std::string& userEmail) {
  Preferences::SetString(AppleSignInUserEmail, userEmail);
}
void AppleSignInDataProvider::SaveUserAuthorizationCode(const std::string& authorizationCode) {
  Preferences::SetString(AppleSignInAuthorizationCode, authorizationCode);
}

void AppleSignInDataProvider::Save() { Preferences::Save(); }
void AppleSignInDataProvider::DeleteAll() {
  for (EPersistentDataKey key : {AppleSignInUserId, AppleSignInUserToken, AppleSignInUserName, AppleSignInUserEmail,
                                 AppleSignInAuthorizationCode}) {
    Preferences::DeleteSavedData(key);
  }
}

}  // namespace Quib
