#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

// The terms of service: the current version, and the one that the player of this device has accepted. The accepted one
// is sent to the server after the login.
class TermsOfServiceService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  void Initialize() override { Status = EStatus::Ready; }

  void Evaluate(Engine::Callback<void(const std::string& version)> success, Engine::Callback<void()> failure = {});
  void AcceptTerms(const std::string& version, int64_t timestamp);  // seconds since 1970
  bool HasAcceptedVersion() const;
  std::string GetAcceptedVersion() const;
  bool HasAcceptedTimestamp() const;
  int64_t GetAcceptedTimestamp() const;  // 0 if unknown

  bool IsPendingSaveToServer() const;
  void CheckAndSaveAcceptedInfo();
  void SavedToServer();
};
using TermsOfServiceFacade = TermsOfServiceService;

}  // namespace Quib
