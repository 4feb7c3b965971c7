/*
 * Shows the keys in place of their texts, for any language, without reading a table.
 */
#pragma once

#include "source/Common/Localization/BaseLocaleImpl.h"
#include "source/Common/Localization/LanguageConfig.h"

namespace Quib {

// Every key is its own text.
class LocEmptyImpl : public BaseLocaleImpl {
 public:
  // There is nothing to wait for, so initialization ends within the constructor.
  explicit LocEmptyImpl(LanguageConfig language) : _language(std::move(language)) { NotifyInitializationFinished(); }

  const LanguageConfig& CurrentLanguage() const override { return _language; }
  // The result is the caller's own view and lives only as long as that.
  std::string_view GetLocalizedString(std::string_view key [[clang::lifetimebound]]) const override { return key; }
  bool HasLocalizedString(std::string_view) const override { return true; }

 private:
  LanguageConfig _language;
};

}  // namespace Quib
