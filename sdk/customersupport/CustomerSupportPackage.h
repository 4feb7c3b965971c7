#pragma once

#include <optional>

#include "engine/core/Callback.h"

namespace Kestrix::CustomerSupport {

// Data that a vendor passes when it requests a token, and functions that only one vendor has.
struct IAuthTokenArgs {
  virtual ~IAuthTokenArgs() = default;
};
struct ICustomerSupportExtension {
  virtual ~ICustomerSupportExtension() = default;
};

// Help for the player: answers to common questions and conversations with the support staff. Without a vendor, the
// functions do nothing. Main thread only.
struct ICustomerSupportApi {
  using TokenCallback = Engine::Callback<void(const std::string& token)>;
  using TokenProvider = Engine::Callback<void(const IAuthTokenArgs&, TokenCallback)>;

  virtual ~ICustomerSupportApi() = default;
  virtual void Login(const std::string& /*userId*/) {}
  virtual void LogOut() {}
  virtual void SetOnAuthTokenRequested(TokenProvider) {}

  virtual void ShowHelp() {}
  virtual void ShowFAQ(const std::string& /*faqId*/) {}
  virtual void ShowFAQSection(const std::string& /*sectionId*/) {}
  virtual void StartSupportConversation(const std::string& /*initialMessage*/ = "") {}
  virtual void StartProactiveSupport(const std::string& /*supportLink*/) {}
  Engine::Event<> OnSessionStarted, OnSessionEnded;  // when the player opens the pages and when the player returns

  // Data attached to the player's tickets.
  virtual void AddCustomMetadata(const std::string& /*key*/, const std::string& /*value*/) {}
  virtual void RemoveCustomMetadata(const std::string& /*key*/) {}
  virtual void AddTag(const std::string& /*tag*/) {}
  virtual void RemoveTag(const std::string& /*tag*/) {}
  virtual void AddUserInfo(const std::string& /*userName*/ = "", const std::string& /*userEmail*/ = "") {}
  virtual void AddCustomField(const std::string& /*fieldName*/, const std::string& /*fieldType*/,
                              const std::string& /*fieldValue*/) {}
  virtual void RemoveCustomField(const std::string& /*fieldName*/) {}
  virtual void LeaveBreadcrumb(const std::string& /*breadcrumb*/) {}
  virtual void ClearBreadcrumbs() {}

  // Returns the last known number, or -1 without a vendor; the callback receives the current one if the vendor knows
  // it.
  virtual int32_t GetPendingNotificationsCount(Engine::Callback<void(int32_t)> /*callback*/ = {}) { return -1; }
  virtual void SetLanguage(const std::string& /*languageCode*/) {}
  virtual void SetContactUsVisibility(std::optional<bool> /*isVisible*/) {}

  template <class T>
  Engine::Ref<T> GetExtension() {
    return dynamic_cast<T*>(Extension());
  }

 protected:
  virtual ICustomerSupportExtension* Extension() { return nullptr; }
};

struct CustomerSupportPackage {
  static inline Engine::Ref<ICustomerSupportApi> CustomerSupportApi;  // none until the package has started
  static void Init();
};

}  // namespace Kestrix::CustomerSupport
