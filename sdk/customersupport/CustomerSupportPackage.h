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

// Help for the player: answers, and talks with people. Without a vendor every call does nothing.
struct ICustomerSupportApi {
  using TokenAnswer = Engine::Callback<void(const std::string& token)>;

  virtual ~ICustomerSupportApi() = default;
  virtual Engine::Event<>& OnSessionStarted() = 0;
  virtual Engine::Event<>& OnSessionEnded() = 0;
  virtual void Login(const std::string& userId) = 0;
  virtual void LogOut() = 0;
  virtual void SetOnAuthTokenRequested(Engine::Callback<void(const IAuthTokenArgs&, TokenAnswer)> callback) = 0;

  virtual void ShowHelp() = 0;
  virtual void ShowFAQ(const std::string& faqId) = 0;
  virtual void ShowFAQSection(const std::string& sectionId) = 0;
  virtual void StartSupportConversation(const std::string& initialMessage = "") = 0;
  virtual void StartProactiveSupport(const std::string& supportLink) = 0;

  // What the player's tickets carry.
  virtual void AddCustomMetadata(const std::string& key, const std::string& value) = 0;
  virtual void RemoveCustomMetadata(const std::string& key) = 0;
  virtual void AddTag(const std::string& tag) = 0;
  virtual void RemoveTag(const std::string& tag) = 0;
  virtual void AddUserInfo(const std::string& userName = "", const std::string& userEmail = "") = 0;
  virtual void AddCustomField(const std::string& fieldName, const std::string& fieldType,
                              const std::string& fieldValue) = 0;
  virtual void RemoveCustomField(const std::string& fieldName) = 0;
  virtual void LeaveBreadcrumb(const std::string& breadcrumb) = 0;
  virtual void ClearBreadcrumbs() = 0;

  // The number known now, -1 for none; the callback gets the fresh one.
  virtual int32_t GetPendingNotificationsCount(Engine::Callback<void(int32_t)> callback = {}) = 0;
  virtual void SetLanguage(const std::string& languageCode) = 0;
  virtual void SetContactUsVisibility(std::optional<bool> isVisible) = 0;

  template <class T>
  Engine::Ref<T> GetExtension() {
    return dynamic_cast<T*>(Extension());
  }

 protected:
  virtual ICustomerSupportExtension* Extension() = 0;  // null: none
};

struct ICustomerSupportAnalytics;

struct CustomerSupportPackage {
  // None until the package has started.
  static inline Engine::Ref<ICustomerSupportApi> CustomerSupportApi;
  static inline Engine::Ref<ICustomerSupportAnalytics> CustomerSupportAnalytics;
  static void Init();
};

}  // namespace Kestrix::CustomerSupport
