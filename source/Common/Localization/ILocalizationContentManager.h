#pragma once

#include "source/Common/Content/IStaticContentManager.h"

namespace Quib {

struct LanguageConfig;

// Keeps one table of texts on the device.
class ILocalizationContentManager : public virtual IStaticContentManager {
 public:
  virtual const LanguageConfig& Language() const = 0;
  virtual int32_t Priority() const = 0;  // the texts of a higher one win, those of a lower one are read first
  virtual std::string GetLocalizationFile() const = 0;
};

}  // namespace Quib
