/*
 * Declares a localization component that differs from its base in how it parses the source text.
 */
#pragma once

#include "source/Common/Localization/LocalizationComponent.h"

namespace Quib {

class LocalizationNoRichTextComponent : public LocalizationComponent {
 protected:
  std::string GetParsedText(const std::string& sourceText) const override;  // without tags
  DESCRIBED(LocalizationNoRichTextComponent)
};

}  // namespace Quib
