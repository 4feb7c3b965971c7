#pragma once

#include <optional>

#include "engine/core/Callback.h"

namespace Kestrix::CustomerSupport {

// What a vendor hands over when it asks for a token, and what it offers beyond the rest.
struct IAuthTokenArgs {
  virtual ~IAuthTokenArgs() = default;
};
struct ICustomerSupportExtension {
  virtual ~ICustomerSupportExtension() = default;
};

// Help for the player: answers, and talks with people. Without a vendor every call does nothing. Main thread.
struct ICustomerSupportApi {
  using TokenAnswer = Engine::Callback<void(const std::string& token)>;
  using TokenProvider = Engine::Callback<void(const IAuthTokenArgs&, TokenAnswer)>;

  virtual ~ICustomerSupportApi() = default;
  virtual void Login(const std::string& /*userId*/) {}
  virtual void LogOut() {}
  virtual void SetOnAuthTokenRequested(TokenProvider) {}

  virtual void ShowHelp() {}
  virtual void ShowFAQ(const std::string& /*faqId*/) {}
  virtual void ShowFAQSection(const std::string& /*sectionId*/) {}
  virtual void StartSupportConversation(const std::string& /*initialMessage*/ = "") {}
  virtual void StartProactiveSupport(const std::string& /*supportLink*/) {}
  Engine::Event<> OnSessionStarted, OnSessionEnded;  // the player opens the pages, and is back

  // What the player's tickets carry.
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

  // The number known now, -1 without a vendor; the callback gets the fresh one, if the vendor knows it.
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
