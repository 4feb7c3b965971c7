#pragma once

#include <optional>

#include "engine/core/Type.h"
#include "sdk/customersupport/CustomerSupportPackage.h"

// Helpshift's functions beyond the common customer support interface.
namespace Kestrix::HelpshiftX {

ENUM(EnableContactUs, Always, AfterViewingFAQs, AfterMarkingAnswerUnhelpful, Never);

// Usage: CustomerSupportApi->GetExtension<IHelpshiftCustomerSupportExtension>()
struct IHelpshiftCustomerSupportExtension : CustomerSupport::ICustomerSupportExtension {
  virtual void SetEnableContactUs(std::optional<EnableContactUs> enableContactUs) = 0;
};

// The player for whom a token is requested.
struct HelpshiftAuthTokenArgs : CustomerSupport::IAuthTokenArgs {
  HelpshiftAuthTokenArgs(std::string userId, std::string userEmail)
      : UserId(std::move(userId)), UserEmail(std::move(userEmail)) {}
  std::string UserId, UserEmail;
};

// The codes accepted by SetLanguage.
struct HelpshiftLanguageCode {
  static constexpr const char *English = "en", *German = "de", *Spanish = "es", *French = "fr", *Italian = "it",
                              *Russian = "ru", *SimplifiedChinese = "zh-Hans", *TraditionalChinese = "zh-Hant",
                              *HongKongChinese = "zh-HK", *HongKongChineseTraditional = "zh-Hant-HK",
                              *SingaporeChinese = "zh-SG", *SingaporeChineseTraditional = "zh-Hant-SG",
                              *Portuguese = "pt", *Korean = "ko", *Japanese = "ja", *Turkish = "tr", *Dutch = "nl",
                              *Czech = "cs", *Hungarian = "hu", *Indonesian = "id", *Thai = "th", *Slovenian = "sl",
                              *Vietnamese = "vi", *Arabic = "ar", *Polish = "pl", *Norwegian = "no", *Swedish = "sv",
                              *Finnish = "fi", *Romanian = "ro", *Greek = "el", *Danish = "da", *Malay = "ms",
                              *Hebrew = "iw", *Slovak = "sk", *Ukrainian = "uk", *Catalan = "ca", *Croatian = "hr",
                              *Bengali = "bn", *Bulgarian = "bg", *Gujarati = "gu", *Hindi = "hi", *Kannada = "kn",
                              *Latvian = "lv", *Malayalam = "ml", *Marathi = "mr", *Punjabi = "pa", *Persian = "fa",
                              *Tamil = "ta", *Telugu = "te";
};

}  // namespace Kestrix::HelpshiftX
