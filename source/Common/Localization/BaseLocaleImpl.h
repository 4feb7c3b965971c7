#pragma once

#include <string_view>

#include "engine/core/Callback.h"

namespace Quib {

struct LanguageConfig;

// Where the localization service takes its texts from.
class BaseLocaleImpl : public Engine::Object {
 public:
  Engine::Event<> OnInitialized;  // once, when there are texts
  bool Initialized() const { return _isInitialized; }

  virtual const LanguageConfig& CurrentLanguage() const = 0;
  // The text as it stands in the table, and as long as the locale lives. A key without a text comes back itself.
  virtual std::string_view GetLocalizedString(std::string_view key [[clang::lifetimebound]]) const = 0;
  virtual bool HasLocalizedString(std::string_view key) const = 0;

 protected:
  void NotifyInitializationFinished() {
    if (std::exchange(_isInitialized, true)) return;
    OnInitialized.Raise();
    OnInitialized.Clear();
  }

 private:
  bool _isInitialized = false;
};

}  // namespace Quib
