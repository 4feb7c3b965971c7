#pragma once

#include <string_view>

#include "engine/core/Callback.h"

namespace Quib {

struct LanguageConfig;

// The source of the localization service's texts.
class BaseLocaleImpl : public Engine::Object {
 public:
  Engine::Event<> OnInitialized;  // once, after the first texts were read, or if there are none
  bool Initialized() const { return _isInitialized; }

  virtual const LanguageConfig& CurrentLanguage() const = 0;
  // Returns the text as it is in the table; valid as long as this object exists. Returns the key itself if it has no
  // text.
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
