#pragma once

#include <string>

#include "source/Common/Storage/IDataProvider.h"

namespace Quib {

// The user who has signed in with Apple; "" for missing data.
class AppleSignInDataProvider : public IDataProvider {
 public:
  bool HasUserId() const;
  bool HasUserToken() const;
  bool HasUserName() const;
  bool HasUserEmail() const;
  std::string GetUserId() const;
  std::string GetUserToken() const;
  std::string GetUserName() const;
  std::string GetUserEmail() const;
  std::string GetUserAuthorizationCode() const;
  void SaveUserId(const std::string& userId);
  void SaveUserToken(const std::string& userToken);
  void SaveUserName(const std::string& userName);
  void SaveUserEmail(const std::string& userEmail);
  void SaveUserAuthorizationCode(const std::string& authorizationCode);
  void Save() override;
  void DeleteAll() override;
};
using IAppleSignInDataProvider = AppleSignInDataProvider;

}  // namespace Quib
